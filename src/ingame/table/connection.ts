import io from 'socket.io-client';
import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { guarded } from '../../app/guarded';
import { plainly } from '../../app/plainly';
import type { Scope } from '../../app/scope';
import type { Handlers, Id } from '../../wire/basics';
import type { JoinToken } from '../../wire/tableSocket';
import { watchdog } from '../connections';
import { createNetworkLight, type LightColour } from './networkLight';

/** What a connection needs of its table, and tells it. */
export interface ConnectedTable {
  /** The name of the machine to which the table's socket leads. */
  readonly machine: string;
  readonly tableId: Id;
  readonly token: Partial<JoinToken>;
  /** True when the server answers at short intervals, so that silence means a lost line. */
  readonly hasHeartbeat: boolean;
  setNetworkLight(colour: LightColour): void;
  /** Called when the line is lost: the state of the game may change before the table hears of it. */
  setTablePause(): void;
  /** Called when the server can't be reached any more. */
  giveUp(): void;
}

/** Functions by event: each returns true when the event is to be dropped, such as one that was told before. */
type Repeats<Events extends Record<keyof Events, unknown[]>> = {
  [Name in keyof Events]?: (...args: Events[Name]) => boolean;
};

/** Sends an event to the server. Returns false when there is no line, and the event is lost. */
export type Send<Actions extends Record<keyof Actions, unknown[]>> = <Name extends keyof Actions & string>(
  event: Name,
  ...values: Actions[Name]
) => boolean;

/**
 * The connection to the table's server. When the line was lost, the table joins again as soon as there is one. It does
 * not when the server has ended the connection: the player may use another device by now.
 */
export interface TableConnection {
  /** Adds handlers for events, before `open`. An event may have several handlers; one without any is ignored. */
  listen<Events extends Record<keyof Events, unknown[]>>(handlers: Handlers<Events>): void;
  /** Adds functions that recognise events to be dropped, such as repeated ones. These reach no handler. */
  skip<Events extends Record<keyof Events, unknown[]>>(isRepeated: Repeats<Events>): void;
  send(event: string, ...values: unknown[]): boolean;
  /** Resolves to true at a sign of life from the server, and to false after so many ms of silence or a lost line. */
  isHeard(ms: number): Promise<boolean>;
  /** Closes the connection if there is one, and opens another one to the address that is in use now. */
  open(): void;
  close(): void;
  readonly isOpen: boolean;
}

/** Events to which a table may listen, but which come from the socket client and not from the server. */
const OWN_EVENTS = ['connect', 'disconnect'];

/** The part of the socket client that sends a ping, which the server answers at once. */
interface Heart {
  engine?: { ping(): void };
}

/** Makes the connection of a table. It ends with `scope`, to which its timers belong. */
export function createConnection(table: ConnectedTable, scope: Scope): TableConnection {
  const handlers: [event: string, handler: (...values: unknown[]) => void][] = [];
  const repeats = new Map<string, (...values: unknown[]) => boolean>();
  const light = createNetworkLight(scope, (colour) => table.setNetworkLight(colour));
  let socket: SocketIOClient.Socket | undefined;
  let hasJoined = false;
  /** The callbacks of `isHeard` that wait for a sign of life from the server. */
  const waitingForLife = new Set<(isAlive: boolean) => void>();

  function tellIfAlive(isAlive: boolean): void {
    for (const answer of waitingForLife) answer(isAlive);
    waitingForLife.clear();
  }

  function open(): void {
    close();
    const newSocket = io($app.gameServerUrl, {
      path: `/${table.machine}`,
      transports: ['websocket'],
      // Each table has a connection of its own, even if several lead to the same host.
      forceNew: true,
    });
    socket = newSocket;
    /** The number of attempts to reconnect since the line was lost. */
    let attempts = 0;
    // The watchdog counts the silence from now: it also notices a connection that never opens.
    watchdog.heard();
    // Events of this socket are ignored as soon as another one has taken its place.
    const on = (event: string, handler: (...values: never[]) => void) =>
      newSocket.on(event, (...values: never[]) => {
        if (socket === newSocket) guarded(event, () => handler(...values));
      });

    on('connect', () => {
      watchdog.heard();
      attempts = 0;
      // With `rebuild`, the server tells a player who joins again the running round.
      if (hasJoined) table.token.rebuild = 1;
      hasJoined = true;
      newSocket.emit('joinTable', table.tableId, table.token);
    });
    on('pong', (ms: number) => {
      tellIfAlive(true);
      if (!table.hasHeartbeat) return;
      watchdog.heard();
      // The answer time is part of the report that the client sends about its server lines.
      if (ms) $app.currentNetwork.ws = ms;
      light.answered(ms);
    });
    on('disconnect', () => {
      tellIfAlive(false);
      light.lost();
      table.setTablePause();
      // The watchdog goes on when it can still hear other tables.
      if ($app.gameTable.length === 1) watchdog.stop();
    });
    on('reconnecting', () => {
      light.lost();
      attempts++;
      // The first attempt often succeeds before anybody notices.
      if (attempts > 1) showNotice({ msg: 'LatencyErrorMsg', duration: 'slow', class: 'warn' });
      // The token says at which attempt the table closes. Until then, every second one changes the server line:
      // at once (`true`), even if other tables are still heard.
      if (attempts === Number(table.token.reconnect)) table.giveUp();
      else if (attempts % 2 === 0) $app.reconnectWSNetwork(true);
    });
    on('reconnect_failed', () => $app.reconnectWSNetwork(true));
    for (const event of new Set(handlers.map(([event]) => event)))
      on(event, (...values) => hear(event, plainly(values)));
  }

  /** Hands an event to its handlers, unless it is to be dropped. It stops when a handler has changed the socket. */
  function hear(event: string, values: unknown[]): void {
    if (!OWN_EVENTS.includes(event)) tellIfAlive(true);
    if (repeats.get(event)?.(...values)) return;
    const currentSocket = socket;
    for (const [name, handler] of handlers) {
      if (name === event && socket === currentSocket) guarded(event, () => handler(...values));
    }
  }

  function close(): void {
    tellIfAlive(false);
    light.stop();
    const oldSocket = socket;
    socket = undefined;
    oldSocket?.close();
  }

  scope.add(close);
  return {
    listen: (more) => void handlers.push(...(Object.entries(more) as typeof handlers)),
    skip(more) {
      for (const [event, isRepeated] of Object.entries(more)) repeats.set(event, isRepeated as () => boolean);
    },
    send(event, ...values) {
      // Without a line, the socket client would keep the event and send it much later.
      if (!socket?.connected) return false;
      socket.emit(event, ...values);
      return true;
    },
    isHeard(ms) {
      return new Promise((resolve) => {
        waitingForLife.add(resolve);
        scope.after(ms, () => waitingForLife.delete(resolve) && resolve(false));
        // The server answers a ping at once, earlier than the next heartbeat.
        (socket?.io as Heart | undefined)?.engine?.ping();
      });
    },
    open,
    close,
    get isOpen() {
      return socket !== undefined;
    },
  };
}
