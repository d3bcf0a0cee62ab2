import { expect, test } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import type { Seats } from '../../../src/wire/cardTable';
import { type Guest, openTrial, wealth } from '../trial';
import type { Result } from './qqRound';
import { readTiles } from './tiles';

const open = (name: string, bots = false) =>
  openTrial(({ item }) => item.gameID === GameType.DominoQQ && item.name.includes(name), { bots });

test.each([
  ['domino qq', ''],
  ['domino qq for cents', 'Cents'],
])('bots play %s: every hand ends, and each chip is where the table shows it', (_, name) => {
  const trial = open(name, true);
  const { world, room } = trial;
  const faults: unknown[] = [];
  let ended = 0;
  let before: number | undefined;
  let seats: Seats | undefined;
  const ante = room.toChips(Number(room.table.item.forcedBet));

  function hear(event: string, [said]: unknown[]): void {
    if (event === 'gameInfo') seats = undefined;
    if (event === 'seatSummary') seats ??= said as Seats;
    if (event !== 'result') return;
    const now = wealth(trial);
    before ??= now;
    if (now !== before) faults.push({ before, now });
    // The watcher comes in the middle of the first hand, so its start is unknown.
    if (!ended++) return;
    for (const { seatId, updatedWallet, winAfterFee } of (said as Result).players) {
      const afterAnte = room.toChips(seats?.[seatId]?.wallet ?? 0);
      const atFirst = room.toChips(updatedWallet) - room.toChips(winAfterFee);
      if (updatedWallet < 0 || Math.max(0, atFirst - ante) !== afterAnte) faults.push({ seatId, atFirst, afterAnte });
    }
  }

  room.join(world.addAccount({ acc: 'watcher' }), room.table.clubId, { send: hear, close() {} });
  const hands = 600;
  room.clock.skip(() => ended >= hands || faults.length > 0);
  expect([faults, ended]).toEqual([[], hands]);
  room.close();
});

/** Lets three players play for an ante of 10: Ann has the button, and Ben acts first. */
function threePlayers(tiles: string) {
  const trial = open('');
  trial.room.table.rules.roundTax = 0;
  trial.room.stackedTiles = readTiles(tiles);
  const guests = [2000, 500, 800].map((chips, seatId) => {
    const guest = trial.enter(['ann', 'ben', 'cleo'][seatId]!);
    guest.sit(seatId, chips);
    return guest;
  }) as [Guest, Guest, Guest];
  const until = (event: string) => trial.room.clock.skip(() => guests[0].last(event) !== undefined);
  return { ...trial, guests, until };
}

/** Four tiles for each seat: Ann's are the lowest, Ben's the best, and Cleo's come second. */
const LOW_BEST_SECOND = '0:1 0:2 0:3 1:4 0:6 1:5 2:4 3:3 4:5 5:5 4:6 3:6';

test('all in against two short stacks: the rest goes back, the fourth tile comes, and each pot finds its winner', () => {
  const { room, guests, until } = threePlayers(LOW_BEST_SECOND);
  const [ann, ben, cleo] = guests;
  for (const guest of [ben, cleo, ann]) guest.act('allIn');
  expect(ann.last('refund').refund).toEqual({ seatId: 0, stake: 1990, refundAmount: 1200, wallet: 1200 });
  expect(ann.last('revealPrivateCards').players[1].privateCards).toHaveLength(3);
  until('result');
  expect(ann.last('stateChange').currentPots.map(({ pot }: { pot: number }) => pot)).toEqual([1500, 600]);
  expect(ann.last('result').players).toMatchObject([
    { winAfterFee: -800, updatedWallet: 1200 },
    { type: 'sixDewa', winAfterFee: 1000, updatedWallet: 1500 },
    { scores: [9, 9], winAfterFee: -200, updatedWallet: 600 },
  ]);
  room.close();
});

test('tiles that nobody had to show stay secret, at the table and afterwards', () => {
  const { room, guests, until } = threePlayers(LOW_BEST_SECOND);
  const [ann, ben, cleo] = guests;
  // So small a raise is refused.
  ben.act('raise', '5');
  expect(ben.last('gameControlError')).toMatchObject({ command: 'raise' });
  // Ben still has his turn: `act` would wait for another one.
  ben.send('gameControl', { command: 'raise', amount: '40' });
  cleo.act('fold');
  ann.act('fold');
  until('result');
  expect(ann.last('result').players.flatMap(({ cards }: { cards: number[] }) => cards)).toEqual([]);
  const { history } = room.dealer;
  const record = history.record(history.ids().at(-1)!, ann.account.uid);
  // For each player: the number of tiles that Ann may see, whether he has folded, and what he has won.
  expect(record?.players.map(({ detail }) => [detail.cards?.length, detail.isFold, detail.win])).toEqual([
    [3, 1, -10],
    [0, 0, 20],
    [0, 1, -10],
  ]);
  room.close();
});
