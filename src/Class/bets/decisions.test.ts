/*
 * Plays rounds against `createRoundDecisions` with a made-up player and server. `state` and
 * `answer` first bring `round` and `wallet` up to date and then tell `decisions`, while whatever
 * the player sends is collected in `sent`. The tests then compare the box, the ticks and the sent
 * messages. Time is faked, so the countdown moves only when a test moves it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createScope } from '../../app/scope';
import type { Card, SeatId } from '../../wire/basics';
import type { BankerEvents } from '../../wire/cardTable';
import { after, BET_PLACED, CHALLENGES_PLACED, newRound, type Round } from '../round';
import { createRoundDecisions, type RoundDecisions } from './decisions';

/**
 * `vi.mock` is lifted above the imports, so the function that its factory refers to is made by
 * `vi.hoisted`, which is lifted as well.
 */
const notice = vi.hoisted(() => vi.fn());
vi.mock('../../app/dialogs/notices', () => ({ showNotice: ({ msg }: { msg: string }) => notice(msg) }));

/** The server's answer to a bet outside the limits. */
const BET_REFUSED = '13-00-04';

/** The player's seat; every user here has the number of his seat. */
const OWN = 2;
let round: Round;
let sent: unknown[];
let wallet: number;
/** What a test may change at the table; `banker` is the banker's seat. */
const facts = { isOnLine: true, hasSideBets: true, banker: 0 };
let decisions: RoundDecisions;

/** Seat 0 has the bank; the player has 100 chips. The least bet is 10, and each challenge costs as much. */
beforeEach(() => {
  vi.useFakeTimers();
  notice.mockClear();
  sent = [];
  wallet = 100;
  Object.assign(facts, { isOnLine: true, hasSideBets: true, banker: 0 });
  const seats = [0, 1, OWN, 3, 4].map((uid) => ({ ...newRound(1, 0).seats[0]!, uid, isPlaying: true }));
  round = { ...newRound(0, OWN), seats, bankerSeat: 0 };
  // Tells whether the message went out: `push` returns the new length, which is above 0. Without a
  // line nothing is recorded and the result is false.
  const send = (event: string) => (values: unknown) => facts.isOnLine && sent.push([event, values]) > 0;
  // The getters and functions look up `round`, `facts` and `wallet` at each use. Plain values
  // would stay as they are now, whatever a test changes later.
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
    // A lost bet costs nothing on top of itself.
    reserve: () => 0,
    placeBet: send('bet'),
    placeSideBet: send('sideBets'),
  };
  decisions = createRoundDecisions(player, createScope(), () => {});
  state('PLACEBET');
});
afterEach(() => vi.useRealTimers());

/** Lets the server tell a new state. Bets are taken for 15 seconds. */
function state(newState: Round['state']) {
  // The round changes before `decisions` hears of it, because `decisions` reads the round through
  // the player.
  round = after.stateChange(round, { newState, previousState: round.state });
  if (newState === 'PLACEBET') decisions.open(15);
  else decisions.close();
}

type BetAnswer = Partial<BankerEvents<Card>['placeBetRes'][0]>;

/** Lets the server answer a bet; without a `change`, it has accepted 30 from the player. */
function answer(change: BetAnswer = {}) {
  const told = { code: BET_PLACED, seatId: OWN, amount: 30, noSideBet: false, ...change } as const;
  round = after.placeBetRes(round, told);
  // The chips are taken off before the answer is passed on, so challenges are counted from what is
  // left: 100 chips less a bet of 60 pay for four at 10 each.
  if (told.code === BET_PLACED) wallet -= told.amount;
  decisions.takeBetAnswer(told);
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
  // A second press before the answer must not send a second bet; `sent` below has just one.
  decisions.placeBet();
  expect(decisions.box).toBe('none');
  answer();
  expect(decisions.box).toBe('sideBets');
  decisions.choose(1);
  decisions.choose(4);
  // Choosing seat 1 again takes it back, which leaves seat 4. The message has one number per seat,
  // with 1 for each that is challenged.
  decisions.choose(1);
  decisions.placeSideBets(decisions.selectedSideBetList);
  expect(sent).toEqual([
    ['bet', 30],
    ['sideBets', [0, 0, 0, 0, 1]],
  ]);
  round = after.placeSideBetRes(round, { code: CHALLENGES_PLACED, seatId: OWN, sentChallenges: [0, 0, 0, 0, 1] });
  decisions.update();
  expect(decisions.box).toBe('waiting');
});

/**
 * Returns a function, so that the change happens when the test runs its steps. Made at once, it
 * would happen while the rows are built, and `beforeEach` would undo it.
 */
const setFacts = (change: Partial<typeof facts>) => () => Object.assign(facts, change);

