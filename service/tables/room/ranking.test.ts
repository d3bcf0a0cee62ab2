/*
 * Checks the ranking with the real solver, in two tables of cases. The first asks `bestHand` for
 * the kind and the cards of one hand; the second lets `compare` judge two hands over the same
 * board. `readCards` turns the text of each case into cards.
 */
import { expect, test } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import { readCards } from './cards';
import { bestHand, compare, type PokerGameId } from './ranking';

// The columns: title, game, own cards, board, kind, and the cards that make the hand.
test.each<[string, PokerGameId, string, string, string, string]>([
  ['a pair before the flop', GameType.Holdem1, 'AS AH', '', 'onePair', 'AS AH'],
  ['the best five of seven', GameType.Holdem1, 'KH 9D', 'KS 7D 2C 4S 9H', 'twoPair', 'KH KS 9D 9H 7D'],
  ['the ace below the two', GameType.Holdem1, 'AS 2D', '3C 4H 5D KS KH', 'straight', '5D 4H 3C 2D AS'],
  ['a royal flush', GameType.Holdem1, 'AS KS', 'QS JS 10S 9S 2D', 'royalFlush', 'AS KS QS JS 10S'],
  [
    'omaha takes two of the own cards: no flush with one',
    GameType.Holdem3,
    'AS KD QD JC',
    '2S 5S 9S JS 3H',
    'onePair',
    'JC JS AS 9S 5S',
  ],
  [
    'omaha takes three of the board: no four of a kind on it',
    GameType.Holdem3,
    'AS KD QD JC',
    '9S 9H 9D 9C 3H',
    'threeOfAKind',
    '9S 9H 9D AS KD',
  ],
  ['omaha before the flop', GameType.Holdem3, 'AS AD KD JC', '', 'onePair', 'AS AD'],
  ['6+: the ace below the six', GameType.Holdem6, 'AS 6D', '7C 8H 9D KS KH', 'straight', '9D 8H 7C 6D AS'],
  [
    '5+: the ace below the five, in one suit',
    GameType.Holdem10,
    'AS 5S',
    '6S 7S 8S KS KH',
    'straightFlush',
    '8S 7S 6S 5S AS',
  ],
])('%s', (_, gameId, ownCards, board, type, best) => {
  // Omaha with five cards on the board tries 6 pairs of own cards with 10 threes, 60 hands in all.
  const hand = bestHand(gameId, readCards(ownCards), readCards(board));
  expect(hand.type).toBe(type);
  // Sorting both sides leaves the order of the cards unchecked; only which ones were chosen
  // counts.
  expect(hand.cards.map(({ alias }) => alias).sort()).toEqual(
    readCards(best)
      .map(({ alias }) => alias)
      .sort(),
  );
});

// The last column is 1 when the first hand wins, -1 when the second one does, and 0 when they share.
test.each<[string, PokerGameId, string, string, string, number]>([
  ['the kicker decides', GameType.Holdem1, 'AS KD', 'AH QC', 'AD 8C 7H 3S 2D', 1],
  ['only the best five cards count', GameType.Holdem1, 'AS 3D', 'AH 2C', 'KD KC QH QS AD', 0],
  ['a full house beats a flush', GameType.Holdem1, 'KS KH', 'AD 2D', 'KD 9D 9H 7D 3C', 1],
  ['6+: a flush beats a full house', GameType.Holdem6, 'KS KH', 'AD 10D', 'KD 9D 9H 7D 6C', -1],
  [
    '6+: the straight to the nine loses to the one to the ten',
    GameType.Holdem6,
    'AS 6D',
    '10S KD',
    '7C 8H 9D 6S KH',
    -1,
  ],
])('%s', (_, gameId, a, b, board, expected) => {
  const result = compare(
    bestHand(gameId, readCards(a), readCards(board)),
    bestHand(gameId, readCards(b), readCards(board)),
  );
  // Only the sign has a meaning, not the size. `toBe` tells -0 from 0, so a shared pot passes only
  // because `compare` turns -0 into 0.
  expect(Math.sign(result)).toBe(expected);
});
