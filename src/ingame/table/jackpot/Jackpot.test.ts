import { beforeAll, describe, expect, test, vi } from 'vitest';
import { GameType } from '../../../app/GameType';
import { DominoQQ } from '../../../Class/domino/DominoQQ';
import { notices, openTable, passSeconds, play, type Said, setStage } from '../../../testing/harness';
import { hand, seating } from '../../../testing/holdemScenario';
import { Holdem } from '../../holdem/Holdem';
import { MarqueeManager } from '../../MarqueeManager';
import { type JackpotPlayer, jackpotWins } from './wins';

/** The answer of the store: the number of jackpot tickets that the player has. */
const store = vi.hoisted(() => ({ jTix: 0 }));
vi.mock('../../../app/requests', async (original) => ({
  ...(await original<object>()),
  ajaxJsonp: async () => ({ data: store }),
}));

beforeAll(() => setStage());

/** A list of players with nobody but the one of this client, who sits on seat 2. */
const players = [{ seatId: 2, uid: 100, name: 'Me', wallet: 600, seated: 1, status: 'playing' }];

/** Opens a table with three jackpot tiers and tickets, and plays events by which the player has a seat. */
async function openWithJackpot(events = seating, Kind: typeof Holdem | typeof DominoQQ = Holdem) {
  // With `bc`, the service announces a win itself.
  const jackpotConfig = { fourOfAKind: {}, royalFlush: { bc: 1 as const } };
  const seat = await openTable<Holdem | DominoQQ>(Kind, Kind === Holdem ? GameType.Holdem1 : GameType.DominoQQ, {
    isJackpotEnabled: true,
    token: { ucid: 1, jackpotAmount: [111, 2222, 33333], jackpotTickets: 5, jackpotConfig },
  });
  await play(seat, events);
  notices();
  /**
   * Presses a button of the jackpot menu, and returns the last order sent. Buttons 1 to 3 are for the tiers, which the
   * server counts from 0, and button 4 is for tickets.
   */
  async function choose(button: number) {
    if (!seat.button('jackpotBtn1')) seat.press('jackpotMenuBtn');
    await passSeconds(0.5);
    seat.press(`jackpotBtn${button}`);
    return seat.sent('setJackpotAmount').at(-1);
  }
  return { ...seat, choose };
}

/** The server's answer to an order; "00-15-00" means that it was accepted. */
const answer = (code: string, more: object = {}): Said => ['setJackpotAmountRes', { code, ...more }];

test('a tier is subscribed to and given up by the same button, which still works after a refusal', async () => {
  const { choose, tell } = await openWithJackpot();
  expect(await choose(2)).toEqual({ amount: 1, buy: 1 });
  tell(answer('00-15-02'));
  expect(await choose(3)).toEqual({ amount: 2, buy: 1 });
  tell(answer('00-15-00', { buy: 1, amount: 2 }), answer('00-15-00', { buy: 1, amount: 2 }));
  expect(notices()).toEqual(['Player did not Buy-in', 'You have successfully subscribed to Jackpot']);
  expect(await choose(3)).toEqual({ amount: 0, buy: 0 });
  // The player can't pay for the next hand, which ends his subscription.
  tell(['jackpotError', { code: '00-16-01' }]);
  expect(await choose(3)).toEqual({ amount: 2, buy: 1 });
});

test.each([
  // The notice says that the player has not enough jackpot tickets.
  [4, undefined, ['GM_03156']],
  [5, { buy: 1, isTicket: 1 }, []],
])('a player who has %i of the five tickets for a hand sends %j', async (tickets, sent, told) => {
  store.jTix = tickets;
  const { choose } = await openWithJackpot();
  expect([await choose(4), notices()]).toEqual([sent, told]);
});

test('the first jackpot purchase of a round is shown and marks its tier, until the player stands up', async () => {
  const { tell, words, choose, button } = await openWithJackpot();
  tell(['jackpotBought', { amount: 1 }], ['jackpotBought', { amount: 2 }]);
  expect(words().filter((text) => ['2,222', '33,333'].includes(text))).toEqual(['2,222']);
  expect(await choose(2)).toEqual({ amount: 0, buy: 0 });
  tell(['downgradeToStander', { uid: 100, seatInfo: [] }]);
  expect([words().includes('2,222'), button('jackpotMenuBtn')]).toEqual([false, undefined]);
});

test('after a lost answer no tier is marked until the next purchase; a choice that was answered stays marked', async () => {
  const { table, choose, tell, cut } = await openWithJackpot();
  const nextRound: Said[] = [
    ['gameInfo', { roundId: 5002 }],
    ['jackpotBought', { amount: 1 }],
  ];
  await choose(2);
  tell(answer('00-15-00', { buy: 1, amount: 1 }));
  cut();
  expect(await choose(2)).toEqual({ amount: 0, buy: 0 });
  // That order to give up the tier gets no answer. After three seconds the player may choose again, but the new order
  // can't be sent: when the line is lost, the answer to the first one is still due.
  await passSeconds(4);
  vi.spyOn(table.connection, 'send').mockReturnValueOnce(false);
  await choose(3);
  cut();
  expect(await choose(2)).toEqual({ amount: 1, buy: 1 });
  cut();
  tell(...nextRound);
  expect(await choose(2)).toEqual({ amount: 0, buy: 0 });
});

