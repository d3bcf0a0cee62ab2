import { GameType, MiniGameType, TAMBOLA, TourneyKind } from '../../src/app/GameType';
import type { Amount } from '../../src/wire/basics';
import type { RoundDetail } from '../../src/wire/http/inGame';
import type { Account } from '../model';
import type { BookedTourney, Cause, Place } from './bookings';

/*
 * The mini-games, ludo, video poker, tambola and tournaments that a player with `hasPast` has in his statement from the
 * start.
 */

/** An amount, in dollars unless a currency is given, and why it stands in the player's books. */
export type Happening = [amount: Amount, cause: Cause, currency?: string];

/** What a round's record says of one player. */
type Detail = Partial<RoundDetail>;

/** A round that was played without a card table. The first detail is the player's, unless another one has `isSelf`. */
function round({ uid, name, head }: Account, place: Place, amount: Amount, details: Detail[]): Happening {
  const roundId = 7_000_000 + place.gameId;
  const ownIndex = Math.max(
    0,
    details.findIndex(({ isSelf }) => isSelf),
  );
  const players = details.map((detailOfSeat, seatId) => ({
    ...(seatId === ownIndex ? { name, head } : { name: 'Guest', head: '' }),
    detail: { ...detailOfSeat, seatId, userID: seatId === ownIndex ? uid : seatId, isSelf: seatId === ownIndex },
  }));
  return [amount, { kind: 'round', place, roundId, record: { round: { id: roundId }, players } }];
}

/**
 * Rounds of mini-games: what came out, as numbers of balls, dice or cards, and what the player's bets have
 * brought. A card is its rank, plus 100 for hearts, 200 for clubs and 300 for diamonds; 0 is no card.
 */
const MINI_GAMES: [gameId: number, result: Detail, bets: Record<string, Amount>][] = [
  [MiniGameType.bigSmall, { balls: [5] }, { Big: 4.75 }],
  // The ones among the ball's binary digits are counted: 5 is 101, and so "even".
  [MiniGameType.oddEven, { balls: [5] }, { Odd: -5, Even: 1.9 }],
  // The dice come to 11, which is neither high nor low.
  [MiniGameType.highLow, { balls: [3, 4, 4] }, { Hi: -2, '11': 6 }],
  // Statements don't show how this game came out.
  [MiniGameType.marble, { balls: [2, 1, 3] }, { Winner: -1 }],
  // Both sides are dealt a card in turn, the player first.
  [MiniGameType.baccarat, { balls: [9, 212, 110, 304, 0, 102] }, { Player: 10 }],
  // "Puppy" has the first of the two hands, and hand 1 beats hand 0.
  [MiniGameType.rockPaperScissors, { balls: [0, 1] }, { Puppy: -3 }],
  // The last ball gives the colour: 1 to 7 are red.
  [MiniGameType.luckyBall, { balls: [9, 3], luckyNumber: 3 }, { Red: 8 }],
  // Ball 3 is a goal on the right, and so is the bonus with the number 3.
  [MiniGameType.goal, { balls: [3], bonusType: 3 }, { 'Goal - Right': 12.5 }],
  [MiniGameType.dragonTiger, { balls: [13, 207] }, { Tiger: -5 }],
  [
    // The banker's hand comes first, then the player's two. `bonusType` begins with 0: no jackpot was won.
    MiniGameType.blackjack,
    {
      balls: [
        [9, 110],
        [8, 303, 213],
        [208, 101],
      ],
      bonusType: [0, 0],
    },
    { Hand1: 5, Hand2: 0 },
  ],
];

/** The rounds of the mini-games, each in a list of its own, since they are played on different days. */
export function miniGameRounds(account: Account): Happening[][] {
  return MINI_GAMES.map(([gameId, result, bets]) => {
    const bet = Object.entries(bets).map(([typeName, win]) => ({ typeName, win }));
    const amount = bet.reduce((sum, { win }) => sum + win, 0);
    return [round(account, { gameId, tableId: 7000 + gameId, name: '', stake: '1' }, amount, [{ ...result, bet }])];
  });
}

/** A ludo match of four, in which the player shares the second place. */
export function ludoMatch(account: Account): Happening[] {
  const place = { gameId: GameType.LudoKing, tableId: 7051, name: 'Novice', stake: '40' };
  return [
    round(account, place, 3, [
      { rank: 1, kills: 3, deaths: 1, steps: 228, potWinNet: 18, walletWinNet: 4 },
      { rank: 2, kills: 2, deaths: 1, steps: 171, potWinNet: 1, walletWinNet: 2, isSelf: true },
      { rank: 2, kills: 1, deaths: 2, steps: 171, potWinNet: 1, walletWinNet: -2 },
      { rank: 4, kills: 0, deaths: 2, steps: 40, potWinNet: -20, walletWinNet: -4, isSurrender: 1 },
    ]),
  ];
}

/** Rounds of video poker and tambola, which statements list without showing how they went. */
export const withoutRecord = [GameType.videoPoker, TAMBOLA].map((gameId) =>
  [-1, -1, 5, -2].map((amount, roundId): Happening => {
    const place = { gameId, tableId: 7000 + gameId, name: '', stake: '1' };
    return [amount, { kind: 'round', place, roundId: 7_100_000 + 10 * gameId + roundId }];
  }),
);

/**
 * Three tournaments: a seat is won in a satellite, with a second entry, and played in its target; another one is left
 * before it begins.
 */
export function tournamentEvening(): Happening[] {
  // The blinds rise at a `speed` of 1, regular, or 2, turbo. The start is set when the tournament is first booked.
  const tourney = (tyid: number, En: string, Zh: string, more: Partial<BookedTourney>): BookedTourney => ({
    ...{ tyid, name: { En, Zh }, type: TourneyKind.mtt, gameId: GameType.Holdem1, startsAt: 0, speed: 2, entries: 48 },
    ...more,
  });
  const satellite = tourney(7101, 'Road to the Autumn Cup', '秋季杯卫星赛', { buyIn: 5, ticketWorth: 50, pool: 240 });
  const cup = tourney(7102, 'Autumn Cup', '秋季杯', { buyIn: 50, guaranteed: 2000, pool: 2400, speed: 1 });
  const quick = tourney(7103, 'Quick Six', '六人快速赛', { type: TourneyKind.sng, buyIn: 10, entries: 6, pool: 60 });
  const kind = 'tourney';
  return [
    [-5, { kind, move: 'registration', tourney: satellite }],
    [-5, { kind, move: 'registration', tourney: satellite }],
    [0, { kind, move: 'result', tourney: satellite, rank: 3, tickets: 1, other: cup }],
    [0, { kind, move: 'registration', tourney: cup, tickets: -1, other: satellite }],
    [480, { kind, move: 'result', tourney: cup, rank: 2 }],
    [-10, { kind, move: 'registration', tourney: quick }],
    [10, { kind, move: 'unregistration', tourney: quick }],
  ];
}
