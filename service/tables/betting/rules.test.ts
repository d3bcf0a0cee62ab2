/*
 * Plays short betting scripts against the rules and compares pots, permitted moves, turn order and
 * payouts with amounts worked out by hand. `deal` starts a hand and `play` feeds it moves one by
 * one, passing each resulting hand on to the next step. No cards occur: where a pot needs winners,
 * the test names them itself through a callback.
 */
import { expect, test } from 'vitest';
import type { Move } from '../../../src/wire/betting';
import {
  act,
  choices,
  type ForcedBets,
  type Hand,
  isAllIn,
  nextRound,
  payOut,
  pool,
  pots,
  refund,
  startHand,
} from './rules';

/**
 * With three or more seats and the default button, seat 0 pays the 10 and seat 1 the 20, so seat 2
 * opens the betting.
 */
const blinds: ForcedBets = { ante: 0, small: 10, big: 20, buttonBlind: 0, bigBlindAnte: 0 };

/** Starts a hand of players with these chips, from seat 0 on. Unless `special` names a button, it is the last seat. */
function deal(wallets: number[], bets: Partial<ForcedBets> = {}, special: Partial<Hand> = {}): Hand {
  // Only `limit` and `buttonSeat` are taken from `special`; other fields of a `Hand` given there
  // have no effect.
  return startHand({
    limit: special.limit ?? 'no limit',
    bets: { ...blinds, ...bets },
    buttonSeat: special.buttonSeat ?? wallets.length - 1,
    players: wallets.map((wallet, seatId) => ({ seatId, wallet })),
  });
}

/** Plays moves such as "0 call, 1 raise 60": the seat must be the one to act, and "|" begins the next round. */
function play(hand: Hand, script: string): Hand {
  for (const step of script.split(/,\s*/)) {
    if (step === '|') {
      // A script may go on to the next round only when nobody is left to act.
      expect(hand.toAct).toBeUndefined();
      hand = nextRound(hand);
      continue;
    }
    const [seatId, command, total] = step.split(' ');
    // Checking the seat before the move makes a wrong turn order fail here, at the step that shows
    // it.
    expect(`${hand.toAct} to act`).toBe(`${seatId} to act`);
    // The number is the whole bet of the round, not what is added to it. Moves without one pass
    // NaN.
    const next = act(hand, command as Move, Number(total));
    if (!next) throw new Error(`refused: ${step}`);
    hand = next.hand;
  }
  return hand;
}

const briefPots = (hand: Hand) => pots(hand).map(({ pot, fromSeatId, contenders }) => [pot, fromSeatId, contenders]);

test("the pots hold what was paid, layer by layer, and the excess is its payer's alone", () => {
  // Four players; the first folds its blind, three are all in on the flop, and have paid 400, 600 and 1000.
  const hand = play(
    deal([1000, 400, 600, 1000]),
    '2 call, 3 raise 60, 0 fold, 1 call, 2 call, |, 1 check, 2 raise 100, 3 allIn, 1 allIn, 2 allIn',
  );
  expect(isAllIn(hand)).toBe(true);
  // Seat 0 folded its blind of 10, so it has paid into the first pot without contending: 10 + 3 ×
  // 400 = 1210. The next layer is 2 × 200 from seats 2 and 3, and the last 400 is seat 3's alone.
  expect(briefPots(hand)).toEqual([
    [1210, [0, 1, 2, 3], [1, 2, 3]],
    [400, [2, 3], [2, 3]],
    [400, [3], [3]],
  ]);
  // Seat 3 has bet 940 on the flop, after 60 before it.
  const returned = refund(hand);
  expect(returned).toMatchObject({ seatId: 3, amount: 400, stake: 940 });
  expect(briefPots(returned?.hand as Hand)).toEqual(briefPots(hand).slice(0, 2));
});

// `call` is what a call adds to the bet; `minRaise` and `max` are whole bets.
test.each<[situation: string, hand: Hand, choices: object]>([
  ['facing a bet', deal([600, 600, 600]), { canCall: true, canRaise: true, call: 20, minRaise: 40, max: 600 }],
  [
    'nobody has bet',
    play(deal([600, 600, 600]), '2 call, 0 call, 1 check, |'),
    { canCheck: true, canBet: true, canRaise: true, minRaise: 20 },
  ],
  [
    'big blind, everybody called',
    play(deal([600, 600, 600]), '2 call, 0 call'),
    { canCheck: true, canBet: false, canRaise: true, minRaise: 40 },
  ],
  [
    'too short to call',
    play(deal([600, 600, 90]), '2 call, 0 raise 200, 1 call'),
    { canCall: false, canRaise: false, canAllIn: true, mustAllIn: true, call: 70, minRaise: 90, max: 90 },
  ],
  [
    'enough to call, but not for a full raise',
    deal([600, 600, 35]),
    { canCall: true, canRaise: true, canAllIn: true, mustAllIn: false, minRaise: 35, max: 35 },
  ],
  [
    'facing an all-in',
    play(deal([600, 100, 200]), '2 allIn'),
    { canCall: true, canRaise: true, call: 190, minRaise: 380 },
  ],
  [
    'covers the last rival',
    play(deal([600, 200]), '1 allIn'),
    { canCall: true, canRaise: false, canAllIn: false, call: 180 },
  ],
  [
    'all in or fold',
    deal([600, 600, 600], {}, { limit: 'all in or fold' }),
    { canCall: false, canRaise: false, canAllIn: true, mustAllIn: true },
  ],
  ['pot limit', deal([600, 600, 600], {}, { limit: 'pot limit' }), { canRaise: true, canAllIn: false, max: 70 }],
])('what the seat to act may do: %s', (_, hand, expected) => {
  // Only the fields named in a row are compared. At pot limit, the pot of 30 plus the call of 20
  // makes 50, which on top of the bet of 20 allows 70. Facing the all-in of 200, a raise of 180
  // over the blind makes the next one at least 380.
  expect(choices(hand) ?? {}).toMatchObject(expected);
});

