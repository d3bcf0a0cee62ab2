import { TourneyKind } from '../../src/app/GameType';
import { Breaks, JoinStatus } from '../../src/tourney/words/stages';
import type { EventDetail, FullTourneyData, RankedPlayer, Tourney, TourneyDetails } from '../../src/wire/tourney';
import { timeOf } from '../books/lines';
import type { Account } from '../model';
import { exchangeRates } from '../world';
import {
  chipsOf,
  type Entrant,
  type Event,
  entriesOf,
  isStillIn,
  levelLeft,
  levelMs,
  poolOf,
  prizesIn,
  remaining,
  seatsOf,
  stageOf,
  standings,
  untilBreak,
  wallTimeAfter,
} from './event';
import { levelOf } from './host';
import { greatestDraw, shares } from './payouts';
import { feeAt, modeOf, ticketOf } from './plans';
import { entriesLeft, unregistrationStopMinutes } from './register';

/* A tournament as the client hears of it. Many numbers go out as text, as servers send them. */

const namesOf = ({ plan }: Event) => ({ En: plan.name, Zh: plan.name });
const breakModeOf = ({ plan }: Event) => (plan.breaks ? Breaks.AfterStart : Breaks.Never);

function priceOf({ plan }: Event, { currency }: Account) {
  // The first price holds before the start, the others from the first level to the tenth.
  const steps = plan.isPricedByLevel ? Array.from({ length: 11 }, (_, step) => step) : [];
  const byLevel = (price: (step: number) => number) => ({ reg: steps.map(price), reEntry: steps.map(price) });
  return {
    buyIn: String(plan.buyIn),
    tax: String(plan.fee),
    isLvTax: plan.isPricedByLevel ? 1 : 0,
    lvBuyIn: byLevel(() => plan.buyIn),
    lvTax: byLevel((step) => feeAt(plan, step)),
    tbExCode: plan.currency,
    tbExRate: exchangeRates[plan.currency] ?? 1,
    userExCode: currency,
    userExRate: exchangeRates[currency] ?? 1,
  };
}

function joinStatusOf(entrant: Entrant | undefined) {
  if (!entrant) return JoinStatus.NotEntered;
  return isStillIn(entrant) ? JoinStatus.Entered : JoinStatus.Eliminated;
}

/** A tournament as lists show it to a player. */
export function listed(event: Event, account: Account): Tourney {
  const { plan, phase, startsAt, endedAt } = event;
  const ownEntry = event.entrants.get(account.uid);
  const secondsToStart = Math.round((startsAt - Date.now()) / 1000);
  const lateEntrySeconds = (plan.lateLevels * levelMs(event) - event.played) / 1000 / event.world.speed;
  return {
    ...priceOf(event, account),
    tyid: String(event.tyid),
    name: plan.name,
    type: plan.type,
    gameID: plan.gameId,
    stage: stageOf(event),
    joinStatus: joinStatusOf(ownEntry),
    speed: String(plan.speed),
    gtdPrizeAmt: String(event.guarantee),
    totalPool: String(poolOf(event)),
    ...(plan.type === TourneyKind.spng && { maxPrize: plan.buyIn * greatestDraw }),
    isSatellite: plan.target ? 1 : 0,
    satTicketAmt: plan.target ? ticketOf(plan.target) : 0,
    entries: entriesOf(event),
    players: event.entrants.size,
    maxPlayers: plan.maxPlayers,
    bullets: plan.bullets,
    tourneyTime: timeOf(startsAt),
    endTime: endedAt ? timeOf(endedAt) : null,
    leftTime: phase === 'open' || phase === 'seating' ? Math.max(0, secondsToStart) : Math.min(-1, secondsToStart),
    lateEntryLeftTime: event.isClosed ? 0 : Math.round(lateEntrySeconds),
    // Where an entry is worth one bullet only, players read this number as minutes.
    lateEntryLevel: plan.lateLevels * (plan.bullets > 1 ? 1 : plan.levelMinutes),
  };
}

