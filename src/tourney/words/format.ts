import { GameType, isGame, TourneyKind } from '../../app/GameType';
import { exchangeRate, inOwnCurrency, isCurrencyShown } from '../../app/texts/currencies';
import {
  format_date,
  getDateText,
  getMonth,
  setDateByLang,
  setYearByLang,
  type Time,
  twoDigits,
} from '../../app/texts/dates';
import { abbrNum, checkNumCommas, displayNumber, roundUpFixed, wholeTimes } from '../../app/texts/numbers';
import { isChinese, translate } from '../../app/texts/texts';
import { formatNumber } from '../../lobby/parts/amounts';
import type { Numeric } from '../../wire/basics';
import type { Tourney, TourneyDetails, TourneyPrice } from '../../wire/tourney';
import { JoinStatus, Stage } from './stages';
import { isOver } from './standings';

/* How lists and pages write a tournament. Whatever is a number may come as text. */

/** The kinds of prizes: money, or seats in another tournament, each with or without a guaranteed pool. */
export const PrizeKind = { money: 1, guaranteedMoney: 2, seats: 3, guaranteedSeats: 4 } as const;

const PRIZE_NAMES = {
  [PrizeKind.money]: 'Non-GTD Cash',
  [PrizeKind.guaranteedMoney]: 'GTD Cash',
  [PrizeKind.seats]: 'Satellite',
  [PrizeKind.guaranteedSeats]: 'GTD Satellite',
};

type PrizeFields = Pick<
  Tourney,
  'gtdPrizeAmt' | 'isSatellite' | 'satTicketAmt' | 'totalPool' | 'tbExRate' | 'userExRate'
>;

/**
 * The prize of a tournament. `type` is one of `PrizeKind`, `name` a text key. The pool of a satellite is the number of
 * seats to be won, with "+" where money is left over. `prizePoolLocal` is the pool in the player's currency, and empty
 * for a satellite.
 */
export function getPrize(tourney: PrizeFields) {
  const guarantee = Number(tourney.gtdPrizeAmt) || 0;
  const isSatellite = Number(tourney.isSatellite) > 0;
  const money = guarantee > 0 ? PrizeKind.guaranteedMoney : PrizeKind.money;
  const seatsPrize = guarantee > 0 ? PrizeKind.guaranteedSeats : PrizeKind.seats;
  const type = isSatellite ? seatsPrize : money;
  const prizeKind = { type, name: PRIZE_NAMES[type], isSatellite };
  const pool = Math.max(Number(tourney.totalPool) || 0, guarantee);
  if (!isSatellite)
    return { ...prizeKind, pool: abbrNum(pool, 3), prizePoolLocal: abbrNum(inOwnCurrency(pool, tourney), 3) };

  const ticket = Number(tourney.satTicketAmt);
  if (!(ticket > 0)) return { ...prizeKind, pool: '-', prizePoolLocal: '' };
  const seats = wholeTimes(pool, ticket);
  const plus = pool - seats * ticket > 1e-6 ? '+' : '';
  return { ...prizeKind, pool: `${seats}${plus}`, prizePoolLocal: '' };
}

const OPEN_TEXT = 'LB_03168';

const OPEN = { class: 'registering', name: OPEN_TEXT, text: 'starting in' };
const LIVE = { class: 'live', name: 'live', text: 'running for' };
/** The state of a tournament by its stage: the class of its style, its name, and the words before a time. */
const STATUS: Record<number, typeof OPEN> = {
  [Stage.Open]: OPEN,
  [Stage.LateEntry]: { class: 'latereg', name: 'late reg', text: 'closes in' },
  [Stage.Running]: LIVE,
  [Stage.FullBeforeStart]: OPEN,
  [Stage.FullRunning]: LIVE,
  [Stage.Over]: { class: 'completed', name: 'completed', text: 'finished in' },
};

/**
 * The state of a tournament, or "joined" when the player has entered one that has not begun. `name` and `text` are text
 * keys.
 */
