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

/** The table for which a connection speaks, and which hears how the line does. */
export interface ConnectedTable {
  readonly machine: string;
  readonly tableId: Id;
  readonly token: Partial<JoinToken>;
  readonly hasHeartbeat: boolean;
  /** Shows how good the line is. */
  setNetworkLight(colour: LightColour): void;
  /** Called when the line is lost: what was known of the game may no longer be true. */
  setTablePause(): void;
  /** Called when the server can't be reached any more. */
  giveUp(): void;
}

/** The tests for events that servers tell twice: each returns true for one that was told before. */
type Repeats<Events extends Record<keyof Events, unknown[]>> = {
  [Name in keyof Events]?: (...args: Events[Name]) => boolean;
};

/** Sends an event; false when there is no line, and the event is lost. */
export type Send<Actions extends Record<keyof Actions, unknown[]>> = <Name extends keyof Actions & string>(
  event: Name,
  ...values: Actions[Name]
) => boolean;

/**
 * The way to the table's server. When the line is lost, the table asks to join again as soon as there is one; when the
 * server has hung up, it does not: the player may sit at another device by now.
 */
export interface TableConnection {
  /** Adds handlers. Events without one are ignored; an event may have several. */
  listen<Events extends Record<keyof Events, unknown[]>>(handlers: Handlers<Events>): void;
  /** Adds tests for what servers tell twice: an event of which its test says true reaches no handler. */
  skip<Events extends Record<keyof Events, unknown[]>>(isRepeated: Repeats<Events>): void;
  send(event: string, ...values: unknown[]): boolean;
  /**
   * Whether the server still hears what is sent: true with the next thing that it says, false after so many ms of
   * silence.
   */
  isHeard(ms: number): Promise<boolean>;
  /** Connects anew, by the server line in use. */
  open(): void;
  close(): void;
  readonly isOpen: boolean;
}

/** The events that the socket client tells by itself. */
const OWN_EVENTS = ['connect', 'disconnect'];

/** The part of the socket client that asks the server for a sign of life. */
interface Heart {
  engine?: { ping(): void };
}

/** Makes the connection of a table. It closes with the scope `clock`, to which its timers belong. */
export function createConnection(table: ConnectedTable, clock: Scope): TableConnection {
  const handlers: [event: string, handler: (...values: unknown[]) => void][] = [];
  const repeats = new Map<string, (...values: unknown[]) => boolean>();
  const light = createNetworkLight(clock, (colour) => table.setNetworkLight(colour));
  let socket: SocketIOClient.Socket | undefined;
  let hasJoined = false;
  /** The callbacks that wait for an answer whether the line lives. */
  const doubters = new Set<(isAlive: boolean) => void>();

  function answerDoubts(isAlive: boolean): void {
    for (const answer of doubters) answer(isAlive);
    doubters.clear();
  }

  function open(): void {
    close();
    const line = io($app.gameServerUrl, {
      path: `/${table.machine}`,
      transports: ['websocket'],
      // A connection of its own, whatever else goes to this host.
      forceNew: true,
    });
    socket = line;
    let attempts = 0;
    // A line that never opens is as silent as one that has died.
    watchdog.heard();
    // Nothing that this line still has to say counts once there is another one.
    const on = (event: string, handler: (...values: never[]) => void) =>
      line.on(event, (...values: never[]) => {
        if (socket === line) guarded(event, () => handler(...values));
      });

    on('connect', () => {
      watchdog.heard();
      attempts = 0;
      // A player who joins again gets the running round back.
      if (hasJoined) table.token.rebuild = 1;
      hasJoined = true;
      line.emit('joinTable', table.tableId, table.token);
    });
    on('pong', (ms: number) => {
      answerDoubts(true);
      if (!table.hasHeartbeat) return;
      watchdog.heard();
      if (ms) $app.currentNetwork.ws = ms;
      light.answered(ms);
    });
    on('disconnect', () => {
      answerDoubts(false);
      light.lost();
      table.setTablePause();
      if ($app.gameTable.length === 1) watchdog.stop();
    });
    on('reconnecting', () => {
      light.lost();
      attempts++;
      // The first attempt often succeeds before anybody notices.
      if (attempts > 1) showNotice({ msg: 'LatencyErrorMsg', duration: 'slow', class: 'warn' });
      if (attempts === Number(table.token.reconnect)) table.giveUp();
      else if (attempts % 2 === 0) $app.reconnectWSNetwork(true);
    });
    on('reconnect_failed', () => $app.reconnectWSNetwork(true));
    for (const event of new Set(handlers.map(([event]) => event)))
      on(event, (...values) => hear(event, plainly(values)));
  }

  function hear(event: string, values: unknown[]): void {
    if (!OWN_EVENTS.includes(event)) answerDoubts(true);
    if (repeats.get(event)?.(...values)) return;
    const line = socket;
    for (const [name, handler] of handlers) {
      if (name === event && socket === line) guarded(event, () => handler(...values));
    }
  }

  function close(): void {
    answerDoubts(false);
    light.stop();
    const line = socket;
    socket = undefined;
    line?.close();
  }

  clock.add(close);
  return {
    listen: (more) => void handlers.push(...(Object.entries(more) as typeof handlers)),
    skip(more) {
      for (const [event, isRepeated] of Object.entries(more)) repeats.set(event, isRepeated as () => boolean);
    },
    send(event, ...values) {
      // A socket without a line would keep the order and carry it out much later.
      if (!socket?.connected) return false;
      socket.emit(event, ...values);
      return true;
    },
    isHeard(ms) {
      return new Promise((resolve) => {
        doubters.add(resolve);
        clock.after(ms, () => doubters.delete(resolve) && resolve(false));
        // The server answers a ping at once: nobody has to wait for the next heartbeat.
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