test('an all-in below a full raise gives nobody who has acted a new raise, two together do', () => {
  const flop = play(deal([1000, 1000, 150, 210]), '2 call, 3 call, 0 call, 1 check, |, 0 raise 100, 1 call, 2 allIn');
  const afterOneShortRaise = play(flop, '3 fold');
  // Seat 2 went all in for 130, only 30 above the bet of 100. Seat 0 has acted already, so it may
  // just call those 30 or fold.
  expect(choices(afterOneShortRaise)).toMatchObject({ canCall: true, canRaise: false, canAllIn: false, call: 30 });
  const afterTwoShortRaises = play(
    play(deal([1000, 1000, 170, 230]), '2 call, 3 call, 0 call, 1 check, |, 0 raise 100, 1 call, 2 allIn'),
    '3 allIn',
  );
  // The all-ins to 150 and 210 add 110 together, more than the full raise of 100. That reopens the
  // betting for seat 0, whose least raise is 210 + 100.
  expect(choices(afterTwoShortRaises)).toMatchObject({ canCall: true, canRaise: true, call: 110, minRaise: 310 });
});

test('with two players the button acts first before the flop and last after it; a blind of the button acts last', () => {
  expect(deal([500, 500], {}, { buttonSeat: 0 })).toMatchObject({ toAct: 0, players: [{ bet: 10 }, { bet: 20 }] });
  expect(play(deal([500, 500], {}, { buttonSeat: 0 }), '0 call, 1 check, |').toAct).toBe(1);
  // Everybody pays an ante, and the button a blind besides.
  const shortDeck = deal([500, 500, 500], { ante: 10, small: 0, big: 0, buttonBlind: 10 });
  // Antes go to the pool but not into `highest`: three antes and the button's blind make 40, while
  // the bet to match is 10.
  expect(shortDeck).toMatchObject({ toAct: 0, highest: 10 });
  expect(pool(shortDeck)).toBe(40);
  // The button's blind already equals the highest bet, yet the round ends only after it has had
  // its turn.
  expect(play(shortDeck, '0 call, 1 call, 2 check').toAct).toBeUndefined();
});

test.each<[situation: string, hand: Hand, highestBet: number]>([
  // Heads up against a big blind with 5 chips, the button's small blind is enough.
  ['short big blind, heads up', deal([1000, 5], {}, { buttonSeat: 0 }), 10],
  ['short big blind, one caller', play(deal([1000, 5, 1000]), '2 call, 0 fold'), 20],
  ['everybody folds to the button', play(deal([1000, 1000, 1000]), '2 call, 0 fold, 1 fold'), 20],
  ['everybody folds to the big blind', play(deal([1000, 1000, 1000], { bigBlindAnte: 20 }), '2 fold, 0 fold'), 20],
])('a hand without a choice left is over: %s', (_, hand, highestBet) => {
  expect(hand.toAct).toBeUndefined();
  expect(Math.max(...hand.players.map(({ bet }) => bet))).toBe(highestBet);
  // Declaring each contender a winner keeps cards out of it, and without a fee the whole pool must
  // be paid out, also where bets are uneven.
  const paid = payOut(hand, (seats) => seats);
  const wins = paid.flatMap(({ wins }) => wins).reduce((sum, win) => sum + win, 0);
  expect(wins).toBe(pool(hand));
});

test('a split pot gives the odd chips to the first winners behind the button, after the fee', () => {
  const hand = play(deal([100, 100, 100, 100], { ante: 1 }), '2 call, 3 call, 0 call, 1 check');
  const [main] = payOut(
    hand,
    () => [0, 2, 3],
    (pot) => Math.floor(pot * 0.05),
  );
  // Four players paid 21 each, 84 in all. The fee of 4 leaves 80, which is 26 for each winner and
  // 2 odd chips; the button is seat 3, so these go to seats 0 and 2.
  expect(main).toMatchObject({ fee: 4, winnerSeatIds: [0, 2, 3], wins: [27, 27, 26] });
});