export function getStatus(joinStatus: Numeric, stage: Numeric) {
  const status = STATUS[Number(stage)] ?? { class: '', name: '', text: '' };
  return status === OPEN && Number(joinStatus) === JoinStatus.Entered
    ? { ...OPEN, class: 'joined', name: 'joined' }
    : status;
}

const GAMES: Record<number, [name: string, className: string, shortName: string, limitType: string]> = {
  [GameType.Holdem1]: ["texas hold'em", 'holdem', 'nlh', 'no limit'],
  [GameType.Holdem3]: ['omaha', 'omaha', 'plo', 'pot limit'],
  [GameType.Holdem6]: ["6+ hold'em", 'holdem6plus', '6+', 'no limit'],
  [GameType.Holdem10]: ["5+ hold'em", 'holdem5plus', '5+', 'no limit'],
  // Domino qq has no class of its own, and takes that of 5+.
  [GameType.DominoQQ]: ['Domino QQ', 'holdem5plus', 'DQQ', ''],
};

/** The name of a game as players read it, its short name and kind of betting as text keys, and its style's class. */
export function getGameName(gameId: Numeric) {
  const [name = '', className = '', shortName = '', limitType = ''] = GAMES[Number(gameId)] ?? [];
  return {
    name: translate(name, isGame(gameId, 'DominoQQ') ? undefined : 'capitalize'),
    class: className,
    shortName,
    limitType,
  };
}

/** A stretch of time as "05h07m", and its whole days besides; never less than a minute. */
export function getTime(seconds: Numeric): { time: string; days: number } {
  const minutes = Math.max(1, Math.floor(Math.abs(Number(seconds) || 0) / 60));
  return {
    time: `${twoDigits(Math.floor(minutes / 60) % 24)}h${twoDigits(minutes % 60)}m`,
    days: Math.floor(minutes / 1440),
  };
}

/** The text key of a speed. */
export const getSpeed = (speed: Numeric | undefined) => ['regular', 'turbo', 'hyper'][Number(speed) - 1] ?? '';

const KIND_NAMES = Object.keys(TourneyKind) as (keyof typeof TourneyKind)[];

/**
 * The short name of a kind of tournament, which is a text key as well: "sng" begins when it is full, "mtt" at its time,
 * and "spng" is an "sng" whose prize is drawn. It is empty for an unknown kind.
 */
export const getTypeName = (type: Numeric | undefined) =>
  KIND_NAMES.find((name) => TourneyKind[name] === Number(type)) ?? '';

/** Writes an amount in the player's currency. */
export function getCurrExchange(amount: Numeric, tbExRate?: Numeric, userExRate?: Numeric): string {
  return formatNumber(displayNumber(inOwnCurrency(amount, { tbExRate, userExRate }), 2, 2));
}

/** The last level with a price of its own, counted from 1. Its price holds for all later ones. */
const LAST_PRICED_LEVEL = 10;

/**
 * The price of an entry. `local` is the same in the player's currency, or empty. `currentLv` is the level of a
 * re-entry. Where the price depends on the level (`isLvTax`), a first entry has its fee as a word, and its buy-in too
 * if that differs by level.
 */
