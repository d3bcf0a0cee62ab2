import { canMove, HOME, isSafe, ownerOf, positionAfter } from '../../src/Class/ludo/board';
import type { Amount } from '../../src/wire/basics';
import type { LudoSeat, LudoToken } from '../../src/wire/ludo';

/** The number of steps that each token has made; 0 while it stands in its base. */
export type Board = Map<LudoToken, number>;

export interface Move {
  token: LudoToken;
  /** The steps that the token has made before the move. */
  from: number;
  /** The steps that the token has made after the move. */
  to: number;
  /** The tokens of others that the move sends back to their bases. */
  captured: LudoToken[];
}

/** The codes with which clients know the refusals of ludo, by the request that was refused. */
export const REFUSALS = {
  join: { isTooPoor: '00-04', hasNoArena: '00-10' },
  roll: { isOthersTurn: '01-01', hasNoMatch: '01-02', hasThrown: '01-04', isOnAutoPlay: '01-05' },
  /**
   * With "select" a player moves a token, passes, or buys another throw, which `isRerolled` and `hasNoGems` refuse.
   * `needsOwnToken` also refuses to let him pass while one of his tokens can move.
   */
  select: {
    isOthersTurn: '02-01',
    hasNoMatch: '02-02',
    hasNotThrown: '02-03',
    needsOwnToken: '02-04',
    needsSix: '02-05',
    isTokenStuck: '02-06',
    isOnAutoPlay: '02-07',
    isRerolled: '02-08',
    hasNoGems: '02-10',
  },
  surrender: { hasNoMatch: '03-01', hasNotBegun: '03-03' },
  throwEmoji: { hasNoMatch: '05-01', hasNoEmoji: '05-02', hasNoAim: '05-03', hasNoGems: '05-04' },
} as const;

/**
 * The number of cells that a token on the board goes farther with each throw in the death match, the last minutes of a
 * match. It goes no farther than home.
 */
export const DEATHMATCH_BONUS = 3;

/** The tokens of one player, with their steps. */
const tokensOn = (board: Board, seat: LudoSeat) => [...board].filter(([token]) => ownerOf(token) === seat);

/**
 * All moves that a player has with the value that he has thrown; `bonus` is the number of cells that tokens go farther.
 */
export function movesOf(board: Board, seat: LudoSeat, dice: number, bonus = 0): Move[] {
  return tokensOn(board, seat).flatMap(([token, from]) => {
    if (!canMove(from, dice)) return [];
    const to = from === 0 ? 1 : Math.min(from + dice + bonus, HOME);
    const cell = positionAfter(seat, to);
    const canCapture = typeof cell === 'number' && !isSafe(cell);
    const isHit = ([other, steps]: [LudoToken, number]) =>
      canCapture && ownerOf(other) !== seat && positionAfter(ownerOf(other), steps) === cell;
    return [{ token, from, to, captured: [...board].filter(isHit).map(([other]) => other) }];
  });
}

/** Whether a move earns another throw: a six, a capture and a token brought home do. */
export const throwsAgain = (dice: number, { captured, to }: Move) => dice === 6 || captured.length > 0 || to === HOME;

/** The steps that all tokens of a player have made. */
export const stepsOf = (board: Board, seat: LudoSeat) =>
  tokensOn(board, seat).reduce((sum, [, steps]) => sum + steps, 0);

/**
 * The move that the service makes for a bot, or for a player on auto play. To capture a token or to come home counts
 * most, then to leave the base, then to be safe.
 */
export function bestMove(moves: Move[], seat: LudoSeat): Move | undefined {
  const worth = ({ from, to, captured }: Move) => {
    const cell = positionAfter(seat, to);
    const isSheltered = typeof cell !== 'number' || isSafe(cell);
    return 400 * captured.length + (to === HOME ? 300 : 0) + (from === 0 ? 200 : 0) + (isSheltered ? 60 : 0) + to;
  };
  return moves.toSorted((a, b) => worth(b) - worth(a))[0];
}

/**
 * The rank and the prize of each player, by the steps that his tokens have made. Players with the same steps share
 * their rank and its prizes. A player who has given up has no steps and wins nothing. A prize that nobody is left to
 * win goes to the first.
 */
export function standings(
  stepsOfPlayers: (number | undefined)[],
  prizes: readonly Amount[],
): { rank: number; prize: Amount }[] {
  const stayed = stepsOfPlayers.filter((steps) => steps !== undefined);
  const total = (from: number, to?: number) => prizes.slice(from, to).reduce((sum, prize) => sum + prize, 0);
  return stepsOfPlayers.map((steps) => {
    if (steps === undefined) return { rank: stepsOfPlayers.length, prize: 0 };
    const better = stayed.filter((other) => other > steps).length;
    const equal = stayed.filter((other) => other === steps).length;
    const shared = total(better, better + equal) + (better === 0 ? total(stayed.length) : 0);
    // The tiny amount keeps a sum just below a whole cent from losing it.
    return { rank: better + 1, prize: Math.floor((shared * 100) / equal + 1e-6) / 100 };
  });
}
