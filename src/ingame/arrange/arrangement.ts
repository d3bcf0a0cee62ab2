import type { Card } from '../../wire/basics';
import type { CardLevels } from '../../wire/masuk';

/** The form in which the players of a game arrange their cards: in tiers of so many cards. */
export interface Shape {
  /** The number of cards in a hand. Those for which the tiers have no room stay in the row below them. */
  cards: number;
  /** The number of cards in each tier. Tier 0 is drawn lowest. */
  tiers: readonly number[];
  /** True where the server counts a tier's cards from the right. */
  isMirrored?: boolean;
}

/** The cards of a hand and their places. A card is known by its index in `cards`. */
export interface Arrangement {
  readonly shape: Shape;
  /** The cards in the order of the deal. At 3 pic switch, a new card has the index of the one that was given away. */
  readonly cards: readonly Card[];
  /**
   * The index of the card at each place, undefined where none lies: first the slots of the tiers, row by row from the
   * top, then the row of the hand.
   */
  readonly places: readonly (number | undefined)[];
  /** The indexes of all cards as they were dealt. Once they have been sorted, also by suit, they stand by rank here. */
  readonly order: readonly number[];
  /** The index of the card that the player has tapped, which goes to the place that he taps next. */
  readonly selected: number | undefined;
}

export type SortKey = 'rank' | 'suit';

export const slotCount = ({ tiers }: Shape) => tiers.reduce((sum, size) => sum + size, 0);

/** The number of cards in each tier, from the top one down. */
export const rowsOf = ({ tiers }: Shape) => tiers.toReversed();

/** The arrangement of a hand that was just dealt: all cards lie in the row. */
export function newArrangement(shape: Shape, dealt: readonly Card[]): Arrangement {
  const cards = dealt.slice(0, shape.cards);
  return reset({ shape, cards, places: [], order: cards.map((_, index) => index), selected: undefined });
}

/**
 * The hand after a tap on a place. The first tap selects a card. The second one moves it to a free place, swaps it with
 * another card, or ends the selection when it hits the same card.
 */
export function tap(hand: Arrangement, place: number): Arrangement {
  const { places, selected } = hand;
  const tappedCard = places[place];
  if (selected === undefined) return { ...hand, selected: tappedCard };
  const from = places.indexOf(selected);
  if (from === place) return { ...hand, selected: undefined };
  return { ...hand, places: places.with(place, selected).with(from, tappedCard), selected: undefined };
}

/** Puts every card back into the row. */
export function reset(hand: Arrangement): Arrangement {
  return withRow(hand, Array.from({ length: slotCount(hand.shape) }), hand.order);
}

/** Sorts the cards that are still in the row, and closes the gaps between them. */
export function sort(hand: Arrangement, key: SortKey): Arrangement {
  const rank = (index: number) => Number(hand.cards[index]?.rank);
  // The alias of a card has its suit in the hundreds, from 0 for spades to 3 for diamonds.
  const suit = (index: number) => Math.floor(Number(hand.cards[index]?.alias) / 100);
  const order = hand.order.toSorted((a, b) => rank(a) - rank(b));
  const row = key === 'rank' ? order : order.toSorted((a, b) => suit(a) - suit(b));
  return withRow({ ...hand, order }, slotsOf(hand), row);
}

/**
 * Lays the cards into the tiers as the server tells. Returns undefined when tiers are incomplete, or have unknown
 * cards.
 */
export function lay(hand: Arrangement, levels: CardLevels | undefined): Arrangement | undefined {
  const slots: number[] = [];
  for (const wanted of inSlots(hand.shape, levels)) {
    const index = hand.cards.findIndex((card, index) => isSameCard(card, wanted) && !slots.includes(index));
    if (index < 0) return undefined;
    slots.push(index);
  }
  return withRow(hand, slots, hand.order);
}

/** Whether all tiers are full. */
export const isPlaced = (hand: Arrangement) => !slotsOf(hand).includes(undefined);

export const canBePlaced = ({ cards, shape }: Arrangement) => cards.length >= slotCount(shape);

/** The index of the card at each place in the tiers, undefined where none lies. */
export const slotsOf = ({ places, shape }: Arrangement) => places.slice(0, slotCount(shape));

/**
 * The tiers as they are sent to the server: a list of cards each, or the card itself for a tier of one. Undefined until
 * all are full.
 */
export function cardLevels(hand: Arrangement): CardLevels | undefined {
  if (!isPlaced(hand)) return undefined;
  const cards = slotsOf(hand).map((index) => bare(hand.cards[index!]!));
  const rows = rowsOf(hand.shape).map((size) => cards.splice(0, size));
  return rows.reverse().map((row) => (row.length === 1 ? row[0]! : hand.shape.isMirrored ? row.reverse() : row));
}

/** The card for each slot by the server's tiers; undefined for a slot that they leave out. */
export function inSlots({ tiers, isMirrored }: Shape, levels: CardLevels | undefined): (Card | undefined)[] {
  const rows = tiers.map((size, tier) => {
    const cards = [levels?.[tier]].flat();
    const row = Array.from({ length: size }, (_, entry) => cards[entry] ?? undefined);
    return isMirrored ? row.reverse() : row;
  });
  return rows.reverse().flat();
}

/** Whether the hand already has exactly these cards. They are dealt again after a lost connection. */
export function holds({ cards }: Arrangement, dealt: readonly Card[]): boolean {
  return dealt.length === cards.length && dealt.every((card) => cards.some((held) => isSameCard(held, card)));
}

/** A card with only those fields that are sent to the server. */
export const bare = ({ alias, rank, suit }: Card): Card => ({ alias, rank, suit });

const isSameCard = (a: Card, b: Card | undefined) => Number(a.alias) === Number(b?.alias);

/** The hand with these cards in its slots. All others lie in the row, in this order. */
function withRow(hand: Arrangement, slots: readonly (number | undefined)[], order: readonly number[]): Arrangement {
  const inRow = order.filter((index) => !slots.includes(index));
  const row = Array.from({ length: hand.shape.cards }, (_, place) => inRow[place]);
  return { ...hand, places: [...slots, ...row], selected: undefined };
}