export function getBuyIn(price: TourneyPrice, currentLv?: Numeric): { text: string; local: string } {
  const { buyIn, tax, lvBuyIn, lvTax, tbExRate, userExRate, userExCode } = price;
  const free = translate('freeroll', 'capitalize');
  if (Number(price.isLvTax) > 0) {
    if (currentLv === undefined) {
      const [first = 0, ...others] = lvBuyIn?.reg ?? [];
      const isSame = others.every((other) => Number(other) === Number(first));
      const entry = !isSame ? translate('buy-in', 'capitalize') : Number(first) ? roundedPrice(first) : free;
      return { text: `${entry} + ${translate('fee', 'capitalize')}`, local: '' };
    }
    // The lists begin with the price before the start, and levels count from 0.
    const priceIn = (list: Numeric[] = []) =>
      list[Math.min(Number(currentLv) + 1, LAST_PRICED_LEVEL, list.length - 1)] ?? 0;
    const [entry, fee] = [priceIn(lvBuyIn?.reEntry), priceIn(lvTax?.reEntry)];
    const text = Number(entry) > 0 ? checkNumCommas(entry) : free;
    return { text: Number(fee) > 0 ? `${text} + ${checkNumCommas(fee)}` : text, local: '' };
  }
  if (!Number(buyIn)) return { text: free, local: '' };
  const parts = Number(tax) ? [buyIn, tax] : [buyIn];
  const localText = parts.map((part) => getCurrExchange(part, tbExRate, userExRate)).join(' + ');
  const isForeign = userExCode && exchangeRate(price) !== 1 && isCurrencyShown();
  return { text: parts.map(roundedPrice).join(' + '), local: isForeign ? `${userExCode} ≈ ${localText}` : '' };
}

/** Writes a price, rounded up: it is never shown lower than it is. */
const roundedPrice = (amount: Numeric) => checkNumCommas(roundUpFixed(amount, String(amount).includes('.') ? 2 : 0));

/** Reads "YYYY-MM-DD HH:mm" as the device's time, in ms; NaN when there is none. A number is in ms already. */
export const timeOf = (text: string | number | null | undefined) =>
  typeof text === 'string' ? new Date(text.replace(/^([\d-]+) /, '$1T')).getTime() : (text ?? Number.NaN);

/** Time zones differ by whole quarters of an hour. */
const QUARTER_MS = 15 * 60_000;

/**
 * The milliseconds by which the device's local time is ahead of the service's, as the last start that the service has
 * told shows.
 */
let aheadMs = 0;

/**
 * A tournament with its times in the device's local time. A service may write them in its own, which only the seconds
 * to the start reveal. `now` is the server's time in ms.
 */
export function inLocalTime<Told extends Tourney>(tourney: Told, now: number): Told {
  // Only tournaments that begin by the clock tell the difference: the others start when they are full. Of one that is
  // over, or held back at its start, the seconds may stand still.
  const isTimed = getTypeName(tourney.type) === 'mtt' && !isOver(tourney) && Number(tourney.leftTime);
  const difference = now + Number(tourney.leftTime) * 1000 - timeOf(tourney.tourneyTime);
  if (isTimed && Number.isFinite(difference)) aheadMs = Math.round(difference / QUARTER_MS) * QUARTER_MS;
  if (!aheadMs) return tourney;
  const local = <Value>(time: Value) =>
    typeof time === 'string' && time.includes('-') ? format_date(timeOf(time) + aheadMs, 'YYYY-MM-DD HH:mm') : time;
  const details: Partial<TourneyDetails> = tourney;
  return {
    ...tourney,
    tourneyTime: local(tourney.tourneyTime),
    endTime: local(tourney.endTime),
    stopUnregistrationTime: local(details.stopUnregistrationTime),
    satellites: details.satellites?.map((satellite) => ({ ...satellite, time: local(satellite.time) })),
  };
}

/** The seconds that a tournament took; 0 where that is not known. */
export const durationOf = ({ tourneyTime, endTime }: Pick<Tourney, 'tourneyTime' | 'endTime'>) =>
  Math.max(0, (timeOf(endTime) - timeOf(tourneyTime)) / 1000 || 0);

/** The text key of a month, "dec". */
export const monthOf = (time: Time) => getMonth(new Date(time).getMonth() + 1)?.toLowerCase() ?? '';

/** The start as a date with its time, "26 Dec 2026 20:00". */
export function getStartDate(tourneyTime: string): string {
  const time = timeOf(tourneyTime);
  const { day, year, hour, min } = getDateText(time);
  const name = translate(monthOf(time), 'capitalize');
  return `${isChinese() ? `${name} ${setDateByLang(day)}` : `${day} ${name}`} ${setYearByLang(year)} ${hour}:${min}`;
}
