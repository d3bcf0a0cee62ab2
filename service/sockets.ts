import type { Server as HttpServer, IncomingMessage } from 'node:http';
import type { Socket as TcpSocket } from 'node:net';
import { type Namespace, Server, type Socket } from 'socket.io';
import type { InfoActions, InfoEvents } from '../src/wire/infoSocket';

type Listeners<Events> = { [Name in keyof Events]: (...args: Events[Name] extends unknown[] ? Events[Name] : []) => void };

/** All connections below one path; `Actions` come from the client, `Events` go to it. */
export type SocketHouse<Actions, Events> = Namespace<Listeners<Actions>, Listeners<Events>>;
export type ClientSocket<Actions, Events> = Socket<Listeners<Actions>, Listeners<Events>>;

/** The event sockets of the service. Each path is served on every line. */
export interface Sockets {
  /** Everybody's "/info" socket. */
  info: SocketHouse<InfoActions, InfoEvents>;
  /** The sockets below a path: a table's machine "holdem" has the path "/holdem". */
  open<Actions, Events>(path: `/${string}`): SocketHouse<Actions, Events>;
  /** The open connections, for faults and tests. */
  connections(): Connection[];
  close(): void;
}

export interface Connection {
  path: string;
  uid: string | null;
  tcp: TcpSocket;
}

export function createSockets(lines: HttpServer[]): Sockets {
  const houses = new Map<string, Server>();
  const connections = new Map<TcpSocket, Connection>();

  for (const line of lines) {
    line.on('upgrade', (request: IncomingMessage, tcp: TcpSocket) => {
      const url = new URL(request.url ?? '/', 'http://localhost');
      connections.set(tcp, { path: url.pathname.replace(/\/$/, ''), uid: url.searchParams.get('uid'), tcp });
      tcp.once('close', () => connections.delete(tcp));
    });
  }

  function open<Actions, Events>(path: string): SocketHouse<Actions, Events> {
    let server = houses.get(path);
    if (!server) {
      server = new Server({
        path,
        // The client speaks the protocol before this one.
        allowEIO3: true,
        transports: ['websocket'],
        // Its lights and its watchdog react after 13 to 20 seconds of silence, before the connection is given up.
        pingInterval: 5000,
        pingTimeout: 30000,
        maxHttpBufferSize: 8e6,
        serveClient: false,
        destroyUpgrade: false,
      });
      for (const line of lines) server.attach(line);
      houses.set(path, server);
    }
    return server.of('/') as unknown as SocketHouse<Actions, Events>;
  }

  return {
    info: open('/info'),
    open,
    connections: () => [...connections.values()],
    close() {
      for (const { tcp } of connections.values()) tcp.destroy();
    },
  };
}
