import { canMove, HOME, isSafe, ownerOf, positionAfter, tokensOf } from '../../src/Class/ludo/board';
import type { Amount } from '../../src/wire/basics';
import type { LudoSeat, LudoToken } from '../../src/wire/ludo';

/** The number of steps that each token in play has made from its base. */
export type Board = Map<LudoToken, number>;

export interface Move {
  token: LudoToken;
  from: number;
  to: number;
  captured: LudoToken[];
}

/** The cells that a token on the board goes farther in the death match, but no farther than home. */
export const DEATHMATCH_BONUS = 3;

/** All that a player may do with his die. */
export function movesOf(board: Board, seat: LudoSeat, dice: number, bonus = 0): Move[] {
  return tokensOf(seat).flatMap((token) => {
    const from = board.get(token) ?? HOME;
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
  tokensOf(seat).reduce((sum, token) => sum + (board.get(token) ?? 0), 0);

/** The move of a bot, or of the service for a player who is away: capture, get home, get out, get safe, get on. */
export function bestMove(moves: Move[], seat: LudoSeat): Move | undefined {
  const worth = ({ from, to, captured }: Move) => {
    const cell = positionAfter(seat, to);
    const isSheltered = typeof cell !== 'number' || isSafe(cell);
    return 400 * captured.length + (to === HOME ? 300 : 0) + (from === 0 ? 200 : 0) + (isSheltered ? 60 : 0) + to;
  };
  return moves.toSorted((a, b) => worth(b) - worth(a))[0];
}

/**
 * Places and prizes by merit. Equals share their place and the prizes of the places that they fill; who has given up
 * has no merit and wins nothing, and what he would have won goes to the first.
 */
export function standings(
  merits: (number | undefined)[],
  prizes: readonly Amount[],
): { rank: number; prize: Amount }[] {
  const stayed = merits.filter((merit) => merit !== undefined);
  const total = (from: number, to?: number) => prizes.slice(from, to).reduce((sum, prize) => sum + prize, 0);
  return merits.map((merit) => {
    if (merit === undefined) return { rank: merits.length, prize: 0 };
    const better = stayed.filter((other) => other > merit).length;
    const equal = stayed.filter((other) => other === merit).length;
    const shared = total(better, better + equal) + (better === 0 ? total(stayed.length) : 0);
    return { rank: better + 1, prize: Math.floor((shared * 100) / equal + 1e-6) / 100 };
  });
}
