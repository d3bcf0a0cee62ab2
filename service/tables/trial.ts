import type { PollPlayer } from '../../src/wire/betting';
import { botCredit, createBots } from '../bots';
import { addClubs } from '../clubs';
import { type Account, buyInAt, type Table } from '../model';
import { createWorld, type World } from '../world';
import { dealers } from './dealers';
import { createRoom, type Person, type Room } from './room/room';

/**
 * One table without sockets, in a time that `room.clock.skip` moves on: for tests, and to deal the rounds that the
 * player "veteran" has in his statement from the start.
 */
export interface Trial {
  world: World;
  room: Room;
  /**
   * Lets a player come to the table; one without any credit gets 10,000 in his currency. With `isBack`, his client says
   * that it comes back.
   */
  enter(acc: string, isBack?: boolean): Guest;
}

/** A player at the table, who does nothing by himself. */
export interface Guest {
  account: Account;
  person: Person;
  /** All events that the player was told, the latest last. */
  heard: { event: string; args: unknown[] }[];
  /** The first argument of the latest event of this name; undefined when there was none. */
  // biome-ignore lint/suspicious/noExplicitAny: the tests compare payloads
  last(event: string): any;
  send(event: string, ...args: unknown[]): void;
  /** Lets the time run until the table asks this player for a move, and makes it. */
  act(command: string, amount?: number | string): void;
  sit(seatId: number, amount?: number): void;
  loseLine(): void;
}

/**
 * The sum of all players' chips and credit and of the house's chips, less the credit with which bots begin. No hand may
 * change it. It is right while no bet lies on the table, and only where the table has the currency of the players.
 */
export function wealth({ world, room }: Trial): number {
  const credits = [...world.accounts.values()].map((account) =>
    room.toChips(world.credit(account, room.table.clubId) - (account.isBot ? botCredit : 0)),
  );
  const seats = room.seats.map((seat) => (seat?.wallet ?? 0) + (seat?.topUp ?? 0));
  return [...credits, ...seats, room.house].reduce((sum, each) => sum + each, 0);
}

/** Opens the first table that `find` accepts, in a world of its own. */
export function openTrial(
  find: (table: Table) => boolean,
  options: { bots?: boolean; isTournament?: boolean } = {},
): Trial {
  const world = createWorld({ seed: 1 });
  addClubs(world);
  const table = [...world.tables.values()].find(find);
  const deal = table && dealers[table.gameId];
  if (!deal) throw new Error('There is no such table.');
  const room = createRoom({ world, table, deal, isTournament: options.isTournament });
  if (options.bots) createBots(world).keep(room);

  function enter(acc: string, isBack = false): Guest {
    const account = world.accountNamed(acc) ?? world.addAccount({ acc });
    if (!account.credits.size) world.change(account, room.table.clubId, 10_000);
    const heard: Guest['heard'] = [];
    const line = { send: (event: string, args: unknown[]) => void heard.push({ event, args }), close: () => {} };
    const person = room.join(account, room.table.clubId, line, isBack);
    const send = (event: string, ...args: unknown[]) => room.hear(person, event, args);
    let answered = 0;

    function untilAsked(): void {
      const isAsked = () => {
        const index = heard.findLastIndex(({ event }) => event === 'pollPlayer');
        const poll = heard[index]?.args[0] as PollPlayer | undefined;
        return index >= answered && poll?.seatId === person.seat?.seatId;
      };
      room.clock.skip(isAsked);
      if (!isAsked()) throw new Error(`The table never asked ${acc}.`);
    }

    return {
      act(command, amount) {
        untilAsked();
        answered = heard.length;
        send('gameControl', { command, amount });
      },
      account,
      person,
      heard,
      last: (event) => heard.findLast((said) => said.event === event)?.args[0],
      send,
      sit(seatId, amount = buyInAt(room.table, seatId).min) {
        const { min, max } = buyInAt(room.table, seatId);
        const seat = { uid: account.uid, tableId: room.table.id, clubId: room.table.clubId, seatId };
        const token = world.grant({ kind: 'buyIn', ...seat, isTopUp: false, min, max });
        send('gameControl', { command: 'takeSeat', seatId, buyAmount: amount, token });
      },
      loseLine: () => room.lose(person, line),
    };
  }

  return { world, room, enter };
}
