import { afterEach, expect, it } from 'vitest';
import { HOME } from '../../src/Class/ludo/board';
import type { LudoMessage, LudoResult, LudoToken } from '../../src/wire/ludo';
import { addClubs } from '../clubs';
import { ClubId } from '../model';
import { welcome } from '../stories';
import { createWorld } from '../world';
import { arenas } from './arenas';
import { type Desk, openDesk, type Said } from './desk';
import { movesOf, standings } from './rules';

let desk: Desk;
afterEach(() => desk?.close());

/**
 * Lets a player ask for a seat at the lowest stake: `tid` 5101 is its table for two, 5102 the one for four. Of the
 * buy-in of 200, half goes into the pot, and half into his wallet for captures. Before it, ann has a credit of 5000.
 * The answer repeats the request's `idx`.
 */
function join(tid: number, { name = 'ann', seed = 1 } = {}) {
  const world = createWorld({ seed });
  addClubs(world);
  const account = welcome(world, name);
  const heard: Said[] = [];
  desk = openDesk(
    world,
    (_, said) => heard.push(said),
    () => {},
  );
  desk.hear(account, { cmd: 'join', tid, ucid: ClubId.globalLobby, idx: 7 });
  const match = [...desk.matches][0]!;
  const { game, turns } = match;
  const player = game.players.find((one) => one.account === account)!;
  const send = (command: object) => {
    const before = heard.length;
    desk.hear(account, { rid: game.rid, ...command });
    return heard.slice(before).at(-1);
  };
  return {
    world,
    account,
    heard,
    game,
    player,
    send,
    toOwnTurn: () => game.clock.skip(() => turns.asItStands().currentSeatId === player.seat),
    /** Throws this number, which `preset` sets for the next throw. */
    roll(dice: number) {
      send({ cmd: 'preset', dice });
      return send({ cmd: 'roll' });
    },
    result: () => heard.find(({ type }) => type === 'result') as Extract<LudoMessage, { type: 'result' }>,
  };
}

// A token is named by its seat, as "s" for south, and a letter. It has made 0 steps in its base, 1 on the entry of its
// seat, and 57 at home; the entries are 13 cells apart, in the order south, west, north, east. A move is written as the
// token, the steps that it has made then, and the tokens that it captures.
it.each<[rule: string, steps: Partial<Record<LudoToken, number>>, dice: number, bonus: number, moves: string]>([
  ['only a six leaves the base', { sa: 0 }, 5, 0, ''],
  ['a six leads to the entry, also in the death match', { sa: 0 }, 6, 3, 'sa 1'],
  ['a token comes home only with the exact number', { sa: 54, sb: 55 }, 3, 0, 'sa 57'],
  ['the bonus of the death match ends at home', { sa: 10, sb: 55 }, 1, 3, 'sa 14, sb 57'],
  ['all others on a cell are captured', { sa: 14, sb: 16, wa: 3, ea: 29 }, 2, 0, 'sa 16 wa ea, sb 18'],
  ['nobody is captured on a star', { sa: 7, na: 35 }, 2, 0, 'sa 9'],
])('%s', (_, steps, dice, bonus, moves) => {
  const possible = movesOf(new Map(Object.entries(steps) as [LudoToken, number][]), 's', dice, bonus);
  expect(possible.map(({ token, to, captured }) => [token, to, ...captured].join(' ')).join(', ')).toBe(moves);
});

// The prizes are 300 and 100. The first column has the steps of four players, without a number for one who has given
// up. The second column has the rank and the prize of each. A prize that nobody is left to win goes to the first.
it.each([
  [[9, 5, 7, 1], '1:300 3:0 2:100 4:0'],
  [[9, 9, 7, 1], '1:200 1:200 3:0 4:0'],
  [[9, 5, 5, 5], '1:300 2:33.33 2:33.33 2:33.33'],
  [[undefined, 0, undefined, undefined], '4:0 1:400 4:0 4:0'],
])('shares the prizes among %j', (steps, shares) => {
  expect(
    standings(steps, [300, 100])
      .map(({ rank, prize }) => `${rank}:${prize}`)
      .join(' '),
  ).toBe(shares);
});

