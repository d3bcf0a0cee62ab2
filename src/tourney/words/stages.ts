import type { Numeric } from '../../wire/basics';
import type { BreakMode, Tourney, TourneyStage } from '../../wire/tourney';

export const Stage = {
  /** The tournament has not begun, and takes players. */
  Open: 1,
  /** The tournament runs, and late registration is open. */
  LateEntry: 2,
  /** The tournament runs, and nobody can enter any more: late registration has ended, or there was none. */
  Running: 3,
  /** The tournament has not begun, and is full. */
  FullBeforeStart: 4,
  /** The tournament runs, and is full before late registration has ended. */
  FullRunning: 5,
  Over: 6,
} as const satisfies Record<string, TourneyStage>;

export const isStage = (stage: Numeric, ...stages: (keyof typeof Stage)[]) =>
  stages.some((name) => Stage[name] === Number(stage));

/** How a player stands to a tournament, by the number in its `joinStatus`. */
export const JoinStatus = {
  NotEntered: 0,
  /** The player is registered for the tournament, or plays in it. */
  Entered: 1,
  /** The player is out of the tournament, in which he has played. */
  Eliminated: 2,
} as const satisfies Record<string, Tourney['joinStatus']>;

/** Whether the player is registered for a tournament or plays in it. */
export const isEntered = ({ joinStatus }: Pick<Tourney, 'joinStatus'>) => Number(joinStatus) === JoinStatus.Entered;

export const isEliminated = ({ joinStatus }: Pick<Tourney, 'joinStatus'>) =>
  Number(joinStatus) === JoinStatus.Eliminated;

/** When a tournament has its breaks, by the number in its `breakMode`. */
export const Breaks = {
  /** A break comes every so many minutes after the start. */
  AfterStart: 0,
  /** A break comes so many minutes past each hour. */
  PastHour: 1,
  Never: 2,
} as const satisfies Record<string, BreakMode>;
