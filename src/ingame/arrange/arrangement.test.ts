import { expect, test } from 'vitest';
import { deck, readCards } from '../../../service/tables/room/cards';
import { GameType } from '../../app/GameType';
import { twoLevels } from '../../Class/arrange/levels';
import type { Card } from '../../wire/basics';
import type { CardLevels } from '../../wire/masuk';
import { masukGame } from '../masuk/games';
import {
  type Arrangement,
  cardLevels,
  lay,
  newArrangement,
  reset,
  type Shape,
  slotCount,
  sort,
  tap,
} from './arrangement';
import { placesIn } from './places';

const taps = (hand: Arrangement, ...places: number[]) => places.reduce(tap, hand);
/** The rank and suit of the card at each place; "-" for a free one. Aces are 1, kings 13. */
const cardsAtPlaces = ({ places, cards }: Arrangement) =>
  places
    .map((index) => cards[index ?? -1])
    .map((card) => (card ? card.rank + card.suit : '-'))
    .join(' ');

/** Lays the first card into the first slot, the second into the second, and so on. The first card has the alias 1. */
function inOrder(shape: Shape): Arrangement {
  const slots = slotCount(shape);
  const moves = Array.from({ length: slots }, (_, slot) => [slots + slot, slot]);
  return taps(newArrangement(shape, deck()), ...moves.flat());
}

// Each case: the game, its shape, and the aliases of the cards in each tier as they are sent to the server, from the
// lowest tier up. 5KP and its banker games call their tiers levels, and send the cards of each from the right.
test.each([
  ['masuk', masukGame(GameType.Masuk2), [[4, 5, 6], [2, 3], 1]],
  [
    '8 cards',
    masukGame(GameType.Masuk5),
    [
      [6, 7, 8],
      [3, 4, 5],
      [1, 2],
    ],
  ],
  [
    '4 treasures',
    masukGame(GameType.Masuk8),
    [
      [3, 4],
      [1, 2],
    ],
  ],
  [
    '13 cards',
    masukGame(GameType.Masuk11),
    [
      [9, 10, 11, 12, 13],
      [4, 5, 6, 7, 8],
      [1, 2, 3],
    ],
  ],
  [
    'two levels of a hand of five cards',
    twoLevels(5),
    [
      [4, 3],
      [2, 1],
    ],
  ],
])('%s: the slots go to the server tier by tier, and come back to the same places', (_, shape, tiers) => {
  const hand = inOrder(shape);
  const levels = cardLevels(hand);
  const alias = (card: Card) => card.alias;
  expect(levels?.map((tier) => (Array.isArray(tier) ? tier.map(alias) : alias(tier)))).toEqual(tiers);
  expect(lay(reset(hand), levels)?.places.slice(0, slotCount(shape))).toEqual(hand.places.slice(0, slotCount(shape)));
});

// Each case: the places that are tapped, and the cards afterwards. Places 0 to 3 are slots, and 4 to 7 the row of the
// hand. No case fills all slots, so there are no tiers to send yet.
test.each([
  ['a card goes to a free place', [4, 1], '- 1S - - - 2H 3C 4D'],
  ['two cards swap in the row', [4, 7], '- - - - 4D 2H 3C 1S'],
  ['a card of the row swaps with one of a tier', [4, 0, 0, 6], '3C - - - - 2H 1S 4D'],
  ['a second tap puts the card back', [4, 4, 0], '- - - - 1S 2H 3C 4D'],
  ['a tap on a free place selects no card', [0, 4], '- - - - 1S 2H 3C 4D'],
])('%s', (_, places, expected) => {
  const hand = taps(newArrangement(masukGame(GameType.Masuk8), readCards('AS 2H 3C 4D')), ...places);
  expect(cardsAtPlaces(hand)).toBe(expected);
  expect(cardLevels(hand)).toBeUndefined();
});

test('sorting moves only the cards in the row, and works with suits that come as numbers', () => {
  const cards = readCards('KD 2C 9S 2S 9H AD');
  // The alias of a card has its suit in the hundreds: 0 for spades, then hearts, clubs and diamonds.
  const numbered = cards.map((card) => ({ ...card, suit: Math.floor(card.alias / 100) as never }));
  const hand = taps(newArrangement(masukGame(GameType.Masuk2), cards), 8, 3);
  expect(cardsAtPlaces(sort(hand, 'rank'))).toBe('- - - 9S - - 1D 2C 2S 9H 13D -');
  expect(cardsAtPlaces(sort(hand, 'suit'))).toBe('- - - 9S - - 2S 9H 2C 1D 13D -');
  expect(sort({ ...hand, cards: numbered }, 'suit').places).toEqual(sort(hand, 'suit').places);
});

test('a hint of the server lays the cards into the tiers, and the one left over into the row', () => {
  // The hint begins with the lower tier, and has the cards of each tier from the right.
  const hand = newArrangement(twoLevels(5), readCards('AS 2S 3S 4S 5S'));
  expect(cardsAtPlaces(lay(hand, [readCards('AS 2S'), readCards('4S 5S')])!)).toBe('5S 4S 2S 1S 3S - - - -');
});

test.each<[string, CardLevels | undefined]>([
  ['a card that is not held', [readCards('AS 2H'), readCards('3C KD')]],
  ['a card twice', [readCards('AS 2H'), readCards('3C 3C')]],
  ['a tier missing', [readCards('AS 2H')]],
  ['nothing', undefined],
])('a hint is ignored when it has %s', (_, levels) => {
  expect(lay(newArrangement(masukGame(GameType.Masuk8), readCards('AS 2H 3C 4D')), levels)).toBeUndefined();
});

test('in a fan the outer cards are rotated, and lie lower', () => {
  // A card that is alone in its row lies lower too, on the two below it.
  const places = placesIn([1, 2, 3], { x: 1024, bottom: 1910, pitch: 120, rise: 180, sag: 10 });
  expect(places.map(Object.values).join(' ')).toBe(
    '1024,1560,0 964,1740,-0.15 1084,1740,0.15 904,1920,-0.15 1024,1910,0 1144,1920,0.15',
  );
});