it.each([1, 2, 3, 4, 5, 6])('plays match %i to its end, and the money adds up', (seed) => {
  const arena = arenas[seed % 2]!;
  const { world, account, game, player, result } = join(Number(arena.id), { seed });
  game.clock.skip(() => game.state === 'SUMMARY');
  const { players, timeUp } = result();
  const total = (amountOf: (row: LudoResult) => number) => players.reduce((sum, row) => sum + amountOf(row), 0);
  expect(players.some(({ steps }) => steps === 4 * HOME)).toBe(!timeUp);
  expect(total((row) => row.kills)).toBe(total((row) => row.deaths));
  // The house takes 5 % of the pot, and of each capture.
  expect(total((row) => row.potWinAfterTax)).toBeCloseTo(-0.05 * arena.units * arena.maxPersons, 1);
  expect(total((row) => row.killAmountAfterTax)).toBeCloseTo(-0.95 * total((row) => row.deathAmount), 1);

  const ownResult = players.find(({ seatId }) => seatId === player.seat)!;
  const gain = ownResult.potWinAfterTax + ownResult.killAmountAfterTax + ownResult.deathAmount;
  expect(world.credit(account, ClubId.globalLobby)).toBeCloseTo(5000 + gain, 2);
  const booked = world.books.of(account, ClubId.globalLobby).at(-1);
  expect(booked).toMatchObject({ roundId: game.rid, cents: Math.round(100 * gain) });
  expect(desk.welcome(account)).toEqual([{ type: 'roundList', rids: [] }]);
});

it('refuses a player without credit, and takes one buy-in for a request that comes twice', () => {
  expect(join(5101, { name: 'broke' }).heard).toEqual([{ type: 'joinRes', idx: 7, code: '00-04' }]);
  desk.close();
  const { world, account, send } = join(5101);
  send({ cmd: 'join', tid: 5101, ucid: ClubId.globalLobby, idx: 7 });
  expect(world.credit(account, ClubId.globalLobby)).toBe(4800);
});

// The codes: 01-01 it is another player's turn, 02-03 the roll comes first, 02-04 the player has chosen no token of
// his, 02-05 leaving the base needs a six, 02-08 this throw was re-rolled already, 02-10 he has too few gems.
// `reroll` 1 buys another throw for two gems. 0 lets the turn pass, which is refused while a token can move.
it('refuses what is out of turn or against the rules, and sells one re-roll for a throw', () => {
  const { account, player, send, roll, toOwnTurn } = join(5101);
  expect(send({ cmd: 'roll' })).toMatchObject({ code: '01-01' });
  toOwnTurn();
  const select = (choice: object) => send({ cmd: 'select', ...choice });
  expect(select({ chess: `${player.seat}a` })).toMatchObject({ code: '02-03' });
  expect(roll(3)).toMatchObject({ dice: 3, onlyReroll: true });
  expect(select({ chess: `${player.seat}a` })).toMatchObject({ code: '02-05' });
  account.gems = 1;
  expect(select({ reroll: 1 })).toMatchObject({ code: '02-10' });
  account.gems = 5;
  send({ cmd: 'preset', dice: 6 });
  expect(select({ reroll: 1 })).toMatchObject({ dice: 6, canReroll: false });
  expect([select({ reroll: 1 }), select({ reroll: 0 })]).toMatchObject([{ code: '02-08' }, { code: '02-04' }]);
  expect(account.gems).toBe(3);
});

it('takes the turn away at the third six', () => {
  const { player, send, roll, toOwnTurn } = join(5101);
  const lost = [1, 2, 3].map(() => {
    toOwnTurn();
    const rolled = roll(6);
    send({ cmd: 'select', chess: `${player.seat}a` });
    return Reflect.get(rolled ?? {}, 'skipTurn');
  });
  expect(lost).toEqual([false, false, true]);
});

it('plays on without one who has given up, and gives him his wallet back at the end', () => {
  const { world, account, game, player, send, toOwnTurn, result } = join(5102);
  toOwnTurn();
  expect(send({ cmd: 'surrender' })).toMatchObject({ type: 'surrenderRes', rank: 4, potWinAfterTax: -100 });
  expect(world.credit(account, ClubId.globalLobby)).toBe(4800);
  game.clock.skip(() => game.state === 'SUMMARY');
  expect(result().players.find(({ seatId }) => seatId === player.seat)).toMatchObject({ isSurrender: true, steps: 0 });
  expect(world.credit(account, ClubId.globalLobby)).toBe(4900);
});
