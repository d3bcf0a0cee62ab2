import { createServer, type Server as HttpServer, type IncomingMessage } from 'node:http';
import type { Socket as TcpSocket } from 'node:net';
import { type Namespace, Server, type Socket } from 'socket.io';
import type { InfoActions, InfoEvents } from '../src/wire/infoSocket';
import { fieldsOf, idOf, sealedOf } from './fields';

/** The listener for each event, which takes the values that the event brings. */
type Listeners<Events> = {
  [Name in keyof Events]: (...args: Events[Name] extends unknown[] ? Events[Name] : never) => void;
};

/** All sockets below one path; `Actions` come from the client, `Events` go to it. */
export type SocketGroup<Actions, Events> = Namespace<Listeners<Actions>, Listeners<Events>>;
/** The socket of one client; `Actions` come from it, `Events` go to it. */
export type ClientSocket<Actions, Events> = Socket<Listeners<Actions>, Listeners<Events>>;

/** The event sockets of the service. Each path is served on both lines. */
export interface Sockets {
  /** Every player's "/info" socket. */
  info: SocketGroup<InfoActions, InfoEvents>;
  /** Opens a path for sockets, unless it is open: tables whose `machine` is "g1" have the path "/g1". */
  open<Actions, Events>(path: `/${string}`): SocketGroup<Actions, Events>;
  connections(): Connection[];
  /** Cuts all connections and takes no new ones for a while. */
  away(ms: number): void;
  /** Whether connections are refused since `away` was called. */
  isAway(): boolean;
  close(): void;
}

/** The open connection of one event socket. */
export interface Connection {
  /** The path of its server, such as "/info" or "/g1". */
  path: string;
  /** The player's uid. A table's socket tells it with "joinTable", any other in its address. */
  uid: string | null;
  sessionId: string | null;
  tcp: TcpSocket;
  emit(event: string, ...args: unknown[]): void;
}

/** Opens the event sockets on both server lines. */
export function createSockets(lines: readonly HttpServer[]): Sockets {
  const servers = new Map<string, { server: Server; entrance: HttpServer }>();
  const connections = new Map<TcpSocket, Connection>();
  /** The time until which connections are refused. */
  let backAt = 0;

  for (const line of lines) {
    line.on('upgrade', (request: IncomingMessage, tcp: TcpSocket, head: Buffer) => {
      // A page that closes while it connects ends its own connection, not the service.
      tcp.on('error', () => tcp.destroy());
      const [address = '', query] = (request.url ?? '').split('?');
      const path = address.replace(/\/$/, '');
      // Vite listens for its own sockets, if it runs.
      const isForVite = !path && /^vite-(hmr|ping)$/.test(request.headers['sec-websocket-protocol'] ?? '');
      if (isForVite && line.listenerCount('upgrade') > 1) return;
      const opened = servers.get(path);
      if (!opened || Date.now() < backAt) return tcp.end('HTTP/1.1 404 Not Found\r\n\r\n');
      const caller = new URLSearchParams(query);
      const [uid, sessionId] = [caller.get('uid'), caller.get('_sessid')];
      connections.set(tcp, { path, uid, sessionId, tcp, emit: () => {} });
      tcp.once('close', () => connections.delete(tcp));
      opened.entrance.emit('upgrade', request, tcp, head);
    });
  }

  function open<Actions, Events>(path: `/${string}`): SocketGroup<Actions, Events> {
    let opened = servers.get(path);
    if (!opened) {
      const server = new Server({
        path,
        // The client's socket library speaks the previous version of the protocol.
        allowEIO3: true,
        transports: ['websocket'],
        // The service gives up a silent client after 35 seconds. That leaves the client time to act first: after 13
        // seconds of silence it changes its line, and after 20 its network light turns red.
        pingInterval: 5000,
        pingTimeout: 30000,
        // The most bytes of one message: enough for the longest recording that `bytesOf` accepts.
        maxHttpBufferSize: 8e6,
        serveClient: false,
      });
      // The entrance passes the connections of both lines to the server; it listens on no port itself.
      const entrance = createServer();
      server.attach(entrance);
      server.on('connection', (socket) => {
        const connection = connections.get(socket.request.socket);
        if (!connection) return;
        connection.emit = (event, ...args) => void socket.emit(event, ...args);
        socket.on('joinTable', (_tableId, sent) => {
          const token = fieldsOf(sent);
          connection.uid = String(idOf(token.uid));
          connection.sessionId = sealedOf(token._sessid);
        });
      });
      opened = { server, entrance };
      servers.set(path, opened);
    }
    return opened.server.of('/') as unknown as SocketGroup<Actions, Events>;
  }

  const cutAll = () => {
    for (const { tcp } of connections.values()) tcp.destroy();
  };

  return {
    info: open('/info'),
    open,
    connections: () => [...connections.values()],
    away(ms) {
      backAt = Date.now() + ms;
      cutAll();
    },
    isAway: () => Date.now() < backAt,
    close() {
      cutAll();
      for (const { server } of servers.values()) server.engine.close();
    },
  };
}
