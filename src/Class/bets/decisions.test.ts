import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createScope } from '../../app/scope';
import type { Card, SeatId } from '../../wire/basics';
import type { BankerEvents } from '../../wire/cardTable';
import { after, newRound, type Round } from '../round';
import { createDecisions, type Decisions } from './decisions';

const told = vi.hoisted(() => vi.fn());
vi.mock('../../app/dialogs/notices', () => ({ showNotice: ({ msg }: { msg: string }) => told(msg) }));

const OWN = 2;
let round: Round;
let sent: unknown[];
let wallet: number;
/** The facts of the table, which a test may change. */
const facts = { isOnLine: true, hasSideBets: true, banker: 0 };
let decisions: Decisions;

/** Seat 0 has the bank; everybody has 100, and the least bet is 10. */
beforeEach(() => {
  vi.useFakeTimers();
  told.mockClear();
  sent = [];
  wallet = 100;
  Object.assign(facts, { isOnLine: true, hasSideBets: true, banker: 0 });
  const seats = [0, 1, OWN, 3, 4].map((uid) => ({ ...newRound(1, 0).seats[0]!, uid, isPlaying: true }));
  round = { ...newRound(0, OWN), seats, bankerSeat: 0 };
  const send = (event: string) => (values: unknown) => facts.isOnLine && sent.push([event, values]) > 0;
  const player = {
    get round() {
      return round;
    },
    get hasSideBets() {
      return facts.hasSideBets;
    },
    selfSeatId: OWN,
    isBankerSeat: (seatId: SeatId) => seatId === facts.banker,
    limits: () => ({ min: 10, max: 60, wallet }),
    reserve: () => 0,
    placeBet: send('bet'),
    placeSideBet: send('sideBets'),
  };
  decisions = createDecisions(player, createScope(), () => {});
  state('PLACEBET');
});
afterEach(() => vi.useRealTimers());

function state(newState: Round['state']) {
  round = after.stateChange(round, { newState, previousState: round.state });
  if (newState === 'PLACEBET') decisions.open(15);
  else decisions.close();
}

type Answer = Partial<BankerEvents<Card>['placeBetRes'][0]>;
function answer(change: Answer = {}) {
  const answer = { code: '13-00-00', seatId: OWN, amount: 30, noSideBet: false, ...change } as const;
  round = after.placeBetRes(round, answer);
  if (answer.code === '13-00-00') wallet -= answer.amount;
  decisions.answered(answer);
}

function bet(amount = 30) {
  decisions.setBet(amount);
  decisions.placeBet();
}

const nextRound = () => {
  state('RESET');
  state('PLACEBET');
};

test('a player bets against the banker, then challenges others, then waits', () => {
  bet();
  decisions.placeBet();
  expect(decisions.box).toBe('none');
  answer();
  expect(decisions.box).toBe('sideBets');
  decisions.choose(1);
  decisions.choose(4);
  decisions.choose(1);
  decisions.placeSideBets(decisions.selectedSideBetList);
  expect(sent).toEqual([
    ['bet', 30],
    ['sideBets', [0, 0, 0, 0, 1]],
  ]);
  round = after.placeSideBetRes(round, { code: '13-01-00', seatId: OWN, sentChallenges: [0, 0, 0, 0, 1] });
  decisions.update();
  expect(decisions.box).toBe('waiting');
});

const has = (change: Partial<typeof facts>) => () => Object.assign(facts, change);

test.each<[string, steps: (() => unknown)[], box: string]>([
  ['somebody who doesn’t play waits', [() => sitOut(OWN)], 'waiting'],
  ['the banker waits', [has({ banker: OWN })], 'banker'],
  ['a refused bet can be made anew', [bet, () => answer({ code: '13-00-04' })], 'bet'],
  ['so can one with an answer that nobody knows', [bet, () => answer({ code: '13-00-77' as never })], 'bet'],
  ['without a line a bet is not on its way', [has({ isOnLine: false }), bet], 'bet'],
  ['whoever comes back may send his bet again', [bet, () => decisions.rebuild(0)], 'bet'],
  ['without side bets there is nothing more to do', [has({ hasSideBets: false }), bet, answer], 'waiting'],
  ['in the last second nobody is asked', [() => decisions.open(1)], 'none'],
  ['when time is up the boxes go', [() => vi.advanceTimersByTime(15_000)], 'none'],
])('%s', (_, steps, box) => {
  for (const step of steps) step();
  decisions.update();
  expect(decisions.box).toBe(box);
});

/** Lets all players but this one play the round. */
function sitOut(seatId: SeatId) {
  round = { ...round, seats: round.seats.map((seat, id) => ({ ...seat, isPlaying: id !== seatId })) };
}

test('whoever comes back from another app sees the seconds that are really left', () => {
  vi.setSystemTime(Date.now() + 8000);
  vi.advanceTimersByTime(1000);
  expect([decisions.seconds, decisions.box]).toEqual([6, 'bet']);
  vi.setSystemTime(Date.now() + 8000);
  vi.advanceTimersByTime(1000);
  expect([decisions.seconds, decisions.box]).toEqual([undefined, 'none']);
});

test('the last bet is made again in each round, as long as there are chips for it', () => {
  bet(40);
  answer({ amount: 40 });
  decisions.toggleLastBet();
  nextRound();
  expect(sent).toEqual([
    ['bet', 40],
    ['bet', 40],
  ]);
  answer({ amount: 40 });
  nextRound();
  expect(sent).toHaveLength(2);
  expect(decisions).toMatchObject({ box: 'bet', autoLastBet: false, lastBetAmount: 0 });
});

test('a refused bet unticks "last bet" for the player who made it, and for nobody else', () => {
  bet(40);
  answer({ amount: 40 });
  decisions.toggleLastBet();
  nextRound();
  answer({ code: '13-00-04', seatId: 1 });
  expect(decisions).toMatchObject({ box: 'none', autoLastBet: true });
  answer({ code: '13-00-04' });
  expect(decisions).toMatchObject({ box: 'bet', autoLastBet: false });
});

test('who has had the bank in the meantime bets by hand again', () => {
  bet();
  answer();
  decisions.toggleLastBet();
  facts.banker = OWN;
  nextRound();
  facts.banker = 0;
  nextRound();
  expect(sent).toHaveLength(1);
  expect(decisions).toMatchObject({ box: 'bet', autoLastBet: false, lastBetAmount: 30 });
});

test('challenges end with the chips, and are given up by themselves if the player wants it or has none', () => {
  bet(60);
  answer({ amount: 60 });
  wallet = 20;
  decisions.chooseAll();
  expect(decisions.selectedSideBetList).toEqual([1, 3]);
  decisions.choose(4);
  expect(decisions.selectedSideBetList).toEqual([1, 3]);
  expect(told).toHaveBeenLastCalledWith(expect.stringContaining('2'));

  decisions.toggleSideBets();
  nextRound();
  bet(10);
  answer({ amount: 10 });
  decisions.toggleSideBets();
  nextRound();
  bet(10);
  answer({ amount: 10 });
  const nobody = ['sideBets', [0, 0, 0, 0, 0]];
  expect(sent.slice(1)).toEqual([['bet', 10], nobody, ['bet', 10], nobody]);
});
