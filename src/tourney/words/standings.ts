import { sameId } from '../../app/ids';
import type { Id } from '../../wire/basics';
import type { EventDetail, RankedPlayer, Tourney } from '../../wire/tourney';
import { isStage } from './stages';

export interface Standing {
  player: RankedPlayer;
  /** The player's place, from 1. */
  place: number;
  /** How many players share this place. */
  sharedBy: number;
  /** True for the first in the list of those who share a place. */
  isFirst: boolean;
}

/** All players with their places, best first. */
export function playersOf(rank: EventDetail['rank'] | undefined): Standing[] {
  return Object.entries(rank ?? {}).flatMap(([place, players]) =>
    players.map((player, n) => ({ player, place: Number(place), sharedBy: players.length, isFirst: n === 0 })),
  );
}

/** The place of one player; the last one, should a server list him more than once. */
export const standingOf = (rank: EventDetail['rank'] | undefined, uid: Id | undefined) =>
  playersOf(rank).findLast(({ player }) => sameId(player.uid, uid));

/** Whether a player is still in the tournament: with chips, or with bullets that he can turn into some. */
export const isPlaying = ({ balanceChips, balanceBullets }: RankedPlayer) => balanceChips > 0 || balanceBullets > 0;

export const isOver = ({ stage }: Pick<Tourney, 'stage'>) => isStage(stage, 'Over');

/** Whether the tournament has begun, and has not ended. `leftTime` has the seconds until the start. */
export const isRunning = (tourney: Pick<Tourney, 'leftTime' | 'stage'>) => tourney.leftTime < 0 && !isOver(tourney);

/**
 * The smallest, the largest and the average stack of those who play, or undefined when nobody does. A player who has
 * only bullets counts with the chips of one.
 */
export function stacksOf({ tourney, rank }: Pick<EventDetail, 'tourney' | 'rank'>) {
  const playing = isRunning(tourney) ? playersOf(rank).filter(({ player }) => isPlaying(player)) : [];
  const stacks = playing.map(({ player }) => Number(player.balanceChips > 0 ? player.balanceChips : tourney.chips));
  if (!stacks.length) return undefined;
  const average = stacks.reduce((sum, stack) => sum + stack, 0) / stacks.length;
  return { smallest: Math.min(...stacks), largest: Math.max(...stacks), average };
}
