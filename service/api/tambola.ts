import { randomUUID } from 'node:crypto';
import Big from 'big.js';
import { sameId } from '../../src/app/ids';
import { format_date } from '../../src/app/texts/dates';
import type { TambolaReportItem, TicketCard } from '../../src/wire/http/tambola';
import { wholeNumberOf } from '../fields';
import { type Account, ClubId } from '../model';
import { Refusal } from '../refusal';
import type { Buyer, Room } from '../tambola/room';
import { makeCard } from '../tambola/rules';
import { CLOCK_AHEAD_MS, listed, liveInfo, reportItem, resultDetail } from '../tambola/telling';
import { type Backend, done, type Endpoints } from './call';

/** The number of rounds on a page of the statement. */
const PAGE_ITEMS = 10;
const MOST_OFFERED = 48;
/** The number of the latest tickets offered to a player that he can still buy. */
const OFFERS_KEPT = 2000;

/**
 * The endpoints of tambola: its rooms, tickets, second chance and statement. Two names begin with a slash, as clients
 * send them.
 */
export function tambola({ hall }: Backend): Endpoints {
  /** The tickets from which each player can choose, by their hashes. */
  const offers = new Map<Account, Map<string, TicketCard>>();

  function existingRoom(tid: string | undefined): Room {
    const room = hall.room(tid);
    if (!room) throw new Refusal(3200, 'There is no such room.');
    return room;
  }

  /** The player as a buyer, who pays with his credit in one of his clubs. */
  function buyer(account: Account, ucid = ''): Buyer {
    if (!account.clubs.some((id) => sameId(id, ucid))) throw new Refusal(1003, 'You are no member of this club.');
    return { account, ucid };
  }

  /** The finished rounds for which the player had tickets. */
  const roundsOf = (account: Account) =>
    hall
      .rooms()
      .flatMap((room) =>
        room.played.filter((round) => room.ticketsOf(account, round).length).map((round) => ({ room, round })),
      );

  return {
    '/tambola/getTambolaTables.php': ({ account, fields }) => {
      const tables = sameId(fields.cid, ClubId.globalLobby) ? hall.rooms().map((room) => listed(room, account)) : [];
      const ranges = [...new Map<number, number>(tables.map(({ rangeType, price }) => [rangeType, price]))];
      return { ranges, tables, Jackpot: Object.fromEntries(ranges.map(([group]) => [group, 0])) };
    },
    'tambola/getLiveInfo.php': ({ account, fields }) => liveInfo(existingRoom(fields.tid), account),

    'tambola/randomTickets.php': ({ account, fields }) => {
      existingRoom(fields.tid);
      const length = Math.min(wholeNumberOf(fields.num) ?? 0, MOST_OFFERED);
      const tickets = Array.from({ length }, () => ({ hash: randomUUID(), card: makeCard(hall.random) }));
      const offered = [...(offers.get(account) ?? []), ...tickets.map(({ hash, card }) => [hash, card] as const)];
      offers.set(account, new Map(offered.slice(-OFFERS_KEPT)));
      return { tickets };
    },
    'tambola/buyTickets.php': ({ account, fields, record }) => {
      const room = existingRoom(fields.tid);
      const hashes = [...new Set(Object.values(record('tickets')))];
      const offered = offers.get(account);
      const chosen = hashes.map((hash) => offered?.get(hash)).filter((card) => card !== undefined);
      // Besides the tickets that the player has chosen, he can buy a number of any others.
      const others = wholeNumberOf(fields.num) ?? 0;
      const gone = { errCode: 3207, errMsg: 'A ticket that you chose is no longer on offer.' };
      if (hashes.length && !chosen.length && !others) throw new Refusal(gone.errCode, gone.errMsg);
      room.buy(buyer(account, fields.ucid), chosen, others);
      for (const hash of hashes) offered?.delete(hash);
      // The reply has an error for each chosen ticket that is gone.
      return { rid: room.onSale.rid, items: hashes.slice(chosen.length).map(() => gone) };
    },
    'tambola/cancelTickets.php': ({ account, fields }) => {
      existingRoom(fields.tid).cancel(account, fields.rid);
      return done;
    },

    // The second chance: a player who lacked one number pays for one more ball.
    'tambola/extraBet.php': ({ account, fields }) => {
      const room = existingRoom(fields.tid);
      const { ball, cents } = room.reveal(buyer(account, fields.ucid), fields.rid);
      return { ball, winAmount: room.money(account, cents) };
    },
    'tambola/giveup.php': ({ account, fields }) => {
      const chance = existingRoom(fields.tid).chanceOf(account);
      if (chance) chance.isOver = true;
      return done;
    },

    '/tambola/getTambolaReportItems.php': ({ account, fields }) => {
      const items = roundsOf(account)
        .filter(({ room, round }) => room.ticketsOf(account, round)[0]?.buyer?.ucid === fields.cid)
        // A day of the statement begins at half past two in the morning: to find today's date, clients take
        // `CLOCK_AHEAD_MS` off the present time as well.
        .filter(
          ({ room, round }) =>
            format_date(room.realTimeOf(round.startsAt) - CLOCK_AHEAD_MS, 'YYYY-MM-DD') === fields.date,
        )
        .map(({ room, round }) => reportItem(room, round, account))
        .sort((a, b) => b.time.localeCompare(a.time));
      const first = ((wholeNumberOf(fields.page) || 1) - 1) * PAGE_ITEMS;
      return { sum: summary(items), items: items.slice(first, first + PAGE_ITEMS) };
    },
    'tambola/getResultDetail.php': ({ account, fields }) => {
      const found = roundsOf(account).find(({ round }) => sameId(round.rid, fields.rid));
      if (!found) throw new Refusal(3208, 'You have not played this round.');
      return resultDetail(found.room, found.round, account);
    },
  };
}

/** The sums above the rounds of a day's statement. A ball of the second chance (`extra`) costs as much as a ticket. */
function summary(items: TambolaReportItem[]) {
  const total = (amountOf: (item: TambolaReportItem) => Big.BigSource) =>
    items.reduce((sum, item) => sum.plus(amountOf(item)), Big(0));
  const stake = total(({ price, ticketQty, extra }) => Big(price).times(ticketQty + Object.keys(extra).length));
  const winLoss = total((item) => item.winLoss);
  return {
    stake: stake.toNumber(),
    winLoss: winLoss.toNumber(),
    winAmount: stake.plus(winLoss).toNumber(),
    ticketQty: total((item) => item.ticketQty).toNumber(),
    rounds: items.length,
    pages: Math.ceil(items.length / PAGE_ITEMS),
    pageItems: PAGE_ITEMS,
  };
}
