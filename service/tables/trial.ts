import type { PollPlayer } from '../../src/wire/betting';
import { createBots, fullPurse } from '../bots';
import { addClubs } from '../clubs';
import { type Account, buyInAt, type Table } from '../model';
import { createWorld, type World } from '../world';
import { dealers } from './dealers';
import { createRoom, type Person, type Room } from './room/room';

/** One table without sockets, in a time that `room.clock.skip` moves on: for tests, and to play a made-up past. */
export interface Trial {
  world: World;
  room: Room;
  enter(acc: string, isBack?: boolean): Guest;
}

/** A player whose client only listens. */
export interface Guest {
  account: Account;
  person: Person;
  heard: { event: string; args: unknown[] }[];
  /** The last arguments of an event; a test looks at them as they are. */
  // biome-ignore lint/suspicious/noExplicitAny: the tests compare payloads
  last(event: string): any;
  send(event: string, ...args: unknown[]): void;
  /** Lets the time run until the table asks this player, and answers. */
  act(command: string, amount?: number | string): void;
  /** Buys in and sits down. */
  sit(seatId: number, amount?: number): void;
  lose(): void;
}

/** All that players own, in chips, while no chip is in front of them. */
export function wealth({ world, room }: Trial): number {
  const purses = [...world.accounts.values()].map((account) =>
    room.toChips(world.credit(account, room.table.clubId) - (account.isBot ? fullPurse : 0)),
  );
  const seats = room.seats.map((seat) => (seat?.wallet ?? 0) + (seat?.topUp ?? 0));
  return [...purses, ...seats, room.house].reduce((sum, each) => sum + each, 0);
}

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
        const place = { uid: account.uid, tableId: room.table.id, clubId: room.table.clubId, seatId };
        const token = world.grant({ kind: 'buyIn', ...place, isTopUp: false, min, max });
        send('gameControl', { command: 'takeSeat', seatId, buyAmount: amount, token });
      },
      lose: () => room.lose(person, line),
    };
  }

  return { world, room, enter };
}
