import { sameId } from '../../src/app/ids';
import type { GameId } from '../../src/wire/basics';
import type { RoundRecord } from '../../src/wire/http/inGame';
import type { Booking } from '../books/bookings';
import { dayReport } from '../books/dayReport';
import {
  type BookLine,
  dayOf,
  gameOf,
  grouped,
  ofKind,
  played,
  sumOf,
  ticketsOf,
  timeOf,
  tourneyFieldsOf,
} from '../books/lines';
import type { Account } from '../model';
import type { Backend, Endpoints } from './call';

/** A request for a part of a player's statement. `aof` is "1" for tables where players go all in or fold. */
interface Question {
  account: Account;
  fields: { cid?: string; date?: string; gid?: string; aof?: string };
}

/** The endpoints of the statements, which are the player's own books, added up by day, by game and by table. */
export function statement({ world }: Backend): Endpoints {
  const allLines = ({ account, fields }: Question) => world.books.of(account, fields.cid ?? '');
  const ofDay = (call: Question) => allLines(call).filter(({ at }) => dayOf(at) === call.fields.date);
  const ofGame = (call: Question) =>
    played(ofDay(call)).filter((line) => {
      const { gid, aof } = gameOf(line);
      return sameId(gid, call.fields.gid) && aof === Number(call.fields.aof ?? 0);
    });

  /** The sum of some lines as the rows for games, tables and rounds tell it, and the jackpot tickets that were used. */
  const sumFields = ({ account }: Question, lines: Booking[]) => ({
    currType: account.currency,
    currAmt: sumOf(lines),
    usedJPTicket: ticketsOf(ofKind(lines, 'jackpot')),
  });

  /** The row for a stretch of time: what was paid in and out, and what games, tournaments and gems came to. */
  function period({ account }: Question, lines: Booking[]) {
    const moved = ofKind(lines, 'transfer').filter(({ status }) => !status);
    const deposit = sumOf(moved.filter(({ cents }) => cents > 0));
    const withdraw = Math.abs(sumOf(moved.filter(({ cents }) => cents < 0)));
    return { currType: account.currency, deposit, withdraw, winloss: sumOf(played(lines)) };
  }

  /**
   * The number of rounds, and of the tickets that tournaments have brought. The jackpot is a game of its own here: each
   * bet on it counts as one more round.
   */
  const counts = (lines: Booking[]) => ({
    rounds: ofKind(lines, 'round', 'jackpot').length,
    tickets: ticketsOf(ofKind(lines, 'tourney').filter(({ move }) => move === 'result')),
  });

  /** The endpoint that lists the deposits of a day, or its withdrawals. */
  const transfers = (isDeposit: boolean) => (call: Question) => ({
    items: ofKind(ofDay(call), 'transfer')
      .filter(({ cents }) => cents > 0 === isDeposit)
      .map(({ at, cents, status }) => ({
        datetime: timeOf(at),
        type: isDeposit ? 0 : 1,
        status: status ? { pending: 0, failed: -1 }[status] : 1,
        currAmt: Math.abs(cents) / 100,
      })),
  });

  return {
    'web/getTotalData.php': (call) => {
      const days = new Map(grouped(allLines(call), ({ at }) => dayOf(at)).map((day) => [dayOf(day[0].at), day]));
      const dates = [...new Set([dayOf(Date.now()), ...days.keys()])].sort().reverse();
      const items = dates.map((date) => ({ startDate: `${date} 00:00`, ...period(call, days.get(date) ?? []) }));
      return { items, total: period(call, allLines(call)) };
    },

    'web/getWinLossByGame.php': (call) => {
      const lines = played(ofDay(call));
      const items = grouped(lines, gameOf)
        .map((game) => ({
          date: call.fields.date ?? '',
          ...gameOf(game[0]),
          ...counts(game),
          ...sumFields(call, game),
        }))
        .sort((a, b) => a.gid - b.gid || a.aof - b.aof);
      return { items, total: { ...counts(lines), ...sumFields(call, lines) } };
    },

    'web/getTableData.php': (call) => {
      const lines = ofKind(ofGame(call), 'round', 'jackpot', 'tourney');
      // Each table and each tournament has a row. Tables have `type` 0. Their game is told as `betType`, since the
      // `gid` of a bet on the jackpot is that of jackpots.
      const placeOf = (line: (typeof lines)[number]) =>
        line.kind === 'tourney'
          ? { type: line.tourney.type, tyid: line.tourney.tyid, name: line.tourney.name, betType: 0 }
          : { type: 0 as const, tid: line.place.tableId, name: line.place.name, betType: line.place.gameId };
      const items = grouped(lines, placeOf).map((table) => ({
        ...placeOf(table[0]),
        ...gameOf(table[0]),
        ...sumFields(call, table),
        datetime: timeOf(table[0].at),
        payupDate: dayOf(table[0].at),
        tickets: ticketsOf(ofKind(table, 'tourney')),
        winloss: sumOf(table),
      }));
      return { items: items.reverse(), total: sumFields(call, lines) };
    },

    'web/getRoundsData.php': (call) => {
      const lines = ofKind(ofGame(call), 'round', 'jackpot').filter(({ place }) =>
        sameId(place.tableId, call.fields.tid),
      );
      const items = lines.map((line) => ({
        ...gameOf(line),
        ...sumFields(call, [line]),
        datetime: timeOf(line.at),
        betType: line.place.gameId,
        tid: line.place.tableId,
        rid: line.roundId,
      }));
      return { items: items.reverse(), total: sumFields(call, lines) };
    },

    'web/getBuyGemsData.php': (call) => {
      const lines = ofKind(ofDay(call), 'gems');
      const items = lines.map(({ at, gems, cents }) => ({ date: timeOf(at), gemsAmount: gems, currAmt: cents / 100 }));
      return { items, total: { gemsAmount: lines.reduce((sum, { gems }) => sum + gems, 0), currAmt: sumOf(lines) } };
    },

    'web/getDepositData.php': transfers(true),
    'web/getWithdrawData.php': transfers(false),

    'web/getTournamentDetails.php': (call) => ({
      items: ofKind(ofDay(call), 'tourney')
        .filter(({ tourney }) => sameId(tourney.tyid, call.fields.tyid))
        .map((line) => ({ ...tourneyFieldsOf(line), tyName: line.tourney.name, currAmt: line.cents / 100 })),
    }),

    'web/getJackpotDetails.php': (call) => {
      const lines = ofKind(allLines(call), 'round', 'jackpot').filter(({ roundId }) =>
        sameId(roundId, call.fields.rid),
      );
      const cards = JSON.stringify(ownCards(ofKind(lines, 'round')[0]?.record));
      const outcome = ({ place, prize }: BookLine<'jackpot'>) => ({
        gid: place.gameId as GameId,
        prize: prize ?? ('' as const),
        cards,
      });
      return { items: ofKind(lines, 'jackpot').map(outcome) };
    },

    'getReportItems.php': (call) => dayReport(ofDay(call)),
  };
}

/**
 * The player's hand, and the cards in the middle where there are some. The hand is in `selfCards` at the hold'em
 * family, in `levelCards` at games with tiers, and in `cards` at the others.
 */
function ownCards(record: RoundRecord | undefined): number[][] {
  const {
    selfCards,
    levelCards,
    cards = [],
    commonCards = [],
  } = record?.players.find(({ detail }) => detail.isSelf)?.detail ?? {};
  const hand = selfCards ?? levelCards ?? cards.map((card) => (typeof card === 'number' ? card : card.alias));
  return [hand, commonCards].filter((group) => group.length);
}
