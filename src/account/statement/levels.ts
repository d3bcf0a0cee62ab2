import { $app } from '../../app/app';
import { listOf } from '../../app/lists';
import { make } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { plainly } from '../../app/plainly';
import { ajaxJsonp } from '../../app/requests';
import { checkNumCommas } from '../../app/texts/numbers';
import { cap, translate } from '../../app/texts/texts';
import { colouredBy } from '../../rounds/figures';
import type { Id, Numeric } from '../../wire/basics';
import type { ReplyOf } from '../../wire/http';
import type { CurrencySum } from '../../wire/http/statement';
import type { Expansion } from './expansions';
import { type Column, sheet } from './sheet';
import {
  GEMS,
  gameName,
  JACKPOT,
  LONG_TIME,
  nameOf,
  smallText,
  statementAmount,
  ticket,
  timeText,
  tourneyKindText,
} from './words';

/** The keys of the texts for bought gems. They are numbers, and each name here tells what its text says. */
const TEXTS = { gemsStatement: 'LB_03150', purchaseGems: 'LB_03151', quantity: 'LB_03152' };

/**
 * One of the statement's tables, from the periods down to rounds or bought gems, with all that it takes to load it.
 * `gid` is the game, `aof` 1 its all-in-or-fold form, and `tid` the table where it was played.
 */
export type Level = { title: string } & (
  | { view: 'dates' }
  | { view: 'games' | 'gems'; date: string }
  | { view: 'tables'; date: string; gid: Id; aof: Numeric }
  | { view: 'rounds'; date: string; gid: Id; aof: Numeric; tid: Id }
);

/** What a button in a table opens: the next table, or details below the row. */
export type Target = Level | Expansion;
type Open = (target: Target, button: HTMLElement) => void;

/** Loads the table of a level; undefined when it could not be had, and the player knows. */
export async function loadLevel(level: Level, open: Open): Promise<HTMLElement | undefined> {
  const cid = currentClub();
  function draw<Item, Total>(
    reply: { items: Item[]; total: Total } | undefined,
    columns: Column<Item, Total, Target>[],
  ): HTMLElement | undefined {
    const items = listOf(plainly(reply?.items)).filter(Boolean);
    const { view } = level;
    return reply && sheet({ name: view, columns, items, total: reply.total, mayBeEmpty: view === 'dates', open });
  }

  if (level.view === 'dates') return draw(await ajaxJsonp('web/getTotalData.php', { cid }), dateColumns());
  const { date } = level;
  switch (level.view) {
    case 'games':
      return draw(await ajaxJsonp('web/getWinLossByGame.php', { cid, date }), gameColumns());
    case 'gems':
      return draw(await ajaxJsonp('web/getBuyGemsData.php', { cid, date }), gemColumns());
    case 'tables':
      return draw(
        await ajaxJsonp('web/getTableData.php', { cid, date, gid: level.gid, aof: level.aof }),
        tableColumns(),
      );
    case 'rounds': {
      const { tid, gid, aof } = level;
      return draw(await ajaxJsonp('web/getRoundsData.php', { cid, date, tid, gid, aof }), roundColumns(Number(gid)));
    }
  }
}

/** The requests for the tables, by the part of their names that differs. */
type Report = 'TotalData' | 'WinLossByGame' | 'BuyGemsData' | 'TableData' | 'RoundsData';
type Reply<Name extends Report> = ReplyOf<`web/get${Name}.php`>;
type Columns<Name extends Report> = Column<Reply<Name>['items'][number], Reply<Name>['total'], Target>[];

const currencyOf = ({ currType }: { currType: string }) => translate(currType, 'upper');
const currencyColumn = () => ({ title: cap('currency'), cell: currencyOf, total: currencyOf });
const isJackpot = ({ gid }: { gid: Id }) => Number(gid) === JACKPOT;

function dateColumns(): Columns<'TotalData'> {
  const dayOf = (startDate: string) => timeText(startDate, 'YYYY-MM-DD');
  /** The column of deposits or withdrawals. With -1 the rows show what was paid out as a loss; the total never does. */
  const transferColumn = (view: 'deposit' | 'withdraw', sign: 1 | -1): Columns<'TotalData'>[number] => ({
    title: cap(view),
    isAmount: true,
    cell: (item) => ({ content: statementAmount(sign * item[view]), opens: { view, date: dayOf(item.startDate) } }),
    total: (total) => statementAmount(total[view]),
  });
  return [
    {
      title: cap('period date time'),
      cell({ startDate }, index) {
        const timeAfter = (days: number) => make('span', 'moment', timeText(startDate, undefined, days));
        return make('span', index ? '' : 'today', timeAfter(0), ' - ', timeAfter(1));
      },
    },
    currencyColumn(),
    ...($app.lgParamSetting.showStatementDW ? [transferColumn('deposit', 1), transferColumn('withdraw', -1)] : []),
    {
      title: cap('win loss'),
      isAmount: true,
      cell: ({ startDate, winloss }) => ({
        content: statementAmount(winloss),
        opens: { view: 'games', date: dayOf(startDate), title: timeText(startDate, 'DD-MM-YYYY') },
      }),
      total: ({ winloss }) => statementAmount(winloss),
    },
  ];
}