function details(event: Event, account: Account, satellites: Event[]): TourneyDetails {
  const { plan, target } = event;
  const { timeChips } = plan;
  const ownEntry = event.entrants.get(account.uid);
  return {
    ...listed(event, account),
    balanceBullets: ownEntry?.bullets ?? plan.bullets,
    balanceEntryTimes: entriesLeft(event, ownEntry),
    chips: plan.chips,
    minEntry: plan.startsEvery ? 2 : plan.maxPlayers,
    seatsPerTable: plan.seats,
    ftSeat: plan.hasLargerFinal ? 1 : 0,
    reEntryTimes: plan.reEntries,
    redeemAllBullets: plan.lateLevels + 1,
    // With 999 the player can't unregister at all. Where no start is set, the end of unregistration stays a day away.
    stopUnregistrationTime: ownEntry?.hasWonSeat
      ? 999
      : timeOf(
          plan.startsEvery ? event.startsAt - unregistrationStopMinutes(event) * 60_000 : Date.now() + 24 * 3_600_000,
        ),
    levelDuration: plan.levelMinutes,
    level: event.level,
    // A player who loses his connection (DC) gets no extra time for it.
    isDCProtect: 0,
    dcCoverage: 0,
    dcDuration: 0,
    isTimeChips: timeChips ? 1 : 0,
    startTimeChips: [timeChips?.first ?? 0],
    timeChipSec: timeChips?.seconds ?? 0,
    topupTimeChips: 1,
    topupTimeChipLevels: timeChips?.everyLevels ?? 0,
    finalTableTimeChips: timeChips?.finalTable ?? 0,
    maxTimeChips: timeChips?.most ?? 0,
    breakMode: breakModeOf(event),
    breakDuration: plan.breaks?.lasts ?? 0,
    breakInterval: plan.breaks?.every ?? 0,
    satellites: satellites.map((each) => ({
      ...priceOf(each, account),
      tyid: String(each.tyid),
      time: timeOf(each.startsAt),
      type: each.plan.type,
      name: namesOf(each),
    })),
    targetTourneyID: String(target?.tyid ?? 0),
    targetTourneyName: target?.plan.name ?? '',
    targetTourneyType: target?.plan.type ?? TourneyKind.mtt,
    liveVideo: '0',
  };
}

/** A tournament with its players, prizes and blinds, as its own page shows it to a player. */
export function detailOf(event: Event, account: Account, satellites: Event[]): EventDetail {
  const rank: Record<string, RankedPlayer[]> = {};
  /** The number of players who stand better than the next ones. */
  let ahead = 0;
  for (const place of standings(event)) {
    rank[ahead + 1] = place.map((entrant) => {
      const { uid, name, head } = entrant.account;
      const { entries, bullets: balanceBullets, prize } = entrant;
      return {
        uid: String(uid),
        name,
        head,
        entries,
        // The place again, but counted from 0.
        rank: ahead,
        balanceChips: chipsOf(entrant),
        balanceBullets,
        prize: prize?.amount ?? 0,
      };
    });
    ahead += place.length;
  }
  return {
    tourney: details(event, account, satellites),
    rank: ahead ? rank : [],
    // "t" marks a seat in the target tournament.
    prize: prizesIn(event).map(({ amount, isTicket }, n) => (isTicket ? [n + 1, 1, 't'] : [n + 1, amount, ''])),
    prizePool: shares
      .filter(([from]) => from <= event.plan.maxPlayers)
      .map(([from, percent], n) => {
        const upTo = Math.min(event.plan.maxPlayers, (shares[n + 1]?.[0] ?? Number.POSITIVE_INFINITY) - 1);
        return { range: `${from} - ${upTo}`, num: percent.length };
      }),
    blind: event.blinds,
    noBuyInDevice: { iOS: 0, android: 0, other: 0 },
  };
}

/** What a client needs to know of the event to open one of its tables. */
export function aboutTables(event: Event) {
  const { plan } = event;
  return {
    tyid: String(event.tyid),
    gameId: plan.gameId,
    name: JSON.stringify(namesOf(event)),
    type: plan.type,
    isBullets: plan.bullets > 1,
    chips: plan.chips,
    waitStakeSec: 15,
    mode: modeOf(plan),
    seatsPerTable: plan.seats,
    breakMode: breakModeOf(event),
  } as const;
}

/** The live data of a tournament, which goes every second to the pages and tables that want it. */
export function liveData(event: Event): FullTourneyData {
  const { pause, entrants, plan } = event;
  const last = event.tables.at(-1)?.room;
  return {
    ...aboutTables(event),
    ...levelOf(event),
    tables: event.tables.map((table) => {
      const users = seatsOf(table).map(({ person, wallet }) => ({
        userName: person.account.name,
        balanceChips: wallet,
      }));
      const stacks = users.length ? users.map(({ balanceChips }) => balanceChips) : [0];
      const { id, rules } = table.room.table;
      return {
        tid: String(id),
        name: String(table.number),
        instanceId: rules.machine,
        currentPlayer: users.length,
        maxCredit: Math.max(...stacks),
        minCredit: Math.min(...stacks),
        users,
      };
    }),
    lastTable: { tid: String(last?.table.id ?? 0), seatsPerTable: last?.seats.length ?? plan.seats },
    totalEntries: entriesOf(event),
    totalReEntries: entriesOf(event) - entrants.size,
    totalPlayers: entrants.size,
    currentPlayers: remaining(event).length,
    lateRegistrations: event.lateEntries,
    // This is 0 while the level's clock runs.
    levelRemainTime: pause?.endsAt || event.phase !== 'running' ? Math.round(levelLeft(event) / event.world.speed) : 0,
    nextBreakTime: plan.breaks && !pause ? wallTimeAfter(event, untilBreak(event)) : 0,
  };
}
