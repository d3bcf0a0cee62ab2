import type { TourneyDetails } from '../../wire/tourney';
import { timeOf } from './format';
import { NO_LIMIT } from './sentences';

/** What a player can do about a tournament. */
export interface BtnSetting {
  /** What the button does; this is also its text key. */
  state: 'register' | 're-enter' | 'unregister' | 'take seat' | 'full' | 'closed';
  isEnabled: boolean;
  /** True when the player may change his bullets. */
  canEdit: boolean;
}

type Chances = Pick<
  TourneyDetails,
  'stage' | 'joinStatus' | 'balanceEntryTimes' | 'bullets' | 'stopUnregistrationTime'
>;

/** What a player can do about a tournament. `now` is server time. */
export function getBtnSetting(tourney: Chances, now: number): BtnSetting {
  const [stage, joinStatus] = [Number(tourney.stage), Number(tourney.joinStatus)];
  const only = (state: BtnSetting['state'], isEnabled = true) => ({ state, isEnabled, canEdit: false });
  if (joinStatus === 1 && [1, 4].includes(stage)) {
    const until = tourney.stopUnregistrationTime;
    const isLate = stage === 1 && (Number(until) === NO_LIMIT || now >= timeOf(until));
    return { state: 'unregister', isEnabled: !isLate, canEdit: tourney.bullets > 1 };
  }
  if (joinStatus === 1 && [2, 3, 5].includes(stage)) return only('take seat');
  if ([4, 5].includes(stage)) return only('full', false);
  if ([1, 2].includes(stage) && tourney.balanceEntryTimes > 0) return only(joinStatus === 2 ? 're-enter' : 'register');
  return only('closed', false);
}
