import type { Card, Suit } from '../../../src/wire/basics';
import { shuffled } from '../../luck';
import type { Room } from './room';

const suits: Suit[] = ['S', 'H', 'C', 'D'];

/** A card, with the number by which clients know it. */
export function card(suit: Suit, rank: number): Card {
  return { alias: 100 * suits.indexOf(suit) + rank, rank, suit };
}

/** A card's rank, with the ace above the king. */
export const height = ({ rank }: Card) => (rank === 1 ? 14 : rank);

/** Reads cards from a text: "AS 10D" are the ace of spades and the ten of diamonds. */
export function readCards(text: string): Card[] {
  const pictures: Record<string, number> = { A: 1, J: 11, Q: 12, K: 13 };
  const names = text.split(' ').filter(Boolean);
  return names.map((name) => card(name.slice(-1) as Suit, pictures[name.slice(0, -1)] ?? Number(name.slice(0, -1))));
}

/** All cards from `lowest` up; the ace is always in. */
export function deck(lowest = 2): Card[] {
  return suits.flatMap((suit) =>
    Array.from({ length: 13 }, (_, index) => card(suit, index + 1)).filter(({ rank }) => rank === 1 || rank >= lowest),
  );
}

/**
 * Shuffles a pack of these cards. First come the `staged` ones, which a table deals in every hand to show something,
 * and those that were stacked in the room to try something.
 */
export function packCards(room: Room, cards: readonly Card[], staged: readonly Card[] = []): Card[] {
  const first = [...staged, ...room.stacked.splice(0)];
  const otherCards = cards.filter(({ alias }) => !first.some((card) => card.alias === alias));
  return [...first, ...shuffled(otherCards, room.random)];
}
