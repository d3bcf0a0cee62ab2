import type { StoreStyle } from '../../wire/records';

/** A card or table style that the player can choose, by its number. */
export interface Style extends Partial<StoreStyle> {
  id: number | string;
}

/** What the player can choose from at a table of a game. */
export interface GameSetting {
  /** The emoji sets, by their numbers. The player sees those with `isLock`, but can't use them. */
  EmojiList: { emojiID: number; isLock: boolean }[];
  CardStyle: Style[];
  TableStyle: Style[];
}