/**
 * Writes what a row or a total has won or lost, and the jackpot tickets that were spent beside it. Of the rows only
 * those of a jackpot tell the tickets; a total, which names no game, always does.
 */
function winLoss({ currAmt, usedJPTicket, gid }: CurrencySum & { gid?: Id }): HTMLElement[] {
  const isOfJackpot = gid !== undefined && isJackpot({ gid });
  const used = Number(usedJPTicket);
  const hasTickets = used > 0 && (isOfJackpot || gid === undefined);
  const amount = isOfJackpot && hasTickets && Number(currAmt ?? 0) === 0 ? [] : [statementAmount(currAmt)];
  return hasTickets ? [...amount, colouredBy(-used, `- ${used} `, make('i', 'icon-ticket'))] : amount;
}

function gameColumns(): Columns<'WinLossByGame'> {
  const countColumn = (title: string, field: 'rounds' | 'tickets'): Columns<'WinLossByGame'>[number] => ({
    title: cap(title),
    cell: (item) => (Number(item.gid) === GEMS ? '-' : String(item[field] ?? '-')),
    total: (total) => String(total[field] ?? '-'),
  });
  return [
    { title: cap('game type'), cell: ({ gid, aof }) => gameName(gid, aof) },
    countColumn('rounds', 'rounds'),
    countColumn('ticket won', 'tickets'),
    currencyColumn(),
    {
      title: cap('win loss'),
      isAmount: true,
      cell(item) {
        const { date, gid, aof } = item;
        const opens: Level =
          Number(gid) === GEMS
            ? { view: 'gems', date, title: cap(TEXTS.gemsStatement) }
            : { view: 'tables', date, gid, aof, title: gameName(gid, aof) };
        return { content: winLoss(item), opens };
      },
      total: winLoss,
    },
  ];
}

/** For a bet on a jackpot, `betType` tells the game at whose table it was placed. */
function gameOf(item: { gid: Id; aof: Numeric; betType: number }) {
  return isJackpot(item) ? [gameName(item.betType, item.aof), smallText(cap('jackpot'))] : gameName(item.gid, item.aof);
}

function tableColumns(): Columns<'TableData'> {
  type Item = Reply<'TableData'>['items'][number];
  // A cash table has the type 0.
  const isTourney = ({ type }: Item) => Number(type) > 0;
  const idOf = (item: Item) => (isTourney(item) ? item.tyid : item.tid) ?? '';

  /**
   * The ticket that the player has won at a tournament (`tickets` above 0) or used there (below 0). Anything else shows
   * the amount, also money that was won with a ticket.
   */
  function prize(item: Item) {
    const { tickets, winloss } = item;
    const isTicket = isTourney(item) && (tickets > 0 || (tickets < 0 && (winloss ?? 0) <= 0));
    return isTicket ? ticket(tickets) : winLoss(item);
  }

  /** What a row opens: the bookings of a tournament, or the rounds of a table. */
  function targetOf(item: Item): Target {
    // `payupDate` is the day by which the bookings or rounds of the row are asked for.
    const { payupDate: date, gid, aof } = item;
    if (isTourney(item) && !isJackpot(item)) return { view: 'tourney', tyid: idOf(item), date };
    const name = nameOf(item.name);
    const title = `${cap('table #')}${idOf(item)}${name && ` (${name})`}`;
    return { view: 'rounds', date, tid: idOf(item), gid, aof, title };
  }

  return [
    { title: cap('date time'), cell: ({ datetime }) => timeText(datetime) },
    { title: cap('game type'), cell: gameOf },
    {
      title: cap('table'),
      cell: (item) => [translate(tourneyKindText(item.type) ?? 'Cash Game'), smallText(`#${idOf(item)}`)],
    },
    { title: cap('name'), cell: ({ name }) => nameOf(name) || '-' },
    currencyColumn(),
    {
      title: cap('prize'),
      isAmount: true,
      cell: (item) => ({ content: prize(item), opens: targetOf(item) }),
      total: winLoss,
    },
  ];
}

function roundColumns(gameId: number): Columns<'RoundsData'> {
  return [
    { title: cap('date time'), cell: ({ datetime }) => timeText(datetime) },
    { title: cap('game type'), cell: gameOf },
    { title: `${cap('round')} ID`, cell: ({ rid }) => (rid == null ? '-' : `#${rid}`) },
    currencyColumn(),
    {
      title: cap('win loss'),
      isAmount: true,
      cell: (item) => ({
        content: winLoss(item),
        opens: isJackpot(item)
          ? { view: 'jackpot', rid: item.rid }
          : { view: 'details', tid: item.tid, rid: item.rid, gameId },
      }),
      total: winLoss,
    },
  ];
}

function gemColumns(): Columns<'BuyGemsData'> {
  const quantity = ({ gemsAmount }: { gemsAmount: number }) => checkNumCommas(gemsAmount);
  const price = ({ currAmt }: { currAmt: number }) => statementAmount(currAmt);
  return [
    { title: cap('date time'), cell: ({ date }) => timeText(date, LONG_TIME) },
    { title: cap('description'), cell: () => cap(TEXTS.purchaseGems) },
    { title: cap(TEXTS.quantity), isAmount: true, cell: quantity, total: quantity },
    { title: cap('win loss'), isAmount: true, cell: price, total: price },
  ];
}
