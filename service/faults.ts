import express, { type RequestHandler, Router } from 'express';
import { amountOf, fieldsOf, textsOf } from './fields';
import type { Connection, Sockets } from './sockets';
import type { SessionEnd, World } from './world';

/** A request that shall go wrong. */
interface Fault {
  /** The end of the address, "getToken.php" or "lobby_gamelist.html"; without it, every endpoint. */
  path?: string;
  /** The only login name for which the request goes wrong. */
  acc?: string;
  /** How often it goes wrong; without it, until the order is taken back. */
  times?: number;

  /** The milliseconds by which the answer comes later. */
  lateMs?: number;
  /** True when no answer ever comes. */
  never?: boolean;
  /** The HTTP status of the answer. */
  status?: number;
  /** The text that comes in place of the answer. */
  text?: string;
  /** The JSON that comes in place of the answer: {"errCode": 168}, {"isUm": true}. */
  reply?: object;
}

/** Trouble for open sockets. */
interface SocketFault {
  /** The path of the sockets: "/info", or "/" and the machine of a table; without it, all are meant. */
  path?: string;
  acc?: string;
  /**
   * What happens to the sockets: they end, or are silent in both directions until "thaw", or hear an event as the
   * service would send it.
   */
  do: 'cut' | 'freeze' | 'thaw' | 'send';
  event?: string;
  args?: unknown[];
}

export interface Faults {
  /** The addresses that take orders for trouble. */
  orders: Router;
  /** Lets requests run into the trouble that was ordered. */
  trouble: RequestHandler;
}

/** Trouble on demand, for tests and for trying out by hand. Only this service has it. */
export function createFaults(world: World, sockets: Sockets): Faults {
  let faults: Fault[] = [];
  const orders = Router();
  orders.use('/faults', noStrangers);
  // Reads a JSON body whatever type its sender gives it, as curl does.
  const json = express.json({ type: () => true });

  orders.get('/faults', (_request, response) => void response.json(faults));
  orders.delete('/faults', (_request, response) => {
    faults = [];
    world.isTerse = false;
    world.isRepeating = false;
    response.json({ cleared: true });
  });
  orders.post('/faults', json, (request, response) => {
    faults.push(faultIn(request.body));
    response.json(faults);
  });

  orders.post('/faults/sockets', json, (request, response) => {
    const fault = request.body as SocketFault;
    const { do: what, event, args = [] } = fault;
    if (what === 'send' && !(isText(event) && Array.isArray(args))) throw unfit('It takes an "event" and its "args".');
    const uid = fault.acc && world.accountNamed(fault.acc)?.uid;
    const chosen = sockets
      .connections()
      .filter((one) => (!fault.path || one.path === fault.path) && (!fault.acc || one.uid === String(uid)));
    for (const connection of chosen) disturb(connection, fault);
    response.json({ sockets: chosen.length });
  });

  orders.post('/faults/session', json, (request, response) => {
    const { acc, end = 'loggedOut' } = request.body as { acc: string; end?: SessionEnd };
    const account = world.accountNamed(acc);
    const sessions = account ? world.sessionsOf(account) : [];
    for (const session of sessions) world.endSession(session, end);
    response.json({ sessions: sessions.length });
  });

  for (const [path, manner] of [
    ['terse', 'isTerse'],
    ['repeats', 'isRepeating'],
  ] as const) {
    orders.post(`/faults/${path}`, json, (request, response) => {
      world[manner] = (request.body as { on?: boolean } | undefined)?.on ?? true;
      response.json({ on: world[manner] });
    });
  }

  /** Takes the service away for a while. */
  orders.post('/faults/outage', json, (request, response) => {
    const ms = amountOf(fieldsOf(request.body).ms ?? 3000);
    if (ms === undefined) throw unfit('"ms" is no time.');
    response.json({ ms });
    response.once('finish', () => sockets.away(ms));
  });

  const trouble: RequestHandler = (request, response, next) => {
    if (sockets.isAway()) return void request.socket.destroy();
    const sent = textsOf(request.body);
    const acc = world.account(world.session(sent._sessid)?.uid)?.acc ?? sent.acc;
    const fault = faults.find(
      ({ path, acc: onlyName }) =>
        (path ? request.path.endsWith(path) : request.method === 'POST') && (!onlyName || onlyName === acc),
    );
    if (!fault) return next();
    if (fault.times !== undefined && --fault.times <= 0) faults = faults.filter((other) => other !== fault);
    if (fault.never) return;
    setTimeout(() => {
      response.set('Access-Control-Allow-Origin', '*');
      if (fault.status) response.status(fault.status);
      if (fault.reply) response.json(fault.reply);
      else if (fault.text !== undefined || fault.status) response.send(fault.text ?? '');
      else next();
    }, fault.lateMs ?? 0);
  };

  return { orders, trouble };
}

/** Lets only the client's own pages order trouble: any page that is open on this machine could ask. */
const noStrangers: RequestHandler = ({ headers: { origin, host } }, _response, next) => {
  const { hostname, host: sender } = URL.canParse(origin ?? '') ? new URL(String(origin)) : {};
  const isOwn = sender === host && ['localhost', '127.0.0.1'].includes(String(hostname));
  next(origin === undefined || isOwn ? undefined : unfit('Trouble is not ordered from elsewhere.', 403));
};

const unfit = (message: string, status = 400) => Object.assign(new Error(message), { status });

const isText = (value: unknown) => typeof value === 'string';
const isAmount = (value: unknown) => amountOf(value) !== undefined;

/** Whether the value of each field of a `Fault` is one that it can have. */
const PARTS: { [Name in keyof Fault]-?: (value: unknown) => boolean } = {
  path: isText,
  acc: isText,
  times: isAmount,
  lateMs: isAmount,
  never: (value) => typeof value === 'boolean',
  status: (value) => Number.isInteger(value) && Number(value) >= 200 && Number(value) < 600,
  text: isText,
  reply: (value) => typeof value === 'object' && value !== null,
};

/** Reads an order, and refuses one that can't be carried out: it would fail much later, when a request meets it. */
function faultIn(body: unknown): Fault {
  for (const [name, value] of Object.entries(fieldsOf(body))) {
    const isFit = Object.hasOwn(PARTS, name) && PARTS[name as keyof Fault](value);
    if (!isFit) throw unfit(`"${name}" can't be ${JSON.stringify(value)}.`);
  }
  return fieldsOf(body);
}

function disturb({ tcp, emit }: Connection, fault: SocketFault): void {
  if (fault.do === 'cut') tcp.destroy();
  if (fault.do === 'freeze') {
    tcp.pause();
    tcp.cork();
  }
  if (fault.do === 'thaw') {
    tcp.uncork();
    tcp.resume();
  }
  if (fault.do === 'send') emit(String(fault.event), ...(fault.args ?? []));
}
