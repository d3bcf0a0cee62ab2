import io from 'socket.io-client';
import { sameId } from '../../src/app/ids';
import type { ApiReply, Card, SeatId } from '../../src/wire/basics';
import type { BetCommand, PollPlayer } from '../../src/wire/betting';
import type { BankerEvents, Seats } from '../../src/wire/cardTable';
import type { HoldemEvents } from '../../src/wire/holdem';
import type { Endpoint, ReplyOf, RequestOf } from '../../src/wire/http';
import type { TableToken } from '../../src/wire/tableSocket';
import { ClubId } from '../model';

/**
 * A player without a screen, who logs in like everybody, joins a table and plays by a function: for tests, and to fill
 * a seat while somebody looks at the client.
 *
 *     const ann = await logIn('http://localhost:8080', 'ann');
 *     const table = await ann.join(101, { turn: ({ betLimit }) => ({ command: betLimit?.canCheck ? 'check' : 'call' }) });
 *     await table.sitDown(3);
 */
export interface Player {
  uid: number;
  clubId: number;
  /** Asks an endpoint; after the login, in the session of the player. */
  ask<E extends Endpoint>(endpoint: E, fields: RequestOf<E>): Promise<ReplyOf<E>>;
  join(tableId: number, play?: Play): Promise<TablePlayer>;
}

export interface Play {
  /** Returns the player's bet when it is his turn; without one his time runs out. */
  turn?: (poll: PollPlayer, table: TablePlayer) => BetCommand | undefined;
  hear?: (event: string, args: unknown[], table: TablePlayer) => void;
}

/** The events that `wait` knows: those of hold'em and its kin, and of the tables with a banker. */
type Events = HoldemEvents & Omit<BankerEvents<Card>, keyof HoldemEvents>;

export interface TablePlayer {
  token: TableToken;
  seatId?: SeatId;
  heard: { event: string; args: unknown[] }[];
  /** Resolves with what came with an event: the last one that fits, or the next. */
  wait<Name extends keyof Events>(event: Name, fits?: (...args: Events[Name]) => boolean): Promise<Events[Name]>;
  send(event: string, ...args: unknown[]): void;
  /** Buys in with the least amount unless told otherwise; resolves on the seat. */
  sitDown(seatId: SeatId, amount?: number): Promise<void>;
  /** Drops the connection; `join` again to come back. */
  drop(): void;
  leave(): void;
}

/** The codes with which a table with seats lets a player in: for the first time, and again. */
const JOINED = ['00-04-000', '00-04-001'];

/** Logs a player in, for a club; the first time, the name gets an account. */
export async function logIn(host: string, name: string, clubId: number = ClubId.globalLobby): Promise<Player> {
  let _sessid = '';
  const player: Player = {
    uid: 0,
    clubId,
    async ask(endpoint, fields) {
      const sent = Object.entries({ ...fields, _sessid }).map(([key, value]) => [key, String(value ?? '')]);
      const path = endpoint.startsWith('apis/') ? endpoint : `mem/${endpoint}`;
      const reply = await fetch(`${host}/${path}`, { method: 'POST', body: new URLSearchParams(sent) });
      const answer = (await reply.json()) as ReplyOf<typeof endpoint> & ApiReply;
      if (answer.errCode || answer.isLogout) throw new Error(`${endpoint}: ${answer.errCode} ${answer.errMsg ?? ''}`);
      return answer;
    },
    join: (tableId, play = {}) => join(host, player, _sessid, tableId, play),
  };
  // Any password is right until the player has chosen one.
  const login = { acc: name, pwd: 'x' } as RequestOf<'login.php'>;
  const { user, _sessid: session } = await player.ask('login.php', login);
  _sessid = session;
  player.uid = Number(user.userID);
  return player;
}

async function join(host: string, player: Player, _sessid: string, tid: number, play: Play): Promise<TablePlayer> {
  const { uid, clubId } = player;
  // `vs` and `fuv` are the versions of a client, which this player doesn't have.
  const token = await player.ask('getToken.php', { tid, ucid: clubId, vs: '', fuv: '' });
  const socket = io(host, {
    path: `/${token.machine}`,
    transports: ['websocket'],
    forceNew: true,
    reconnection: false,
  });
  const heard: TablePlayer['heard'] = [];
  const waiting = new Set<() => void>();

  const table: TablePlayer = {
    token,
    heard,
    wait: (event, fits = () => true) =>
      new Promise((resolve) => {
        const look = () => {
          type Args = Events[typeof event];
          const found = heard.findLast((said) => said.event === event && fits(...(said.args as Args)));
          if (!found) return;
          waiting.delete(look);
          resolve(found.args as Args);
        };
        waiting.add(look);
        look();
      }),
    send: (event, ...args) => void socket.emit(event, ...args),
    async sitDown(seat, amount) {
      // The player tells no position, and counts as one in a browser (`dv`). The token goes percent-encoded, though the
      // form encodes it once more: the service expects it so.
      const limits = await player.ask('getRangeChips.php', {
        tid,
        seat,
        lat: null,
        lng: null,
        token: encodeURIComponent(token.token),
        isTopUp: 0,
        isBanker: 0,
        dv: 0,
      });
      const buyAmount = String(amount ?? limits.minChips);
      const bought = { tableId: tid, seatId: seat, buyAmount, uid, token: limits.token };
      table.send('gameControl', { command: 'takeSeat', ...bought });
      await Promise.race([
        table.wait('seatAssigned', ({ assignedSeatId }) => assignedSeatId === seat),
        table.wait('seatSummary', (seats) => sameId(seats[seat]?.uid, uid)),
      ]);
    },
    drop: () => void socket.disconnect(),
    leave() {
      table.send('leaveTable', tid);
      socket.disconnect();
    },
  };

  // This version of the library has no listener for all events, so the socket's own handler is replaced.
  const wire = socket as unknown as { onevent(packet: { data: [string, ...unknown[]] }): void };
  wire.onevent = ({ data: [event, ...args] }) => {
    heard.push({ event, args });
    if (event === 'seatAssigned') table.seatId = (args[0] as { assignedSeatId: SeatId }).assignedSeatId;
    if (event === 'seatSummary' || event === 'playerInfo')
      table.seatId = (args[0] as Seats).find((each) => sameId(each?.uid, player.uid))?.seatId;
    play.hear?.(event, args, table);
    if (event === 'pollPlayer') {
      const poll = args[0] as PollPlayer;
      const move = poll.seatId === table.seatId && poll.betLimit ? play.turn?.(poll, table) : undefined;
      if (move) table.send('gameControl', move);
    }
    for (const look of waiting) look();
  };

  // Whoever still has a seat (`isResit`) comes back to it, and joins as the client does after a lost line.
  const rebuild = token.isResit ? 1 : 0;
  table.send('joinTable', tid, { ...token, tableId: tid, ucid: clubId, rebuild, _sessid });
  const [{ code }] = await table.wait('joinResult');
  if (!JOINED.includes(code)) throw new Error(`joinTable: ${code}`);
  return table;
}
