import { readCards } from '../../service/tables/room/cards';
import { StakesMode } from '../app/StakesMode';
import type { Card } from '../wire/basics';
import type { BettingRound, PollPlayer, Pot, PreviousControl } from '../wire/betting';
import type { HoldemResult, HoldemStateChange, Refund } from '../wire/holdem';
import { facingBet } from './facingBet';
import { lastSaid, type Said } from './harness';

/*
 * For tests: one round of hold'em, event by event. The player, on seat 2, wins an all-in of three with aces; what
 * nobody could call goes back to seat 3.
 */

const PLAYERS = [
  { seatId: 0, uid: 101, name: 'Ana', wallet: 1000 },
  { seatId: 1, uid: 102, name: 'Ben', wallet: 400 },
  { seatId: 2, uid: 100, name: 'Me', wallet: 600 },
  { seatId: 3, uid: 103, name: 'Cy', wallet: 1000 },
];
/** The players' cards, by seat. */
const CARDS = ['9C 3H', 'JD JC', 'AS AH', 'KH QH'].map(readCards);
/** The players as the server lists them before the blinds are paid, all with this status. */
const seatInfo = (status: string) => PLAYERS.map((player) => ({ ...player, status }));
/** The players once the blinds are paid. */
const afterBlinds = seatInfo('playing').map((player) => {
  const amount = [10, 20][player.seatId] ?? 0;
  return { ...player, seated: 1, wallet: player.wallet - amount, ...(amount && { amount }) };
});
/** The description of the round that the server sends with its start, and to each player who comes back. */
const gameInfo: Said = [
  'gameInfo',
  { roundId: 5001, mode: StakesMode.blinds, forcedBet: { smallAmount: 10, bigAmount: 20 }, buttonSeat: 3 },
];

/** What a move was in effect: one with all chips is "allIn", also when it only calls. */
type Effect = PreviousControl['effectiveCommand'];
/**
 * The move of a player, as the server tells it with the next event. `amount` is all that he has bet in this betting
 * round. The client sends a first bet as a "raise", too.
 */
function move(state: BettingRound, seatId: number, effectiveCommand: Effect, amount: number, currentWallet: number) {
  const command = effectiveCommand === 'bet' ? 'raise' : effectiveCommand;
  return { state, seatId, command, effectiveCommand, amount, currentWallet } as PreviousControl;
}

/** The event that gives a player the turn, after the move of another. */
function poll(
  seatId: number,
  currentWallet: number,
  totalPool: number,
  lastBet: number,
  previousControl: object,
): Said {
  // Limits that are not named here are those of `facingBet`, whatever chips the player has and whatever was bet.
  const betLimit = { ...facingBet, lastBet, ...(!lastBet && { canCheck: 1, canCall: 0, lastBet: undefined }) };
  // The pots have the bets in front of the seats as well, as some servers count them.
  const currentPots = [{ pot: totalPool, fromSeatId: [0, 1, 2, 3] }];
  return [
    'pollPlayer',
    { seatId, countDownSeconds: 15, currentWallet, totalPool, currentPots, betLimit, previousControl },
  ];
}

/** The event that begins another street or stage of the hand. */
function change(newState: string, previousControl?: object, currentPots: Pot[] = []): Said {
  const totalPool = currentPots.reduce((sum, { pot }) => sum + pot, 0);
  return ['stateChange', { newState, previousControl, currentPots, totalPool }];
}

/** The pot that the flop begins with. */
const flopPots = [{ pot: 190, fromSeatId: [0, 1, 2, 3] }];
/** The pots that can be won once three players are all in. */
export const finalPots = [
  { pot: 1210, fromSeatId: [0, 1, 2, 3] },
  { pot: 400, fromSeatId: [2, 3] },
];
/** The last move before the flop, which the player makes. */
const call = move('PRE_FLOP', 2, 'call', 60, 540);
/** The last move of the hand, which the player makes. */
const allIn = move('FLOP', 2, 'allIn', 540, 0);

/** The events before the first turn: the player takes his seat, and is dealt his cards. */
export const seating: Said[] = [
  // The player has joined the table.
  ['joinResult', { code: '00-04-000' }],
  ['seatAssigned', { assignedSeatId: 2, seatId: 2, currentWallet: 600, seatInfo: seatInfo('occupied') }],
  gameInfo,
  change('JOIN'),
  // The player, who has been a stander since he sat down, is in the game now.
  ['upgradeToPlayer', { upgradedSeatId: 2, seatInfo: seatInfo('playing') }],
  change('PRE_FLOP'),
  ['playerInfo', afterBlinds],
  ['deal', { seatId: 2, cards: CARDS[2] }],
  ['currentPokerRank', [{ seatId: 2, cardType: 'onePair' }]],
];

