import { $app, AppType } from '../../app/app';
import { isGame } from '../../app/GameType';
import { make } from '../../app/pages/elements';
import { format_date, getDateText, ordinalSuffix, setDateByLang, setYearByLang } from '../../app/texts/dates';
import { abbrNum, checkNumCommas, commasToNumber, roundDownFixed } from '../../app/texts/numbers';
import { cap, isChinese, translate, upper } from '../../app/texts/texts';
import { colouredBy, type Figure, medalOf } from '../../rounds/figures';
import { getGameName, getPrize, getSpeed, getTypeName } from '../../tourney/words/format';
import type { ReplyOf } from '../../wire/http';
import { BookingType, GEMS, nameOf, readTime, shortened, smallText } from './words';

type Report = ReplyOf<'getReportItems.php'>;
/** What happened to the player at a tournament: a registration, a result, a refund. */
type Booking = Report['tourneys'][number];

/** Writes an amount. The edition in the app stores has no decimals. */
const money = (amount: number) => checkNumCommas(roundDownFixed(amount, $app.appType === AppType.store ? 0 : 2));

/** Writes an amount in the colour of its sign. The service may send it with thousands separators. */
export function dayAmount(value: Figure): HTMLElement {
  const amount = Number(commasToNumber(value ?? '-'));
  if (!Number.isFinite(amount)) return colouredBy(0, '-');
  return colouredBy(amount, amount ? `${amount > 0 ? '+' : ''}${money(amount)}` : '0');
}

/** A row of the day: when, what, and on the right the result under its title. */
function row(time: string, about: (Node | string)[], title: string, result: (Node | string)[]): HTMLElement {
  const outcome = make('div', 'outcome', smallText(upper(title)), ...result);
  return make('li', '', make('time', '', time), make('div', 'about', ...about), outcome);
}

/** The row of a cash table at which the player has played, or of gems that he has bought. */
export function tableRow(item: Report['items'][number]): HTMLElement {
  const { gameID, startTime = '', tableID, name = '', gems, tbExResult = 0 } = item;
  if (Number(gameID) === GEMS) {
    const bought = [make('b', '', cap('purchase gems')), smallText(`${checkNumCommas(gems)} ${cap('gems')}`)];
    return row(startTime, bought, 'gems cost', [colouredBy(LOSS, money(tbExResult))]);
  }
  const facts = make(
    'div',
    'facts',
    make('span', '', make('i', 'icon-clock'), ` ${durationText(item.gameLength)}`),
    make('span', '', make('i', 'icon-chip3'), ` ${stakeText(Number(gameID), item.forcedBet)}`),
  );
  const about = [smallText(`${translate('Table ID')} #${tableID}`), make('b', '', name), facts];
  return row(startTime, about, 'win/loss', [dayAmount(item.result)]);
}

/** Any amount below 0: it gives the price of gems the colour of a loss. */
const LOSS = -1;

/** Writes a duration, "01:05", as "1H 5M". */
function durationText(length: string | undefined): string {
  const [hours, minutes] = String(length).split(':');
  return minutes === undefined ? '0' : `${Number(hours)}H ${Number(minutes)}M`;
}

/** Writes the stakes of a table, "1000/2000", as "1k/2k"; at 6+ and 5+ it writes only the first. */
function stakeText(gameId: number, forcedBet: string | undefined): string {
  const stakes = String(forcedBet ?? '').split('/');
  const shown = isGame(gameId, 'Holdem6', 'Holdem10') ? stakes.slice(0, 1) : stakes;
  return shown.map((stake) => (Number(stake) ? abbrNum(stake, 1) : stake)).join('/');
}

/** The row of what happened to the player at a tournament, such as a registration or a result. */
export function tourneyRow(booking: Booking): HTMLElement {
  const { tyid, tyName, tyType, gameID, speed, actionTime, tyTime } = booking;
  const game = getGameName(gameID);
  // Only the prize's name is wanted, which is the same at any exchange rate.
  const prizeName = getPrize({ ...booking, tbExRate: 1, userExRate: 1 }).name;
  const tags = [
    // There are only two marks here: a tournament whose prize is drawn ("spng") gets "MTT".
    make('span', 'pill', upper(getTypeName(tyType) === 'sng' ? 'sng' : 'mtt')),
    make('span', `pill ${game.class}`, upper(game.shortName)),
    make('span', 'pill gold', translate(prizeName)),
    ...(Number(speed) ? [make('span', 'pill', cap(getSpeed(speed)))] : []),
  ];
  const about = [
    smallText(`${translate('Tournament ID')} #${tyid}`),
    make('b', '', nameOf(tyName)),
    make('div', 'tags', ...tags),
    smallText(`${cap('start time')} ${startText(tyTime)}`),
  ];
  const time = readTime(actionTime);
  const element = row(time ? format_date(time, 'HH:mm') : '--:--', about, ...outcomeOf(booking));
  element.classList.toggle('results', Number(booking.betType) === BookingType.result);
  return element;
}

function startText(tyTime: string): string {
  const time = readTime(tyTime);
  if (!time) return '-';
  const { day, month, year, hour, min } = getDateText(time);
  const date = isChinese() ? `${cap(month)} ${setDateByLang(day)}` : `${day} ${month}`;
  return `${date} ${setYearByLang(year)} ${hour}:${min}`;
}

/** What a booking has cost or brought the player, and the text key of the title above it. */
function outcomeOf(booking: Booking): [title: string, result: (Node | string)[]] {
  const { tickets, prize, tyName, satelliteID, targetName, targetID } = booking;
  switch (Number(booking.betType)) {
    case BookingType.registration:
      // With -1 tickets the player has paid with a ticket that he won at another tournament.
      if (Number(tickets) !== -1) return ['register tournament', [Number(prize) ? dayAmount(prize) : cap('freeroll')]];
      // A name of more than 20 letters is cut to 19.
      return ['prize ticket registration', [`${shortened(nameOf(tyName), 20, 19)} (#${satelliteID} ${cap('prize')})`]];
    case BookingType.result: {
      // A ticket that was won is a seat at another tournament, whose name is shown only if it came in both languages.
      const target = targetName?.Zh && targetName.En ? shortened(nameOf(targetName), 12, 11) : '';
      const won = tickets > 0 ? `${target} (#${targetID} ${cap('seat')})` : dayAmount(prize);
      return ['rank & prize', [medal(Number(booking.myRank)), won]];
    }
    default:
      return [
        { [BookingType.refund]: 'refund', [BookingType.unregistration]: 'unregistration' }[Number(booking.betType)] ??
          '',
        [dayAmount(prize)],
      ];
  }
}

function medal(rank: number): HTMLElement | string {
  if (!rank) return '';
  return make('span', `rank-medal ${medalOf(rank)}`, String(rank), make('sup', '', ordinalSuffix(rank)));
}
