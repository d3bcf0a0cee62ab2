import type { StoreStyle } from '../../wire/records';

/** A card or table style that the player can choose, by its number. */
export interface Style extends Partial<StoreStyle> {
  id: number | string;
}

/** The emojis and styles that the player can use at a table of a game. */
export interface GameSetting {
  EmojiList: { emojiID: number; isLock: boolean }[];
  CardStyle: Style[];
  TableStyle: Style[];
}
