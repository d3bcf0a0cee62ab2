import type { GameId } from '../../src/wire/basics';
import type { ReplyOf } from '../../src/wire/http';
import type { Booking } from './bookings';
import { type BookLine, GEMS, gameOf, grouped, ofKind, played, sumOf, timeOf, tourneyFieldsOf } from './lines';

type Report = ReplyOf<'getReportItems.php'>;

/** The number under which this report counts all tournaments as one game. */
const TOURNAMENTS = 888;

/**
 * The report on one day of a player: the result of each game and of each table, gems that he bought, and tournaments.
 */
export function dayReport(lines: Booking[]): Report {
  /** The number of the game under which the report counts a line. */
  const countedAs = (line: ReturnType<typeof played>[number]) =>
    line.kind === 'tourney' ? TOURNAMENTS : gameOf(line).gid;
  return {
    games: grouped(played(lines), countedAs).map((game) => ({
      gameID: countedAs(game[0]),
      result: sumOf(game).toLocaleString('en-US'),
    })),
    items: [...grouped(ofKind(lines, 'round'), ({ place }) => place).map(stay), ...ofKind(lines, 'gems').map(purchase)],
    tourneys: ofKind(lines, 'tourney').map(entry),
  };
}

/** The time of day, "07:04". */
const clockOf = (ms: number) => timeOf(ms).slice(11);

/** The item for a table, from all rounds that the player has played there on this day. */
function stay(rounds: [BookLine<'round'>, ...BookLine<'round'>[]]): Report['items'][number] {
  const [{ place, at }] = rounds;
  const length = new Date((rounds.at(-1)?.at ?? at) - at).toISOString().slice(11, 16);
  const { gameId: gameID, tableId: tableID, name, stake: forcedBet } = place;
  return { gameID, tableID, name, forcedBet, startTime: clockOf(at), gameLength: length, result: sumOf(rounds) };
}

/** The item for a purchase of gems; `tbExResult` is the price, which the statement shows. */
function purchase({ at, gems, cents }: BookLine<'gems'>): Report['items'][number] {
  const noTable = { tableID: 0, name: '', forcedBet: '', gameLength: '' };
  return { ...noTable, gameID: GEMS, startTime: clockOf(at), result: cents / 100, gems, tbExResult: cents / 100 };
}

/** What the report says of one booking for a tournament. */
function entry(line: BookLine<'tourney'>): Report['tourneys'][number] {
  const { name, gameId, speed = 0, buyIn = 0, guaranteed = 0, pool = 0, entries = 0, ticketWorth = 0 } = line.tourney;
  return {
    ...tourneyFieldsOf(line),
    // A result names the tournament for which a ticket was won, a registration the one in which its ticket was won.
    ...(line.other && { [line.move === 'result' ? 'targetID' : 'satelliteID']: line.other.tyid }),
    tyName: name.En,
    gameID: gameId as GameId,
    speed,
    buyIn,
    gtdPrizeAmt: guaranteed,
    totalPool: pool,
    isSatellite: ticketWorth ? 1 : 0,
    satTicketAmt: ticketWorth,
    totalEntries: entries,
    myRank: line.rank ?? 0,
    prize: line.cents / 100,
  };
}
