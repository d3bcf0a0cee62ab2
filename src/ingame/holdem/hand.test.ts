import { expect, test, vi } from 'vitest';
import { readCards } from '../../../service/tables/room/cards';
import { openTrial } from '../../../service/tables/trial';
import { GameType } from '../../app/GameType';
import { after, bestCards, type Hand, newHand } from './hand';

// To compare a hand at hundreds of its moments takes time on a busy machine.
vi.setConfig({ testTimeout: 30_000 });

type Said = [event: string, args: unknown[]];

/** The hand as it is for somebody who knew `hand` and has heard these events. */
const heard = (hand: Hand, events: Said[]) =>
  events.reduce((now, [event, args]) => {
    const change = (after as Record<string, (hand: Hand, ...args: unknown[]) => Hand>)[event];
    // As on the wire, fields that are undefined don't arrive.
    return change ? change(now, ...JSON.parse(JSON.stringify(args))) : now;
  }, hand);

/** The hand without what may differ between two pages: the seconds that are left, and players without a seat. */
const seen = (hand: Hand) => ({ ...hand, unnamed: [], turn: hand.turn && { ...hand.turn, countDownSeconds: 0 } });

test.each<[who: string, gameId: number, isAoF: 0 | 1, plays: boolean]>([
  ['a hold’em player', GameType.Holdem1, 0, true],
  ['somebody who watches hold’em', GameType.Holdem1, 0, false],
  ['an omaha player', GameType.Holdem3, 0, true],
  ['a 6+ player', GameType.Holdem6, 0, true],
  ['a player at an all-in-or-fold table', GameType.Holdem1, 1, true],
])('%s who comes back at any point of a hand sees what he would have seen', (_, gameId, isAoF, plays) => {
  const { room, enter } = openTrial(
    ({ item }) => item.gameID === gameId && item.isAoF === isAoF && item.maxPersons > 5,
    { bots: true },
  );
  const { person, sit, send } = enter('ann');
  const { uid } = person.account;
  let hand = newHand(room.seats.length, uid);
  const line = {
    send(event: string, args: unknown[]) {
      hand = heard(hand, [[event, args]]);
    },
    close() {},
  };
  person.line = line;
  if (plays) sit(room.seats.findIndex((seat) => !seat));
  room.dealer.greet(person);

  /** The hand as it was a few events ago. */
  let stale = hand;
  let compared = 0;
  room.clock.skip(() => {
    // Between two hands there is nothing to come back to.
    if (hand.state === 'RESET' || hand.state === 'JOIN') return false;
    const events: Said[] = [];
    person.line = { ...line, send: (event, args) => void events.push([event, args]) };
    room.dealer.greet(person);
    person.line = line;
    // The player comes back with a new page, or after a while without a line.
    for (const before of [newHand(room.seats.length, uid), stale]) {
      expect(seen(heard(before, events))).toEqual(seen(hand));
    }
    if (compared % 7 === 0) stale = hand;
    const { seatId, betLimit } = hand.turn ?? {};
    if (betLimit && seatId === person.seat?.seatId) {
      const answer = compared % 4 === 0 ? 'fold' : betLimit.canCall ? 'call' : 'allIn';
      send('gameControl', { command: betLimit.canCheck ? 'check' : answer });
    }
    return ++compared === 200;
  });
  expect(compared).toBe(200);
});

test('between two hands, a fold of the last one is told with the players, and counts no more', () => {
  const previousControl = { state: 'FLOP', seatId: 2, command: 'fold', effectiveCommand: 'fold', currentWallet: 5 };
  const players = [{ uid: 100, seatId: 2, status: 'playing', isFold: 0, wallet: 5, previousControl }];
  const hand = heard(newHand(6, 100), [
    ['gameInfo', [{ roundId: 5002, buttonSeat: 0 }]],
    ['stateChange', [{ newState: 'JOIN' }]],
    ['playerInfo', [players]],
    ['stateChange', [{ newState: 'PRE_FLOP' }]],
  ]);
  expect(hand.seats[2]).toMatchObject({ isPlaying: true, isFold: false, move: undefined });
});

