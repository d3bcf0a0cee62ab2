import { $app } from '../../app/app';
import { fancyTimeFormat } from '../../app/texts/dates';
import { getTournamentMode } from '../../app/texts/stakes';
import { cap, translate } from '../../app/texts/texts';
import type { FullTourneyData } from '../../wire/tourney';
import { Breaks } from '../words/stages';

/**
 * The texts for the level of a running tournament at this moment. `toBreak` is empty in a tournament without breaks.
 */
export function levelTexts(live: FullTourneyData) {
  const { level, levelRemainTime, nextLevelTime, nextBreakTime, breakMode, mode } = live;
  const secondsTo = (time: number) => Math.max(0, (time - $app.getCurrentTime()) / 1000 || 0);
  const hasBreaks = breakMode != null && Number(breakMode) !== Breaks.Never;
  const toBreak = secondsTo(nextBreakTime) ? fancyTimeFormat(secondsTo(nextBreakTime)) : translate('On Break');
  return {
    level: `${cap('level')} ${Number(level) + 1}`,
    nextLevel: `${cap('level')} ${Number(level) + 2}`,
    // 0 stands for the level that is played, 1 for the next.
    stakes: getTournamentMode(live, 0, mode),
    nextStakes: getTournamentMode(live, 1, mode),
    // `levelRemainTime` is above 0 only while the level's clock stands still, as in a break.
    toLevel: fancyTimeFormat(levelRemainTime > 0 ? levelRemainTime / 1000 : secondsTo(nextLevelTime)),
    toBreak: hasBreaks ? toBreak : '',
  };
}
