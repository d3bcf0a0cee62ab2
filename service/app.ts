import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createApi } from './api';
import { welcomeWithPast } from './books/past';
import { addClubs } from './clubs';
import { createFaults } from './faults';
import { openInfo } from './info';
import { attachLudo } from './ludo';
import type { Desk } from './ludo/desk';
import { createSockets, type Sockets } from './sockets';
import { attachTables } from './tables';
import { openAutoPurchase } from './tambola/autoPurchase';
import { createHall, type Hall, tambolaOrders } from './tambola/hall';
import { createTourneys, type Tourneys } from './tourneys';
import { tourneyOrders } from './tourneys/orders';
import { createWeb } from './web';
import { createWorld, type World } from './world';

export interface ServiceOptions {
  /** The port of the first server line; 0 takes any free one. */
  port?: number;
  /** The port of the second server line; 0 takes any free one. */
  secondPort?: number;
  /** The names by which players reach the two lines when a proxy with https stands before them: "api1.example.com". */
  hosts?: readonly string[] | undefined;
  /** How many times faster than usual the games play. */
  speed?: number;
  /** The number that settles the luck of the games; the same seed makes the same world. */
  seed?: number;
  /** Where the client comes from: "build/", Vite with reload on change, or nowhere. */
  client?: 'built' | 'vite' | 'none';
}

export interface Service {
  http: Server;
  world: World;
  sockets: Sockets;
  tourneys: Tourneys;
  /** Ludo: its matches, and what passes between them and their players. */
  ludo: Desk;
  /** The tambola rooms. */
  hall: Hall;
  /** The port of the first server line. */
  port: number;
  secondPort: number;
  close(): Promise<void>;
}

/** Starts the whole game service on two ports of this machine. It is ready when the promise resolves. */
export async function createService(options: ServiceOptions = {}): Promise<Service> {
  const lines = [createServer(), createServer()] as const;
  const ports: [number, number] = [0, 0];

  const world = createWorld({ ...options, welcome: welcomeWithPast });
  addClubs(world);
  const sockets = createSockets(lines);
  openInfo(world, sockets);
  const rooms = attachTables(world, sockets);
  world.rooms = rooms;
  const tourneys = createTourneys(world, sockets, rooms);
  const ludo = attachLudo(world, sockets);
  const hall = createHall(world, options.seed);
  openAutoPurchase(world, sockets, hall);
  const faults = createFaults(world, sockets);
  // At "/faults", where tests order trouble, they can also order what tambola rooms and tournaments do next.
  faults.orders.use(tambolaOrders(hall), tourneyOrders(world, tourneys));
  const api = createApi({ world, sockets, hall, tourneys, ports, hosts: options.hosts });
  const web = await createWeb({ client: options.client ?? 'none', http: lines[0], faults, api });
  for (const line of lines) line.on('request', web.app);

  // The lines open last, when the service can answer.
  ports[1] = await listen(lines[1], options.secondPort ?? 0);
  ports[0] = await listen(lines[0], options.port ?? 0);

  return {
    http: lines[0],
    world,
    sockets,
    tourneys,
    ludo,
    hall,
    port: ports[0],
    secondPort: ports[1],
    async close() {
      // The sockets close before the tables: a client that is cut off comes back, one that a table has shown out does
      // not.
      sockets.close();
      tourneys.close();
      world.rooms.close();
      ludo.close();
      hall.close();
      await web.close();
      for (const line of lines) line.closeAllConnections();
      await Promise.all(lines.map((line) => new Promise((done) => line.close(done))));
    },
  };
}

/** Opens a server line, which only this machine can reach, and returns its port. */
function listen(server: Server, port: number): Promise<number> {
  return new Promise((done, fail) => {
    server.once('error', fail);
    server.listen(port, '127.0.0.1', () => done((server.address() as AddressInfo).port));
  });
}