test.each<[string, box: string, steps: (() => unknown)[]]>([
  ['a player who does not play this round', 'waiting', [() => sitOut(OWN)]],
  ['the banker', 'banker', [setFacts({ banker: OWN })]],
  ['a player whose bet was refused', 'bet', [bet, () => answer({ code: BET_REFUSED })]],
  ['a player whose bet had an unknown answer', 'bet', [bet, () => answer({ code: '13-00-77' as never })]],
  ['a player who has bet without a line', 'bet', [setFacts({ isOnLine: false }), bet]],
  // The server knows of no bet, so its amount is 0.
  ['a player who comes back, and whose bet has not arrived', 'bet', [bet, () => decisions.rebuild(0)]],
  ['a player who has bet where there are no side bets', 'waiting', [setFacts({ hasSideBets: false }), bet, answer]],
  ['a player who is asked in the last second', 'none', [() => decisions.open(1)]],
  ['a player whose time is up', 'none', [() => vi.advanceTimersByTime(15_000)]],
])('%s sees the box "%s"', (_, box, steps) => {
  for (const step of steps) step();
  // Some steps, such as `sitOut`, change the round without telling `decisions`, so it has to look
  // again before the box is compared.
  decisions.update();
  expect(decisions.box).toBe(box);
});

function sitOut(...seatIds: SeatId[]) {
  round = { ...round, seats: round.seats.map((seat, id) => ({ ...seat, isPlaying: !seatIds.includes(id) })) };
}

test('a rival who leaves is not chosen any more, and when the last one has left, side bets are given up', () => {
  bet(60);
  answer({ amount: 60 });
  // The chips last for one challenge.
  wallet = 10;
  // Seat 3 takes the only challenge that 10 chips pay for. That seat 4 can be chosen afterwards
  // shows that the leaving rival has freed it.
  decisions.choose(3);
  sitOut(3);
  decisions.update();
  decisions.choose(4);
  expect(decisions).toMatchObject({ box: 'sideBets', selectedSideBetList: [4] });
  sitOut(1, 3, 4);
  decisions.update();
  expect([decisions.box, ...sent.slice(1)]).toEqual(['none', ['sideBets', [0, 0, 0, 0, 0]]]);
  // A refusal is not answered with the same again, which would go on for ever.
  decisions.takeSideBetAnswer({ code: '13-01-12', seatId: OWN, sentChallenges: [] });
  // Still the bet and one giving up, so the refusal has sent nothing.
  expect(sent).toHaveLength(2);
});

test('a player who comes back from another app sees the seconds that are really left', () => {
  // Setting the clock runs no timers, as when the app sleeps. The one tick that follows must count
  // from the clock: 15 - 8 - 1 leaves 6 seconds, where counting ticks would give 14.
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
  // Two bets of 40 leave 20 of the 100 chips, too few for a third. Nothing is sent, and both the
  // tick and the remembered amount are dropped.
  expect(sent).toHaveLength(2);
  expect(decisions).toMatchObject({ box: 'bet', autoLastBet: false, lastBetAmount: 0 });
});

test('a refused bet unticks "last bet" for the player who made it, and for nobody else', () => {
  bet(40);
  answer({ amount: 40 });
  decisions.toggleLastBet();
  nextRound();
  // Seat 1 is somebody else, so his refusal must leave the player's own waiting bet and tick
  // alone.
  answer({ code: BET_REFUSED, seatId: 1 });
  expect(decisions).toMatchObject({ box: 'none', autoLastBet: true });
  answer({ code: BET_REFUSED });
  expect(decisions).toMatchObject({ box: 'bet', autoLastBet: false });
});

test('the last bet of a player who has had the bank in the meantime is not made again', () => {
  bet();
  answer();
  decisions.toggleLastBet();
  facts.banker = OWN;
  nextRound();
  facts.banker = 0;
  nextRound();
  expect(sent).toHaveLength(1);
  // The wallet of 70 would have paid for another 30, so it is the turn as banker that ends the
  // tick. The amount stays, and the player can tick it again.
  expect(decisions).toMatchObject({ box: 'bet', autoLastBet: false, lastBetAmount: 30 });
});

test('a player challenges as many as he has chips for; side bets are given up if he ticks it, or has no chips', () => {
  bet(60);
  answer({ amount: 60 });
  wallet = 20;
  decisions.chooseAll();
  // Twenty chips pay for two challenges, which go to the first rivals in seat order; seat 0 is the
  // banker and seat 2 the player.
  expect(decisions.selectedSideBetList).toEqual([1, 3]);
  decisions.choose(4);
  expect(decisions.selectedSideBetList).toEqual([1, 3]);
  // The notice tells how many players he can challenge.
  expect(notice).toHaveBeenLastCalledWith(expect.stringContaining('2'));

  // The tick sends nothing for the round in which it is set. In the next one the bet of 10 leaves
  // 10 chips, enough for a challenge, so it is the tick that gives up the side bets.
  decisions.toggleSideBets();
  nextRound();
  bet(10);
  answer({ amount: 10 });
  decisions.toggleSideBets();
  nextRound();
  // These are his last chips.
  bet(10);
  answer({ amount: 10 });
  const nobody = ['sideBets', [0, 0, 0, 0, 0]];
  expect(sent.slice(1)).toEqual([['bet', 10], nobody, ['bet', 10], nobody]);
});
