import { expect, test } from 'vitest';
import { ceme } from './ceme';
import { arrange, strengthOf } from './hands';
import { readTiles, scoreOf } from './tiles';

/**
 * Hands of which each beats the next, with the name of a special hand or the scores of both pairs. "pureLarge" needs 39
 * pips or more, "pureSmall" 9 or fewer. Where the scores are equal, a double is better than any other tile.
 */
const ladder: [tiles: string, worth: string][] = [
  ['0:6 1:5 2:4 3:3', 'sixDewa'],
  ['0:0 1:1 2:2 3:3', 'double'],
  ['6:6 5:6 4:6 0:6', 'pureLarge'],
  ['0:0 0:1 0:2 1:5', 'pureSmall'],
  ['1:1 0:4 1:6 0:5', '9 9'],
  ['4:6 0:4 4:5 0:5', '9 9'],
  ['0:0 0:1 0:2 1:6', '9 1'],
  ['6:6 5:6 4:6 0:5', '7 1'],
];

test('hands of domino qq are laid as their best pairs, and rank by name, by pairs, then by their best tile', () => {
  const hands = ladder.map(([tiles]) => arrange(readTiles(tiles)));
  expect(hands.map(({ type, scores }) => (type === 'none' ? scores.join(' ') : type))).toEqual(
    ladder.map(([, worth]) => worth),
  );
  for (const { cards, scores } of hands) expect([scoreOf(cards.slice(0, 2)), scoreOf(cards.slice(2))]).toEqual(scores);
  const strengths = hands.map(strengthOf);
  expect(strengths).toEqual([...new Set(strengths)].sort((a, b) => b - a));
});

test('three doubles are no special hand yet', () => {
  expect(arrange(readTiles('1:1 2:2 3:3'))).toMatchObject({ type: 'none', scores: [8, 4] });
});

test.each([
  ['more points win the bet', '0:4 1:3', '0:1 1:5', 1],
  ['a nine wins the bet twice', '4:5 5:5', '0:4 1:3', 2],
  ['the banker wins a tie, whatever the tiles', '6:6 3:3', '0:4 1:3', -1],
  ["the banker's nine takes another nine, once", '4:5 5:5', '0:3 1:5', -1],
])('ceme: %s', (_, playersTiles, bankersTiles, times) => {
  const [hand, banker] = ceme.judge([readTiles(playersTiles), readTiles(bankersTiles)], []);
  expect(ceme.againstBanker(hand!, banker!)).toBe(times);
});
