import { isGame } from '../../app/GameType';
import { format_date, getDateDay, twoDigits } from '../../app/texts/dates';
import { abbrNum, checkNumCommas } from '../../app/texts/numbers';
import { cap, fillPlain, translate, type Values } from '../../app/texts/texts';
import type { Blinds, Numeric } from '../../wire/basics';
import type { BreakMode, EventDetail, TourneyDetails } from '../../wire/tourney';
import { getGameName, getTypeName, timeOf } from './format';
import { Breaks } from './stages';
import { isOver, isPlaying, isRunning, playersOf } from './standings';

/* The rules and the state of a tournament, in sentences. */

const say = (key: string, values: Values) => fillPlain(translate(key), values);

/** The number of re-entries that stands for any number. */
const NO_LIMIT = 999;
/** The `stopUnregistrationTime` that is told to a player who may not unregister. */
export const NEVER = 999;

/** The device's time zone, "+0530". */
function zoneOf(time: number): string {
  const minutes = -new Date(time).getTimezoneOffset();
  return `${minutes < 0 ? '-' : '+'}${twoDigits(Math.floor(Math.abs(minutes) / 60))}${twoDigits(Math.abs(minutes) % 60)}`;
}

/** The start with the time zone, "26 Dec 20:00 (GMT +8)"; a zone of five hours and 30 minutes is "+5.3". */
export function startLine(tourneyTime: string): string {
  const time = timeOf(tourneyTime);
  const zone = zoneOf(time);
  return `${format_date(time, 'DD MMM HH:mm')} (GMT ${zone[0]}${Number(zone.slice(1)) / 100})`;
}

/** A moment with its day of the week and time zone, "26 Dec 2026 Sat 8:00 PM GMT +0800". */
function longDate(text: string | null | undefined): string {
  const time = timeOf(text);
  if (Number.isNaN(time)) return '-';
  const hour = format_date(time, 'hh:mm A').replace(/^0/, '');
  return `${format_date(time, 'DD MMM YYYY')} ${cap(getDateDay(time) ?? '')} ${hour} GMT ${zoneOf(time)}`;
}

/** The sentence that tells how far a tournament is: when it starts, how many still play, or when it has ended. */
export function statusLine({ tourney, rank }: Pick<EventDetail, 'tourney' | 'rank'>): string {
  const kind = (getTypeName(tourney.type) || 'sng').toUpperCase();
  if (isOver(tourney)) return say(`${kind} has ended on (+datetime+)`, { datetime: longDate(tourney.endTime) });
  if (isRunning(tourney)) {
    // With several bullets, a player who has lost his chips may still take more.
    const hasBullets = tourney.bullets > 1;
    const playersLeft = playersOf(rank).filter(({ player }) =>
      hasBullets ? isPlaying(player) : player.balanceChips > 0,
    );
    const num = checkNumCommas(playersLeft.length);
    return say(`${kind} is LIVE with (+num+) players remaining`, { num });
  }
  if (kind === 'MTT') return say('MTT will start on (+datetime+)', { datetime: longDate(tourney.tourneyTime) });
  return say(`${kind} will start when there are (+num+) players`, { num: checkNumCommas(tourney.minEntry) });
}

/** The words that an "sng" has in place of a clock, until it is over; empty for other tournaments. */
export function waitingLine(tourney: TourneyDetails): string {
  if (getTypeName(tourney.type) !== 'sng' || isOver(tourney)) return '';
  if (isRunning(tourney)) return translate('Tourney has started');
  return say('Waiting for (+qty+) more players', { qty: tourney.maxPlayers - tourney.players });
}

