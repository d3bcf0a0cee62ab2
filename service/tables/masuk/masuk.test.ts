import { expect, test } from 'vitest';
import { GameType, gamesOf } from '../../../src/app/GameType';
import type { GameId } from '../../../src/wire/basics';
import { readCards } from '../room/cards';
import { hintsFor, isInOrder } from '../tiers/laying';
import { tierGame } from '../tiers/tierGames';
import { byPoints, byPoker } from '../tiers/worth';
import { openTrial } from '../trial';

test.each([
  [
    byPoker,
    [
      'KS QH 9C',
      'AS 3H 2C',
      '2S 2H 3C 4D 5D',
      'AS AH KC',
      '3S 3H 2C 2D 9S',
      '2S 2H 2C',
      'AS 2H 3C 4D 5S',
      '2S 3H 4C 5D 6S',
      '2H 4H 6H 8H 9H',
      '2S 2H 2C 3D 3S',
      '2S 2H 2C 2D 3S',
      'AS 2S 3S 4S 5S',
    ],
  ],
  // Of equal points, the highest card decides.
  [byPoints, ['KS QH 10C', '5S 3H 3C', '4S 3H 2C', 'KS 7H 2C', 'KS QH JC', '2S 2H 2C']],
])('each tier beats the one before it (%#)', (worth, tiers) => {
  const strengths = tiers.map((tier) => worth(readCards(tier)).strength);
  expect(strengths).toEqual([...new Set(strengths)].sort((a, b) => a - b));
});

test('the hints for thirteen cards are three, in order, and find what the hand has', () => {
  const game = tierGame(GameType.Masuk11);
  const hints = hintsFor(game, readCards('2H 4H 6H 8H JH 9S 9C 9D 3S 3C KS KD 5C'));
  expect(hints.map((tiers) => isInOrder(game, tiers))).toEqual([true, true, true]);
  expect(hints[0]?.map((tier) => byPoker(tier).type)).toEqual(['Full House', 'Flush', 'One Pair']);
});

/** Lets Ann and Ben play a round of this game, up to the time to choose; the stacked cards come first. */
function twoAt(gameId: GameId, stacked: string) {
  const { room, enter } = openTrial((table) => table.gameId === gameId && table.item.forcedBet === '1');
  const [ann, ben] = [enter('ann'), enter('ben')];
  ann.sit(0);
  ben.sit(1);
  room.stacked = readCards(stacked);
  room.clock.skip(() => ann.last('makeChoice'));
  return { room, ann, ben };
}

test('only the own cards, each once and in order, are a choice; each tier is a point', () => {
  const { room, ann, ben } = twoAt(GameType.Masuk8, '9S KS 2H 3H 8C QC 4D 2D');
  const choose = (...tiers: string[]) =>
    ann.send('gameControl', { command: 'choose', data: { combo: false, cardLevels: tiers.map(readCards) } });
  // Refused are tiers in the wrong order, Ben's cards, cards that come twice, tiers of the wrong size, and a claim that
  // the hand doesn't make.
  choose('2H 3H', '9S KS');
  choose('9S KS', '8C QC');
  choose('9S KS', '9S KS');
  choose('9S KS 2H', '3H');
  ann.send('gameControl', { command: 'choose', data: { combo: true } });
  expect(ann.heard.filter(({ event }) => event === 'illegalAction')).toHaveLength(5);
  choose('9S KS', '2H 3H');
  // Ann's king of spades has the alias 13.
  expect(JSON.stringify(ben.heard)).not.toContain('"alias":13');

  room.clock.skip(() => ann.last('result'));
  // Ann's lower tier is worth 9 against Ben's 8, and her upper one 5 against 6. `detail` tells how it went for Ben.
  expect(ann.last('result')[0]).toMatchObject({
    levelSum: [1, -1],
    winFinal: 0,
    detail: [{ seatId: 1, levelStatus: [-1, 1] }],
  });
  const { history } = room.dealer;
  expect(history.record(history.ids()[0]!, ann.account.uid)?.players[0]?.detail).toMatchObject({
    isSelf: 1,
    levelCards: [13, 9, 103, 102],
    levelTypes: ['9', '5'],
    other: [{ levelWin: [1, -1], comboWin: 0 }],
  });
  room.close();
});

test('a claim wins without tiers, and a player who takes his choice back has his time again', () => {
  const { room, ann, ben } = twoAt(GameType.Masuk2, '2S 2H 3S 3H 4S 4H 9S 9H 9C KD QD 8D');
  ben.send('gameControl', { command: 'choose', data: { combo: false, cardLevels: ben.last('deal').autoCardLevels } });
  ann.send('gameControl', { command: 'choose', data: { combo: true } });
  // When both have chosen, they have three seconds to choose anew.
  expect(ann.last('countDown').countDownSeconds).toBe(3);
  ben.send('gameControl', { command: 'cancel' });
  expect(ann.last('countDown').countDownSeconds).toBeGreaterThan(20);
  room.clock.skip(() => ann.last('result'));
  // Ann's cards are all in pairs, which wins 4 points.
  expect(ann.last('result')).toMatchObject([
    { comboSum: 4, winFinal: 4 },
    { comboSum: -4, winFinal: -4 },
  ]);
  room.close();
});

test.each(gamesOf('Masuk2', 'Masuk5', 'Masuk7', 'Masuk8', 'Masuk9', 'Masuk11', 'BankerSKP', 'GKP', 'BankerGKP'))(
  'game %i: in twenty rounds of bots no chip is made or lost',
  (gameId) => {
    const { room, enter } = openTrial((table) => table.gameId === gameId, { bots: true });
    const watcher = enter('ann');
    const count = () => watcher.heard.filter(({ event }) => event === 'result').length;
    // A game that stands still is given up after 10,000 seconds.
    room.clock.skip(() => count() >= 20 || room.clock.now() > 10_000 * 1000);
    expect(count()).toBe(20);
    const people = [...room.people.values(), ...room.gone.values()];
    const won = people.reduce((sum, { seat, score }) => sum + (seat?.wallet ?? 0) + score.withdraw - score.buyIn, 0);
    expect(won + room.house).toBe(0);
    // Somebody who only watches is told of no hand before it is shown.
    expect(watcher.heard.filter(({ event, args }) => event === 'deal' && 'cards' in Object(args[0]))).toEqual([]);
    room.close();
  },
  30_000,
);
