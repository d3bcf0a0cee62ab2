import { getDateText, secToTime, setDateByLang } from '../../app/texts/dates';
import { fillPlain, translate } from '../../app/texts/texts';
import type { Tourney } from '../../wire/tourney';
import { durationOf, getPrize, getStatus, getTime, getTypeName, monthOf, timeOf } from './format';
import { isStage } from './stages';
import { isOver } from './standings';

function dayOf({ tourneyTime }: Tourney) {
  const time = timeOf(tourneyTime);
  return { ...getDateText(time), month: translate(monthOf(time), 'upper') };
}

/** The box in front of a row of the tournaments' page: what is counted, and the count; or a date that is far off. */
export function counterOf(tourney: Tourney): { label: string; count: string; below?: string } {
  const [type, leftTime] = [getTypeName(tourney.type), Number(tourney.leftTime)];
  const counter = (label: string, count: string | number) => ({
    label: translate(label, 'upper'),
    count: String(count),
  });
  if (isOver(tourney)) return counter('finished in', secToTime(durationOf(tourney), 'hh:mm'));

  if (leftTime >= 0) {
    if (type === 'sng') return counter('seats left', tourney.maxPlayers - tourney.players);
    // Nothing is counted before the start of a tournament with a drawn prize.
    if (type !== 'mtt') return counter('', '');
    if (getTime(leftTime).days < 1) return counter('starting in', getTime(leftTime).time);
    const { day, month, year } = dayOf(tourney);
    return { label: month, count: setDateByLang(day), below: String(year) };
  }
  if (!isStage(tourney.stage, 'LateEntry')) return counter('running for', getTime(leftTime).time);
  // With several bullets, late registration ends with a level; else it ends at a time.
  if (type === 'mtt' && tourney.bullets > 1)
    return counter('by end of', `${translate('lvl', 'upper')} ${tourney.lateEntryLevel}`);
  return counter('closes in', getTime(tourney.lateEntryLeftTime).time);
}

/** The words below the state, in the list of a game. */
export function statusNote(tourney: Tourney): string {
  const status = getStatus(tourney.joinStatus, tourney.stage);
  if (status.class === 'completed') return `${secToTime(durationOf(tourney), 'hh:mm').replace(':', 'h')}m`;
  if (getTypeName(tourney.type) === 'sng' && status.class !== 'live') {
    return fillPlain(translate('(+num+) Seat(s) Left'), { num: tourney.maxPlayers - tourney.players });
  }
  if (getTime(tourney.leftTime).days < 1) {
    const { time } = getTime(status.class === 'latereg' ? tourney.lateEntryLeftTime : tourney.leftTime);
    return `${translate(status.text, 'capitalize')}: ${time}`;
  }
  const { day, month, year } = dayOf(tourney);
  return `${day} ${month} ${year}`;
}

/** The marks by which the filters of the tournaments' page know a row: "gid 1", "type 2", "prize 3", "speed 1". */
export const marksOf = (tourney: Tourney) => [
  `gid ${tourney.gameID}`,
  `type ${tourney.type}`,
  `prize ${getPrize(tourney).type}`,
  `speed ${tourney.speed}`,
];

/** The price class of a tournament whose prize is drawn by lot, 0 to 4. It chooses the picture; 3 and 4 share one. */
export const setTableBg = (buyIn: number) => [5000, 10_000, 20_000, 40_000].filter((limit) => buyIn > limit).length;
