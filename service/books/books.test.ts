// @vitest-environment node

import { expect, test } from 'vitest';
import { GameType } from '../../src/app/GameType';
import type { ReplyOf } from '../../src/wire/http';
import { statement } from '../api/statement';
import { addClubs } from '../clubs';
import { type Account, ClubId } from '../model';
import { brains } from '../tables/dealers';
import { someTemper } from '../tables/room/temper';
import { openTrial } from '../tables/trial';
import { createWorld, type World } from '../world';
import { GEMS, ofKind, sumOf } from './lines';
import { welcomeWithPast } from './past';

/** The sum of some amounts, in whole cents. */
const cents = (amounts: number[]) => amounts.reduce((sum, amount) => sum + Math.round(amount * 100), 0);

test.each([
  ['hold’em', GameType.Holdem1, 'USD'],
  ['hold’em, counted in baht', GameType.Holdem1, 'THB'],
  ['banker poker', GameType.BankerPoker, 'USD'],
  ['13 cards, counted in reals', GameType.Masuk11, 'BRL'],
  ['ceme for rupiah with a banker in turn, counted in dollars', GameType.RotatingBankerCeme, 'USD'],
  ['domino qq', GameType.DominoQQ, 'USD'],
  ['ggniu', GameType.ggniu, 'USD'],
] as const)('the books of an evening of %s add up to the balance', (_, gameId, currency) => {
  // Where bots leave the bank to people, they would wait for somebody who takes it.
  const { world, room, enter } = openTrial(
    (table) => table.gameId === gameId && table.bots > 1 && !table.bank?.isForPeople,
    { bots: true },
  );
  const account = world.addAccount({ acc: 'ann', currency, jackpotTickets: 2 });
  world.books.pay(account, room.table.clubId, 1e6, { kind: 'transfer' });
  const ann = enter('ann');
  // Ann plays as the bots do.
  const think = brains[gameId]!(room, ann.person, someTemper(room.random));
  ann.person.line!.send = think;
  const rounds = () => ofKind(world.books.of(account), 'round');

  // The player comes twice. He pays for the jackpot with money first, the lowest of its prices (`amount` 0), then
  // with his two tickets, one a round.
  for (const isTicket of [0, 1]) {
    // Seat 0 is left out: at some games it is the banker's.
    room.clock.skip(() => room.seats.lastIndexOf(undefined) > 0);
    ann.sit(room.seats.lastIndexOf(undefined), room.table.buyIn.max);
    ann.send('setJackpotAmount', { buy: 1, amount: 0, isTicket });
    const played = rounds().length;
    room.clock.skip(() => rounds().length >= played + 5 || !ann.person.seat);
    // The player stands up in the middle of a round.
    room.clock.skip(() => !ann.person.seat || room.dealer.isPlaying(ann.person.seat));
    room.standUp(ann.person);
    // Five minutes later that round is over, and the chips are back in the balance.
    const end = room.clock.now() + 300_000;
    room.clock.skip(() => room.clock.now() > end);
    expect(sumOf(world.books.of(account))).toBe(world.credit(account, room.table.clubId));
  }
  room.close();

  expect(rounds().length).toBeGreaterThan(4);
  for (const { record, cents } of rounds()) {
    const { win = Number.NaN, insurance = 0 } = record?.players.find(({ detail }) => detail.isSelf)?.detail ?? {};
    const recorded = world.exchange(win + insurance, room.table.rules.tbExCode, currency);
    // Each exchange of currencies may cost part of a cent, and the last round bears what a whole stay has lost so.
    expect(Math.abs(cents / 100 - recorded)).toBeLessThan(0.05);
  }
});

test('every view of a statement adds up to the row that leads to it, and the periods to the balance', () => {
  const world = createWorld();
  addClubs(world);
  const account = welcomeWithPast(world, 'veteran');
  const ask = asking(world, account);

  // The made-up past of "veteran" covers three weeks.
  const { items: days, total } = ask('web/getTotalData.php', {});
  expect(days.length).toBeGreaterThan(14);
  const credit = world.credit(account, ClubId.globalLobby);
  expect(cents([total.deposit, -total.withdraw, total.winloss])).toBe(cents([credit]));
  expect(cents(days.map(({ winloss }) => winloss))).toBe(cents([total.winloss]));

  const expectSum = (items: { currAmt: number }[], sum: number) =>
    expect(cents(items.map(({ currAmt }) => currAmt))).toBe(cents([sum]));
  for (const { startDate, winloss, deposit, withdraw } of days) {
    const date = startDate.slice(0, 10);
    const isDone = ({ status }: { status: number }) => status === 1;
    expectSum(ask('web/getDepositData.php', { date }).items.filter(isDone), deposit);
    expectSum(ask('web/getWithdrawData.php', { date }).items.filter(isDone), withdraw);
    const games = ask('web/getWinLossByGame.php', { date }).items;
    expectSum(games, winloss);
    for (const { gid, aof, currAmt } of games) {
      const tables = ask('web/getTableData.php', { date, gid, aof }).items;
      expectSum(gid === GEMS ? ask('web/getBuyGemsData.php', { date }).items : tables, currAmt);
      for (const { type, tid, tyid, currAmt } of tables) {
        const below = type ? 'web/getTournamentDetails.php' : 'web/getRoundsData.php';
        expectSum(ask(below, { date, gid, aof, tid, tyid }).items, currAmt);
      }
    }
  }
});

/** Returns a function that asks an endpoint of the statement what the player did in his first club. */
function asking(world: World, account: Account) {
  const endpoints = statement({ world } as never);
  return <E extends keyof typeof endpoints>(endpoint: E, fields: object) =>
    endpoints[endpoint]!({ account, fields: { cid: '1', ...fields } } as never) as ReplyOf<E>;
}
