import { MainMode, StakesMode, SubMode } from '../../src/app/StakesMode';
import type { PlayerMoved } from '../../src/wire/tourney';
import { enterAsBot } from '../bots';
import { pick } from '../luck';
import type { Account } from '../model';
import { makeTable } from '../tableRules';
import { dealers } from '../tables/dealers';
import { createRoom, type Dealer, type Person, type Room } from '../tables/room/room';
import { type Entrant, type Event, type EventTable, isBetweenHands, remaining, seatsOf } from './event';
import { entrantsAt, hostOf, levelOf, voiceOf } from './host';
import { modeOf } from './plans';
import { aboutTables } from './words';

/** What a tournament needs of the service around it. */
export interface House {
  /** The next number for a table, which no other table has. */
  nextTableId(): number;
  /** Lets players in, until the returned function closes the table. */
  open(room: Room): () => void;
  /** Tells a player's client which table he was brought to. */
  tell(account: Account, move: PlayerMoved): void;
}

/** What the tables ask of the tournament that they belong to. */
export interface Director {
  mayDeal(table: EventTable): boolean;
  /** Does what is due when a table has ended a hand. */
  settle(table: EventTable): void;
}

/** The seconds for which a table that has ended still tells latecomers so. */
const afterglowSeconds = 120;

