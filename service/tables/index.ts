import { GameType } from '../../src/app/GameType';
import { sameId } from '../../src/app/ids';
import type { Id } from '../../src/wire/basics';
import { createBots } from '../bots';
import { fieldsOf, idOf, sealedOf } from '../fields';
import { buyInAt, type Table } from '../model';
import type { ClientSocket, Sockets } from '../sockets';
import type { Rooms, World } from '../world';
import { dealers } from './dealers';
import { createRoom, type Person, type Room } from './room/room';
import type { Rounds } from './room/rounds';

/** The time for which a table remembers with how many chips a player has left it. */
const chipsRememberedMs = 30 * 60_000;

/** The running tables, for tournaments and tests as well as for the endpoints. */
export interface TableRooms extends Rooms {
  /** The room of a table; undefined when the table isn't open. */
  room(tableId: Id): Room | undefined;
  /** Lets players into a tournament's table, until the returned function closes it. */
  add(room: Room): () => void;
}

/**
 * Opens a room for every table of the world whose game has a dealer. The rooms of a game share one socket path, "/" and
 * their `table.rules.machine` ("/g1"). To come in, a player shows his table pass with "joinTable"; only a tournament's
 * table needs none.
 */
export function attachTables(world: World, sockets: Sockets): TableRooms {
  const rooms = new Map<string, Room>();
  const bots = createBots(world);

  for (const table of world.tables.values()) {
    const deal = dealers[table.gameId];
    if (!deal) continue;
    const room = createRoom({ world, table, deal, announce: (win) => sockets.info.emit('jackpotWin', [win]) });
    rooms.set(String(table.id), room);
    bots.keep(room);
  }

  for (const machine of new Set([...rooms.values()].map(({ table }) => table.rules.machine))) {
    sockets.open<Record<string, unknown[]>, Record<string, unknown[]>>(`/${machine}`).on('connection', welcome);
  }

  /** Serves a new connection, which speaks for one player at one table from its "joinTable" on. */
  function welcome(socket: ClientSocket<Record<string, unknown[]>, Record<string, unknown[]>>): void {
    let joined: { room: Room; person: Person } | undefined;
    const line = {
      send: (event: string, args: unknown[]) => void socket.emit(event, ...args),
      close: () => void socket.disconnect(true),
    };

    socket.onAny((event: string, ...args: unknown[]) => {
      try {
        if (event === 'joinTable' && !joined) join(args[0], args[1]);
        else if (joined?.person.line === line) joined.room.hear(joined.person, event, args);
      } catch (error) {
        console.error(event, error);
      }
    });
    socket.on('disconnect', () => joined?.room.lose(joined.person, line));

    function join(tableId: unknown, token: unknown): void {
      const entry = admit(tableId, token);
      if (entry)
        joined = { room: entry.room, person: entry.room.join(entry.account, entry.clubId, line, entry.isBack) };
      // The code says that the player isn't let in.
      else line.send('joinResult', [{ code: '00-04-002' }]);
    }
  }

  /** Returns who may come in, and where; undefined when the player may not. */
  function admit(tableId: unknown, sent: unknown) {
    const token = fieldsOf(sent);
    const pass = world.pass('table', sealedOf(token.token));
    const room = rooms.get(String(idOf(tableId)));
    // Video poker's clients name no session: there the pass alone proves the player, while he is logged in.
    const holder = room?.table.gameId === GameType.videoPoker && world.account(pass?.uid);
    const session = holder ? world.sessionsOf(holder)[0] : world.session(sealedOf(token._sessid));
    const isBack = Number(token.rebuild) === 1;
    const account = world.account(session?.uid);
    // A tournament's table needs no pass: it is open to all of its club.
    if (room?.tourney) {
      const { clubId } = room.table;
      return account?.clubs.includes(clubId) ? { room, account, clubId, isBack } : undefined;
    }
    if (!pass || !account || !room || session?.uid !== pass.uid || !sameId(pass.tableId, room.table.id)) return;
    return { room, account, clubId: pass.clubId, isBack };
  }

  world.onSessionEnd(({ uid }, why) => {
    for (const { people } of rooms.values()) {
      const line = people.get(String(uid))?.line;
      if (line && why === 'elsewhere') line.send('removePreviousSession', []);
      line?.close();
    }
  });

  const seatOf = (tableId: Id, uid: Id) => rooms.get(String(tableId))?.people.get(String(uid))?.seat;
  const isOpen = (table: Table) => rooms.has(String(table.id));

  return {
    room: (tableId) => rooms.get(String(tableId)),
    add(room) {
      rooms.set(String(room.table.id), room);
      return () => {
        rooms.delete(String(room.table.id));
        room.close();
      };
    },
    seated: (tableId) => rooms.get(String(tableId))?.seats.filter(Boolean).length,
    seatOf(tableId, uid) {
      const seat = seatOf(tableId, uid);
      const room = rooms.get(String(tableId));
      return seat && room && { seatId: seat.seatId, wallet: room.toAmount(seat.wallet + seat.topUp) };
    },
    leftWith(tableId, uid) {
      const room = rooms.get(String(tableId));
      const departure = room?.leftWith.get(String(uid));
      return room && departure && room.clock.now() - departure.at < chipsRememberedMs
        ? room.toAmount(departure.chips)
        : undefined;
    },
    seat(account, tableId) {
      const room = rooms.get(String(tableId));
      const seatId = room?.seats.findIndex((seat) => !seat) ?? -1;
      if (!room || seatId < 0) return;
      const { min } = buyInAt(room.table, seatId);
      if (!world.payFromTable(account, room.table, -min)) return;
      const line = { send: () => {}, close: () => {} };
      const person = room.join(account, room.table.clubId, line);
      room.sit(person, seatId, room.toChips(min));
      room.lose(person, line);
    },
    openTables: (uid) =>
      [...world.tables.values()]
        .filter((table) => isOpen(table) && seatOf(table.id, uid))
        .map((table) => ({ tableId: table.id, clubId: table.clubId, gid: table.gameId })),
    rounds: (tableId) => rooms.get(String(tableId))?.dealer.history.ids(),
    round: (roundId, viewer) => historyOf(roundId)?.record(roundId, viewer),
    flow: (roundId, viewer) => historyOf(roundId)?.flow(roundId, viewer),
    close() {
      for (const room of rooms.values()) room.close();
    },
  };

  /** The history in which a round stands: the number of a round begins with that of its table. */
  function historyOf(roundId: Id): Rounds | undefined {
    return rooms.get(String(Math.floor(Number(roundId) / 100_000)))?.dealer.history;
  }
}
