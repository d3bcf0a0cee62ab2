import { sameId } from '../../app/ids';
import type { Id, Player } from '../../wire/basics';
import type { TambolaBall, TambolaPattern, TambolaTicket } from '../../wire/http/tambola';
import type { Lottery } from './stage';

/** A prize that a ball has won, with its winners. */
export type PrizeWin = TambolaBall['prizes'][number];

/** A round as it stands with one of its balls. */
export interface Draw {
  /** The numbers that are out, the latest first. */
  out: number[];
  won: Map<TambolaPattern, PrizeWin>;
  /** The players with the number of balls that they still need (`balanceBall`), the one nearest to a prize first. */
  ranks: TambolaBall['ranks'];
  /** The player's own tickets, the most promising first, with the balls that they need for a prize. */
  tickets: (TambolaTicket & { leftBall: number })[];
}

/** The number of missing balls from which on no prize is near. */
export const FAR = 4;

export const isFullHouse = (ball: TambolaBall | undefined) =>
  Boolean(ball?.prizes?.some(({ pattern }) => pattern === 'FullHouse'));

/** The place of the last ball that counts: the round ends with the full house. */
export function lastBallIdx(balls: TambolaBall[]): number {
  const fullHouse = balls.findIndex(isFullHouse);
  return fullHouse < 0 ? balls.length - 1 : fullHouse;
}

/**
 * The place of the ball that shows when the player enters the room, or the server answers, at `now` (seconds): the
 * first whose time hasn't passed. Between two balls that is the coming one, which he sees early. It is -1 when none has
 * fallen, and never a ball after the last one that counts.
 */
export function ballIdxAt(balls: TambolaBall[], now: number): number {
  if (!balls[0] || now < balls[0].time) return -1;
  const next = balls.findIndex(({ time }) => time >= now);
  return Math.min(next < 0 ? balls.length : next, lastBallIdx(balls));
}

/** The round with the ball at `idx` showing; -1 is before the first. */
export function drawAt(lottery: Lottery | undefined, idx: number): Draw {
  const fallen = lottery?.balls?.slice(0, idx + 1) ?? [];
  const won = new Map<TambolaPattern, PrizeWin>();
  let tickets = (lottery?.tickets?.tickets ?? []).map((ticket) => ({ ...ticket, leftBall: FAR }));
  for (const ball of fallen) {
    for (const prize of ball.prizes ?? []) if (!won.has(prize.pattern)) won.set(prize.pattern, prize);
    // The tickets are sorted ball by ball, so that one keeps its place until another overtakes it.
    tickets = tickets
      .map((ticket) => ({ ...ticket, leftBall: leftBallOf(ticket.ticketID, ball, won) ?? ticket.leftBall }))
      .sort((a, b) => a.leftBall - b.leftBall);
  }
  const latest = fallen.at(-1);
  const ranks = latest ? latest.ranks : lottery?.joinUsers?.map(({ uid }) => ({ uid, balanceBall: FAR }));
  return {
    out: fallen.map(({ num }) => Number(num)).reverse(),
    won,
    ranks: [...(ranks ?? [])].sort((a, b) => a.balanceBall - b.balanceBall),
    tickets,
  };
}

/**
 * The number of balls that a ticket still needs for the nearest open prize, at most `FAR`; undefined when the ball says
 * nothing of the ticket.
 */
function leftBallOf(ticketID: Id, ball: TambolaBall, won: Draw['won']): number | undefined {
  const needs = ball.tickets?.find((ticket) => sameId(ticket.ticketID, ticketID))?.pattern;
  if (!needs) return undefined;
  const open = Object.entries(needs).filter(([pattern, need]) => need > 0 && !won.has(pattern as TambolaPattern));
  return Math.min(FAR, ...open.map(([, need]) => need));
}

/** The prizes of a ball as they are celebrated: the full house last. */
export function prizesInOrder({ prizes }: TambolaBall): PrizeWin[] {
  return [...(prizes ?? [])].sort((a, b) => Number(a.pattern === 'FullHouse') - Number(b.pattern === 'FullHouse'));
}

export const getPlayerByUid = (lottery: Lottery | undefined, uid: Id): Partial<Player> =>
  lottery?.joinUsers?.find((player) => sameId(player.uid, uid)) ?? {};
