import { createServer, type Server as HttpServer, type IncomingMessage } from 'node:http';
import type { Socket as TcpSocket } from 'node:net';
import { type Namespace, Server, type Socket } from 'socket.io';
import type { InfoActions, InfoEvents } from '../src/wire/infoSocket';
import { fieldsOf, idOf, sealedOf } from './fields';

type Listeners<Events> = {
  [Name in keyof Events]: (...args: Events[Name] extends unknown[] ? Events[Name] : never) => void;
};

/** All connections below one path; `Actions` come from the client, `Events` go to it. */
export type SocketHouse<Actions, Events> = Namespace<Listeners<Actions>, Listeners<Events>>;
export type ClientSocket<Actions, Events> = Socket<Listeners<Actions>, Listeners<Events>>;

/** The event sockets of the service. Each path is served on both lines. */
export interface Sockets {
  /** Every player's "/info" socket. */
  info: SocketHouse<InfoActions, InfoEvents>;
  /** The sockets below a path: the machine "holdem" has the path "/holdem". */
  open<Actions, Events>(path: `/${string}`): SocketHouse<Actions, Events>;
  /** The open connections. */
  connections(): Connection[];
  /** Cuts all connections and takes no new ones for a while. */
  away(ms: number): void;
  isAway(): boolean;
  close(): void;
}

export interface Connection {
  path: string;
  /** The player: the info socket names him in its address, a table's socket with "joinTable". */
  uid: string | null;
  sessionId: string | null;
  tcp: TcpSocket;
  emit(event: string, ...args: unknown[]): void;
}

export function createSockets(lines: readonly HttpServer[]): Sockets {
  const houses = new Map<string, { server: Server; entrance: HttpServer }>();
  const connections = new Map<TcpSocket, Connection>();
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
      const house = houses.get(path);
      if (!house || Date.now() < backAt) return tcp.end('HTTP/1.1 404 Not Found\r\n\r\n');
      const caller = new URLSearchParams(query);
      const [uid, sessionId] = [caller.get('uid'), caller.get('_sessid')];
      connections.set(tcp, { path, uid, sessionId, tcp, emit: () => {} });
      tcp.once('close', () => connections.delete(tcp));
      house.entrance.emit('upgrade', request, tcp, head);
    });
  }

  function open<Actions, Events>(path: `/${string}`): SocketHouse<Actions, Events> {
    let house = houses.get(path);
    if (!house) {
      const server = new Server({
        path,
        // The client's library speaks the protocol before this one.
        allowEIO3: true,
        transports: ['websocket'],
        // A silent client is given up after 35 seconds, so that its own lights and watchdog, which react after 13 to 20
        // seconds of silence, come first.
        pingInterval: 5000,
        pingTimeout: 30000,
        maxHttpBufferSize: 8e6,
        serveClient: false,
      });
      // Takes the connections of both lines; it listens on no port itself.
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
      house = { server, entrance };
      houses.set(path, house);
    }
    return house.server.of('/') as unknown as SocketHouse<Actions, Events>;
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
      for (const { server } of houses.values()) server.engine.close();
    },
  };
}