/** The rules as plain texts by the key of their heading; an empty one is not shown. Lines are parted by "\n". */
export function rulesOf(tourney: TourneyDetails) {
  const { seatsPerTable, lateEntryLevel: qty, breakDuration: duration, breakInterval: interval } = tourney;
  const { name, limitType } = getGameName(tourney.gameID);
  const [type, reEntries] = [getTypeName(tourney.type), Number(tourney.reEntryTimes)];
  const isPrizeDrawn = type === 'spng';
  // With `ftSeat`, the final table has one seat more than the others.
  const finalTable = `\n${Number(seatsPerTable) + 1} ${cap('players at the final table')}`;
  // "DC Protection" gives more time to a player who loses his connection.
  const coverage = cap(['whole tournament', 'in the money', 'final table'][tourney.dcCoverage] ?? '');
  const breaks: Record<BreakMode, string> = {
    [Breaks.AfterStart]: '(+duration+) minute break every (+interval+) minutes',
    [Breaks.PastHour]: '(+duration+) minute break every (+interval+) minutes past the hour',
    [Breaks.Never]: 'No break for this tournament',
  };
  const reEntryRule = reEntries === NO_LIMIT ? 'Unlimited times' : 'Max (+qty+) times';
  return {
    'game type': `${cap(limitType)} ${name}`.trim(),
    'table type': `${seatsPerTable} ${cap('players per table')}${tourney.ftSeat > 0 ? finalTable : ''}`,
    'min/max players': isPrizeDrawn ? '' : `${checkNumCommas(tourney.minEntry)}/${checkNumCommas(tourney.maxPlayers)}`,
    're-entries': reEntries
      ? say(`${reEntryRule} during Late Registration Period`, { qty: reEntries })
      : translate('No Re-Entry allowed for this tournament'),
    'break time': say(breaks[tourney.breakMode] ?? '', { duration, interval }),
    // Where an entry has one bullet only, `lateEntryLevel` tells minutes.
    'late registration':
      type === 'mtt' ? say(tourney.bullets > 1 ? 'By end of Level (+qty+)' : 'For (+qty+) minute(s)', { qty }) : '',
    unregistration: unregistration(tourney),
    'DC Protection':
      Number(tourney.isDCProtect) > 0
        ? say('(+duration+) seconds per hand during (+coverage+)', { duration: tourney.dcDuration, coverage })
        : '',
    'time chips': Number(tourney.isTimeChips) > 0 ? timeChipRules(tourney).join('\n') : '',
  };
}

function unregistration({ type, tourneyTime, stopUnregistrationTime: until }: TourneyDetails): string {
  if (getTypeName(type) !== 'mtt') return translate('Allowed to unregister before seats are filled up');
  if (Number(until) === NEVER) return translate('Unregistration is not allowed for this tournament');
  const qty = Math.abs(timeOf(tourneyTime) - timeOf(until)) / 60_000;
  return say('Allowed up to (+qty+) minutes before tournament starts', { qty });
}

/**
 * The rules for time chips, a sentence each. The chips at the start are told level by level, up to the last level that
 * changes them.
 */
function timeChipRules(tourney: TourneyDetails): string[] {
  const { timeChipSec, topupTimeChips, topupTimeChipLevels: level, finalTableTimeChips, maxTimeChips } = tourney;
  const startChips = (tourney.startTimeChips ?? []).map(Number);
  const lastChange = startChips.findLastIndex((qty, at) => at > 0 && qty !== startChips[at - 1]);
  const when = lastChange > 0 ? ' when they register before/ during Level 1' : '';
  const later = startChips.slice(1, Math.max(1, lastChange + 1)).map((qty, n) => {
    const key = `(+qty+) during Level (+level+)${n + 1 === lastChange ? ' and after' : ''}`;
    return `\n\u2003${say(key, { qty, level: n + 2 })}`;
  });
  const rules = [
    startChips.some((qty) => qty > 0) &&
      say(`Players start with (+qty+) Time Chip(s)${when}`, { qty: startChips[0] ?? 0 }) + later.join(''),
    timeChipSec > 0 && say('Each Time Chip adds (+qty+) secs of time', { qty: timeChipSec }),
    topupTimeChips > 0 &&
      level > 0 &&
      say('(+chip+) Time Chip(s) will be added every (+level+) level(s)', { chip: topupTimeChips, level }),
    finalTableTimeChips > 0 && say('(+chip+) Time Chip(s) will be added at Final Table', { chip: finalTableTimeChips }),
    maxTimeChips > 0 && say('Maximum of (+chip+) Time Chip(s)', { chip: maxTimeChips }),
  ];
  return rules.filter(Boolean).map((rule) => `- ${rule}`);
}

/** A column of the blinds: its text key, the short one for side panels, and what it shows of a level. */
type BlindColumn = [heading: string, brief: string, amount: (level: Blinds) => string];

const amount = (value: Numeric | undefined) => (Number(value) ? abbrNum(Number(value), 3) : '-');

/** The columns for the stakes of a level, which depend on the game. */
export function blindColumns(gameId: Numeric): BlindColumn[] {
  // In domino qq, 6+ and 5+, `smallAmount` is the ante.
  const ante: BlindColumn = ['ante', 'ante', ({ smallAmount }) => amount(smallAmount)];
  if (isGame(gameId, 'DominoQQ')) return [ante];
  if (isGame(gameId, 'Holdem6', 'Holdem10')) {
    // The button pays an ante like everybody, and a blind besides, which some levels have as `ante`.
    const button = (level: Blinds) =>
      amount(Number(level.smallAmount) + (Number(level.postAnte) || Number(level.ante) || 0));
    return [ante, ['button', 'btn', button]];
  }
  return [
    ['small blind', 'sb', ({ smallAmount }) => amount(smallAmount)],
    ['big blind', 'bb', ({ bigAmount }) => amount(bigAmount)],
    ['ante', 'ante', (level) => amount(level.ante)],
  ];
}