const subscribed = answer('00-15-00', { buy: 1, amount: 1 });
const purchase: Said = ['jackpotBought', { amount: 1 }];
const round = (roundId: number): Said => ['gameInfo', { roundId }];
/** The end of a hand in which this player has taken part. */
const resultFor = (uid: number): Said => ['result', { players: [{ seatId: 0, uid }], pots: [] }, 0];
const seatSummary: Said = ['seatSummary', [{ seatId: 0, uid: 100, name: 'Me', status: 'playing', wallet: 600 }]];

// Each case: what the player is told when he comes back, whether a stake shows, and whether his tier is marked.
describe.each([
  ['hold’em', Holdem, seating],
  ['domino qq', DominoQQ, [round(5001), seatSummary]],
] as const)('%s: a player who has paid for a hand and lost the line', (_, Kind, before) => {
  test.each<[title: string, told: Said[], isStakeShown: boolean, isMarked: boolean]>([
    ['comes back to the same hand', [round(5001)], true, true],
    ['comes back to another hand', [round(5002)], false, true],
    ['may have missed that he has paid for it', [round(5002), resultFor(100)], false, true],
    ['is back before a hand for which he has not paid yet', [round(5001), round(5002)], false, true],
    ['sits that hand out', [round(5001), round(5002), resultFor(7)], false, true],
    ['plays it to its end without paying', [round(5001), round(5002), resultFor(100)], false, false],
    ['chooses his tier anew before that hand', [subscribed, round(5002)], false, true],
    ['has paid for the next hand', [round(5002), purchase], true, true],
    ['has paid for the next hand, and hears so before he hears of the hand', [purchase, round(5002)], true, true],
  ])('%s', async (_, told, isStakeShown, isMarked) => {
    const { choose, tell, cut, words } = await openWithJackpot([...before, purchase], Kind);
    tell(subscribed);
    cut();
    tell(...told);
    expect(words().includes('2,222')).toBe(isStakeShown);
    expect(await choose(2)).toEqual(isMarked ? { amount: 0, buy: 0 } : { amount: 1, buy: 1 });
  });
});

test('a purchase that is told again does not mark its button, if the answer to a later choice was lost', async () => {
  const { choose, tell, cut } = await openWithJackpot([round(77), seatSummary, purchase], DominoQQ);
  expect(await choose(2)).toEqual({ amount: 0, buy: 0 });
  cut();
  tell(seatSummary, purchase);
  expect(await choose(2)).toEqual({ amount: 1, buy: 1 });
});

test('after a reload the purchase may be told before the players are', async () => {
  const { choose, words } = await openWithJackpot([
    // The first event tells that the player has joined the table.
    ...seating.slice(0, 1),
    ['gameInfo', { roundId: 5001 }],
    ['jackpotBought', { amount: 1 }],
    ['playerInfo', players],
  ]);
  expect(words()).toContain('2,222');
  expect(await choose(2)).toEqual({ amount: 0, buy: 0 });
});

// Each case: the winning hand, 1 if the result is told to a player who comes back, how often the win is announced
// above the tables, and whether the prize shows.
test.each([
  ['is told and celebrated', 'fourOfAKind', 0, 1, true],
  ['that the service announces is only celebrated', 'royalFlush', 0, 0, true],
  ['that a player who comes back is told again is neither', 'fourOfAKind', 1, 0, false],
])('a win %s', async (_, type, rebuild, marquees, isShown) => {
  const marquee = vi.spyOn(MarqueeManager.instance, 'addMiddleMarquee').mockReset().mockReturnValue();
  const { tell, words } = await openWithJackpot();
  // The last event but one of the hand is its result.
  const [, result] = hand.at(-2) as [string, { players: object[] }];
  // The last of the four players has won the jackpot.
  const players = result.players.with(3, { ...result.players[3], jackpotWin: 4400, jackpotResult: { type } });
  const won: Said = ['result', { ...result, players }, rebuild];
  tell(won, won);
  await passSeconds(1);
  expect([marquee.mock.calls.length, words().includes('+4,400')]).toEqual([marquees, isShown]);
  await passSeconds(4);
  expect(words()).not.toContain('+4,400');
});

test('a banker of ceme who has won several jackpots gets one win with a prize for each', () => {
  const players: JackpotPlayer[] = [
    { uid: 1, jackpotBankerWin: 70, jackpotWin: { a: 50, b: 20 }, jackpotResult: { a: 'double', b: 'pureSmall' } },
    { uid: 2, jackpotWin: null },
    { uid: 3, jackpotWin: {}, jackpotBankerWin: 0 },
  ];
  const prizes = [
    { rank: 'double', amount: 50 },
    { rank: 'pureSmall', amount: 20 },
  ];
  expect(jackpotWins(players)).toEqual([{ uid: 1, amount: 70, prizes }]);
});