/** The events of the hand, from the first turn to its end. */
export const hand: Said[] = [
  poll(2, 600, 30, 20, { ...move('PRE_FLOP', 1, 'bet', 20, 380), bigBlind: 1 }),
  poll(3, 1000, 50, 20, move('PRE_FLOP', 2, 'call', 20, 580)),
  poll(0, 990, 110, 60, move('PRE_FLOP', 3, 'raise', 60, 940)),
  poll(1, 380, 110, 60, move('PRE_FLOP', 0, 'fold', 10, 990)),
  poll(2, 580, 150, 60, move('PRE_FLOP', 1, 'call', 60, 340)),
  change('FLOP', call, flopPots),
  ['commonDeal', { cards: readCards('KS 7D 2C') }],
  poll(1, 340, 190, 0, call),
  poll(2, 540, 190, 0, move('FLOP', 1, 'check', 0, 340)),
  poll(3, 940, 290, 100, move('FLOP', 2, 'bet', 100, 440)),
  poll(1, 340, 1230, 940, move('FLOP', 3, 'allIn', 940, 0)),
  poll(2, 440, 1570, 940, move('FLOP', 1, 'allIn', 340, 0)),
  [
    'revealPrivateCards',
    {
      players: PLAYERS.map(({ seatId, uid }) => ({ seatId, uid, isFold: seatId ? 0 : 1, privateCards: CARDS[seatId] })),
      currentPots: [...finalPots, { pot: 400, fromSeatId: [3] }],
      previousControl: allIn,
      // `show` asks the client to show what stays of the bet at the seat.
      refund: { rid: 5001, seatId: 3, wallet: 400, stake: 940, refundAmount: 400, show: 1 },
    },
  ],
  change('TURN', allIn, finalPots),
  ['commonDeal', { cards: readCards('4S') }],
  change('RIVER', allIn, finalPots),
  ['commonDeal', { cards: readCards('9D') }],
  change('SHOWDOWN', allIn, finalPots),
  [
    'result',
    {
      rid: 5001,
      pots: finalPots.map((pot) => ({ ...pot, winnerSeatIds: [2] })),
      players: PLAYERS.map(({ seatId, uid }) => ({
        seatId,
        uid,
        updatedWallet: [990, 0, 1600, 400][seatId],
        ...(seatId ? { privateCards: CARDS[seatId], type: 'onePair' } : { isFold: 1 }),
        // The pots have 1610, of which 10 are the fee.
        ...(seatId === 2 && { winAfterFee: 1600, cards: readCards('AS AH KS 9D 7D') }),
      })),
    },
    // No repetition: `rejoin` sends a 1 here.
    0,
  ],
  change('RESET', allIn),
];

/**
 * What the server tells a player who comes back after these events of the hand. The players come before the cards, and
 * the street after both, as it was told when it began.
 */
export function rejoin(happened: Said[]): Said[] {
  const players = afterBlinds.map((player): Record<string, unknown> => ({ ...player }));
  const update = (seatId: number, fields: object) => Object.assign(players[seatId] ?? {}, fields);
  const common: Card[] = [];
  // The moves that `players` already tell of: the last one of a street is told with several events.
  const moves = new Set<PreviousControl>();
  for (const [event, said] of happened) {
    type Told = Partial<PollPlayer & HoldemStateChange & HoldemResult & { refund: Refund; cards: Card[] }>;
    const { previousControl: move, refund, cards = [], players: results = [] } = said as Told;
    if (move && !moves.has(move)) {
      moves.add(move);
      const { seatId, currentWallet: wallet, amount, effectiveCommand: effect } = move;
      update(seatId, { wallet, amount, previousControl: move, isFold: effect === 'fold', isAllIn: effect === 'allIn' });
    }
    if (event === 'stateChange' || refund) for (const player of players) player.amount = undefined;
    if (refund) update(refund.seatId, { wallet: refund.wallet, isAllIn: false });
    if (event === 'result') for (const { seatId, updatedWallet } of results) update(seatId, { wallet: updatedWallet });
    common.push(...cards);
  }
  /** The last event of this name as it is told again: with more fields, and a 1 that marks it as a repetition. */
  const toldAgain = (name: string, more: (said: { refund?: object }) => object): Said[] =>
    lastSaid([...seating, ...happened], name).map(([, said]) => [
      name,
      { ...(said as object), ...more(said as object) },
      1,
    ]);
  return [
    // The player has joined the table again.
    ['joinResult', { code: '00-04-001' }],
    gameInfo,
    ['playerInfo', players],
    // `hits`: neither the turn nor the river card has made an insurance pay.
    ['cardInfo', { common, hits: [0, 0], private: CARDS[2] }],
    ...lastSaid(seating, 'currentPokerRank'),
    ...toldAgain('stateChange', () => ({ rejoin: 1 })),
    ...toldAgain('revealPrivateCards', ({ refund }) => ({ refund: { ...refund, isRebuild: 1 } })),
    ...lastSaid(happened.slice(-1), 'pollPlayer'),
    ...toldAgain('result', () => ({ isRebuild: 1 })),
  ];
}