/** The tables of a tournament: who sits where, and who moves so that all are evenly filled. */
export function createFloor(event: Event, house: House, director: Director) {
  const { plan, world } = event;
  let tableCount = 0;

  function openTable(maxPersons = plan.seats): EventTable {
    // The stake of 1 stands in for those of the level, which `setStakes` writes into `item`.
    const record = makeTable(world, house.nextTableId(), event.clubId, plan.gameId, plan.currency, '1', { maxPersons });
    // With `isCSD`, players could pay to see everybody's hand.
    Object.assign(record.item, { name: plan.name, isInsurance: 0, isCSD: 0 });
    Object.assign(record.rules, { canWithdraw: 0, insurance: 0, roundTax: 0, isCSD: 0, jackpotEnable: 0 });
    setStakes(record);
    const deal = dealers[plan.gameId] as (room: Room) => Dealer;
    const room = createRoom({ world, table: record, deal, isTournament: true });
    const table: EventTable = { room, number: ++tableCount, isFinal: false, isDone: false, close: house.open(room) };
    room.tourney = hostOf(event, table, {
      mayDeal: () => director.mayDeal(table),
      settle: () => director.settle(table),
    });
    event.tables.push(table);
    return table;
  }

  /** Gives a table the stakes of the level, in the lobby's words. */
  function setStakes({ item }: Room['table']): void {
    const { smallAmount, bigAmount, ante, postAnte } = levelOf(event).current;
    const mainStake = bigAmount ? [smallAmount, bigAmount] : [smallAmount];
    item.forcedBet = mainStake.join('/');
    item.modeInfo = {
      mainMode: modeOf(plan) === StakesMode.blindsAndAntes ? MainMode.blinds : MainMode.ante,
      mainStake,
      subMode: ante ? SubMode.antes : postAnte ? SubMode.oneAnte : SubMode.nothing,
      subStake: ante || postAnte,
      // With `SubMode.oneAnte`, this names the player who pays it: 0 is the button.
      position: 0,
    };
  }

  function closeTable(table: EventTable): void {
    event.tables = event.tables.filter((other) => other !== table);
    voiceOf(table.room).all('tableClosed');
    table.room.clock.afterReal(afterglowSeconds, table.close);
  }

  /** The table with the fewest players that has a free seat. */
  function emptiest(except?: EventTable): EventTable | undefined {
    const candidates = event.tables.filter((table) => table !== except && table.room.seats.includes(undefined));
    return candidates.reduce<EventTable | undefined>(
      (least, table) => (least && playerCount(least) <= playerCount(table) ? least : table),
      undefined,
    );
  }

  /** Gives a player a seat, and leads him there; `from` is the table that he comes from. */
  function seat(entrant: Entrant, table = emptiest() ?? openTable(), from?: EventTable): void {
    const { room } = table;
    const { account } = entrant;
    const freeSeatIds = room.seats.flatMap((taken, seatId) => (taken ? [] : [seatId]));
    const person = account.isBot ? enterAsBot(room, account) : reserve(room, account);
    const seatId = pick(freeSeatIds, event.random);
    entrant.sitsAt = { table, seat: room.sit(person, seatId, entrant.chips) };
    if (account.isBot) return;
    const tid = room.table.id;
    entrant.move = {
      ...aboutTables(event),
      tid,
      to: tid,
      ...(from && { from: from.room.table.id }),
      instanceId: room.table.rules.machine,
      seatsPerTable: room.seats.length,
      user: { ucid: event.clubId, uid: account.uid },
      liveVideo: 0,
      isReEntry: !from && entrant.entries > 1 ? 1 : 0,
      tourneyTime: event.startsAt,
      gtdPrizeAmt: event.guarantee,
    };
    house.tell(account, entrant.move);
  }

  /** The player as a person at the table: he may watch there already, or his client is still to come. */
  function reserve(room: Room, account: Account): Person {
    const watching = room.people.get(String(account.uid));
    if (watching) return watching;
    const person = room.join(account, event.clubId, { send() {}, close() {} });
    person.line = undefined;
    return person;
  }

  /** Frees a player's seat; he keeps the chips. */
  function unseat(entrant: Entrant): void {
    const { sitsAt } = entrant;
    if (!sitsAt) return;
    entrant.chips = sitsAt.seat.wallet;
    entrant.sitsAt = undefined;
    sitsAt.table.room.unseat(sitsAt.seat);
  }

  function move(entrant: Entrant, to = emptiest(entrant.sitsAt?.table) ?? openTable()): void {
    if (!entrant.sitsAt) return;
    const { table, seat: oldSeat } = entrant.sitsAt;
    const say = voiceOf(table.room);
    say.to(oldSeat.person, 'switchTable');
    say.to(oldSeat.person, 'playerLeft', { uid: entrant.account.uid });
    unseat(entrant);
    seat(entrant, to, table);
    if (oldSeat.isSitOut)
      to.room.hear(to.room.people.get(String(entrant.account.uid)) as Person, 'gameControl', [{ command: 'sitOut' }]);
  }

  function dissolve(table: EventTable, to?: EventTable): void {
    for (const entrant of entrantsAt(event, table)) move(entrant, to);
    closeTable(table);
  }

  /** Whether tables wait for one another, because all who are left fit the final table, which has one seat more. */
  const isGatheringForFinal = () =>
    Boolean(plan.hasLargerFinal) &&
    event.isClosed &&
    event.tables.length > 1 &&
    remaining(event).length <= plan.seats + 1;

  return {
    seat,
    unseat,
    move,
    closeTable,
    isGatheringForFinal,

    /** Seats all players before the start. */
    seatAll(): void {
      const entrants = remaining(event);
      while (event.tables.length * plan.seats < entrants.length) openTable();
      const drawn = entrants.map((entrant) => ({ entrant, lot: event.random() })).sort((a, b) => a.lot - b.lot);
      for (const [n, { entrant }] of drawn.entries()) seat(entrant, event.tables[n % event.tables.length]);
    },

    raiseStakes(): void {
      for (const { room } of event.tables) {
        setStakes(room.table);
        voiceOf(room).all('levelUp', levelOf(event));
      }
    },

    /**
     * Moves players from a table that is between two hands to emptier ones. The table is closed if it has the fewest
     * players and the others have room for them. A larger final table takes everybody as soon as it can begin.
     */
    balance(table: EventTable): void {
      const { tables } = event;
      if (isGatheringForFinal()) {
        if (!tables.every(isBetweenHands)) return;
        const oldTables = [...tables];
        const final = openTable(plan.seats + 1);
        for (const each of oldTables) dissolve(each, final);
        return;
      }
      const players = tables.reduce((sum, each) => sum + playerCount(each), 0);
      const isSmallest = tables.every((other) => playerCount(other) >= playerCount(table));
      if (tables.length > 1 && isSmallest && players <= (tables.length - 1) * plan.seats) dissolve(table);
      for (let to = emptiest(table); to && playerCount(table) > playerCount(to) + 1; to = emptiest(table)) {
        const entrants = entrantsAt(event, table);
        move(pick(entrants, event.random), to);
      }
    },
  };
}

const playerCount = (table: EventTable) => seatsOf(table).length;
