import { expect, test } from 'vitest';
import { GameType } from '../app/GameType';
import type { JackpotBoard } from '../wire/http/lobby';
import { sortJackpot, winTime } from './jackpot';

// Hands that are not among a game's best keep their order, even those that it doesn't have, as a flush at domino qq.
test.each([
  [GameType.Holdem1, 'all straightFlush royalFlush fourOfAKind', 'royalFlush straightFlush fourOfAKind all'],
  [GameType.Masuk11, 'all fourOfAKind twoPair oneDragon', 'oneDragon fourOfAKind twoPair all'],
  [GameType.DominoQQ, 'flush all pair pureSmall sixDewa', 'sixDewa pureSmall flush pair all'],
] as const)('the best hands of game %i come first, winners with any hand last', (gid, sent, shown) => {
  const boards = sent.split(' ').map((pattern) => ({ pattern, data: [] }) as unknown as JackpotBoard);
  expect(
    sortJackpot(boards, gid)
      .map(({ pattern }) => pattern)
      .join(' '),
  ).toBe(shown);
});

test('the time of a win is that of the service, written with the day first and without seconds', () => {
  expect(winTime('2024-03-05 07:04:33')).toBe('05/03/2024 07:04');
  expect(winTime(undefined)).toBe('');
});
