import type { StoreStyle } from '../../wire/records';

export interface Style extends Partial<StoreStyle> {
  id: number | string;
}

/** The styles that the player may use at a table of this game. */
export interface GameSetting {
  EmojiList: { emojiID: number; isLock: boolean }[];
  CardStyle: Style[];
  TableStyle: Style[];
}