/** On the flop, before the last of three players goes all in; a fourth has folded. */
const flop: Said[] = [
  ['gameInfo', [{ roundId: 5001, buttonSeat: 3 }]],
  ['stateChange', [{ newState: 'FLOP', currentPots: [{ pot: 190, fromSeatId: [0, 1, 2, 3] }], totalPool: 190 }]],
  [
    'playerInfo',
    [
      [
        { uid: 101, seatId: 0, status: 'playing', isFold: 1, amount: 0, wallet: 990 },
        { uid: 102, seatId: 1, status: 'playing', isAllIn: 1, amount: 340, wallet: 0 },
        { uid: 100, seatId: 2, status: 'playing', amount: 100, wallet: 440 },
        { uid: 103, seatId: 3, status: 'playing', isAllIn: 1, amount: 940, wallet: 0 },
      ],
    ],
  ],
  ['deal', [{ seatId: 2, cards: readCards('AS AH') }]],
];
/** The last move on the flop: seat 2 goes all in. */
const allIn = { state: 'FLOP', seatId: 2, command: 'allIn', effectiveCommand: 'allIn', currentWallet: 0 };
/** The hands open: seat 2 is all in against seats 1 and 3, and 400 chips go back to seat 3. */
const reveal: Said = [
  'revealPrivateCards',
  [
    {
      players: [
        { seatId: 0, isFold: 1, privateCards: [] },
        { seatId: 1, isFold: 0, privateCards: readCards('JD JC') },
        { seatId: 2, isFold: 0, privateCards: readCards('AS AH') },
        { seatId: 3, isFold: 0, privateCards: readCards('KH QH') },
      ],
      currentPots: [
        { pot: 1210, fromSeatId: [0, 1, 2, 3] },
        { pot: 400, fromSeatId: [2, 3] },
        { pot: 400, fromSeatId: [3] },
      ],
      previousControl: { ...allIn, amount: 540 },
      refund: { seatId: 3, wallet: 400, stake: 940, refundAmount: 400 },
    },
  ],
];

test('all in against two others: the pots that can be won, and what nobody could call goes back', () => {
  const hand = heard(newHand(6, 100), [
    ...flop,
    reveal,
    // The all-in of seat 3 is told once more, though this player has got chips back since.
    ['stateChange', [{ newState: 'TURN', previousControl: { ...allIn, seatId: 3 } }]],
  ]);
  expect(hand.totalPool).toBe(1610);
  expect(hand.pots.map(({ pot }) => pot)).toEqual([1210, 400]);
  expect(hand.seats.slice(0, 4).map(({ isAllIn }) => isAllIn)).toEqual([false, true, true, false]);
});

test('the winner reads what he got, with what insurance cost him', () => {
  const result = {
    rid: 5001,
    pots: [
      { pot: 1210, fromSeatId: [0, 1, 2, 3], winnerSeatIds: [2] },
      { pot: 400, fromSeatId: [2, 3], winnerSeatIds: [2] },
      { pot: 400, fromSeatId: [3], winnerSeatIds: [3] },
    ],
    players: [
      { uid: 101, seatId: 0, isFold: 1, privateCards: [], cards: [], updatedWallet: 990, winAfterFee: 0 },
      {
        uid: 100,
        seatId: 2,
        isFold: 0,
        privateCards: readCards('AS AH'),
        cards: readCards('AS AH KS 9D 7D'),
        type: 'onePair',
        updatedWallet: 1553,
        winAfterFee: 1600,
      },
    ],
    insurance: {
      turn: [{ potId: 0, targetUid: 100, win: 0, amount: 37 }],
      river: [{ potId: 0, targetUid: '100', win: 0, amount: 0, mandatoryTurnWin: 0, mandatoryTurnAmount: 10 }],
    },
  };
  // With a 0, the result is told for the first time.
  const hand = heard(newHand(6, 100), [...flop, reveal, ['result', [result, 0]]]);
  // 1600 chips, less 37 and 10 for insurance.
  expect(hand.seats[2]).toMatchObject({ win: 1553 });
  expect(hand.payouts.map(({ winnerSeatIds }) => winnerSeatIds)).toEqual([[2], [2]]);
  expect([...(bestCards(hand) ?? [])]).toEqual(readCards('AS AH KS 9D 7D').map(({ alias }) => alias));
});
