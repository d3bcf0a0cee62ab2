import type { TourneyDetails } from '../../wire/tourney';
import { timeOf } from './format';
import { NEVER } from './sentences';
import { isEliminated, isEntered, isStage } from './stages';

/** What a player can do about a tournament. */
export interface BtnSetting {
  /** The text key of the button, which says what it does, or why it does nothing. */
  state: 'register' | 're-enter' | 'unregister' | 'take seat' | 'full' | 'closed';
  isEnabled: boolean;
  /** True when the player may change the number of bullets, stacks of chips, with which he begins. */
  canEdit: boolean;
}

/** What decides which button a player has. `balanceEntryTimes` is how often he may still enter. */
type Chances = Pick<
  TourneyDetails,
  'stage' | 'joinStatus' | 'balanceEntryTimes' | 'bullets' | 'stopUnregistrationTime'
>;

/** `now` is the server's time. */
export function getBtnSetting(tourney: Chances, now: number): BtnSetting {
  const { stage } = tourney;
  const only = (state: BtnSetting['state'], isEnabled = true) => ({ state, isEnabled, canEdit: false });
  if (isEntered(tourney) && isStage(stage, 'Open', 'FullBeforeStart')) {
    // The deadline, or `NEVER`, turns the button off only while places are free. In a full tournament it can be pressed
    // until the start, and the server decides.
    const until = tourney.stopUnregistrationTime;
    const isLate = isStage(stage, 'Open') && (Number(until) === NEVER || now >= timeOf(until));
    return { state: 'unregister', isEnabled: !isLate, canEdit: tourney.bullets > 1 };
  }
  if (isEntered(tourney) && isStage(stage, 'LateEntry', 'Running', 'FullRunning')) return only('take seat');
  if (isStage(stage, 'FullBeforeStart', 'FullRunning')) return only('full', false);
  if (isStage(stage, 'Open', 'LateEntry') && tourney.balanceEntryTimes > 0)
    return only(isEliminated(tourney) ? 're-enter' : 'register');
  return only('closed', false);
}
