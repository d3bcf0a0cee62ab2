import type { Numeric } from '../../wire/basics';
import type { Tourney, TourneyStage } from '../../wire/tourney';

/** The stages of a tournament by name. */
export const Stage = {
  /** The tournament has not begun, and takes players. */
  Open: 1,
  /** The tournament runs, and players can still enter. */
  LateEntry: 2,
  /** The tournament runs, and nobody can enter any more. */
  Running: 3,
  /** The tournament has not begun, and is full. */
  FullBeforeStart: 4,
  /** The tournament runs, and is full. */
  FullRunning: 5,
  Over: 6,
} as const satisfies Record<string, TourneyStage>;

/** Whether `stage` is one of these stages. */
export const isStage = (stage: Numeric, ...stages: (keyof typeof Stage)[]) =>
  stages.some((name) => Stage[name] === Number(stage));

/** Whether the player is registered for a tournament or plays in it. */
export const isEntered = ({ joinStatus }: Pick<Tourney, 'joinStatus'>) => Number(joinStatus) === 1;

/** Whether the player is out of a tournament that he has played in. */
export const isEliminated = ({ joinStatus }: Pick<Tourney, 'joinStatus'>) => Number(joinStatus) === 2;
