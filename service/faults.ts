import express, { type RequestHandler, Router } from 'express';
import { amountOf, fieldsOf, textsOf } from './fields';
import type { Connection, Sockets } from './sockets';
import type { SessionEnd, World } from './world';

/** An order that makes requests go wrong. */
interface Fault {
  /** The end of the address, "getToken.php" or "lobby_gamelist.html"; without it, every POST request is meant. */
  path?: string;
  /** The only login name for which the request goes wrong. */
  acc?: string;
  /** The number of requests that go wrong; without it, all do until the order is taken back. */
  times?: number;

  /** The milliseconds by which the answer comes later. */
  lateMs?: number;
  /** True when no answer ever comes. */
  never?: boolean;
  /** The HTTP status of the answer, which is empty unless `text` or `reply` fills it. */
  status?: number;
  /** The text that comes in place of the answer. */
  text?: string;
  /** The JSON that comes in place of the answer: {"errCode": 168} for an old client, {"isUm": true} for maintenance. */
  reply?: object;
}

/** An order that causes trouble on open sockets. */
interface SocketFault {
  /** The path of the sockets, such as "/info" or "/g1"; without it, all are meant. */
  path?: string;
  /** The login name of the only player whose sockets are meant. */
  acc?: string;
  /**
   * What happens to the sockets: "cut" ends them, "freeze" silences them in both directions until "thaw", and "send"
   * sends an event as the service would.
   */
  do: 'cut' | 'freeze' | 'thaw' | 'send';
  /** The name of the event for "send". */
  event?: string;
  /** The values that the event for "send" brings. */
  args?: unknown[];
}

/** The two sides of trouble on demand: to order it, and to run into it. */
export interface Faults {
  /** The addresses that take orders for trouble. */
  orders: Router;
  /** Lets requests run into the trouble that was ordered. */
  trouble: RequestHandler;
}

/** Trouble on demand, for tests and for trying out by hand. The servers of real players have nothing like it. */
export function createFaults(world: World, sockets: Sockets): Faults {
  let faults: Fault[] = [];
  const orders = Router();
  orders.use('/faults', noStrangers);
  // Reads every body as JSON, whatever type its sender names: curl calls it a form.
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
    if (what === 'send' && !(isText(event) && Array.isArray(args)))
      throw badOrder('It takes an "event" and its "args".');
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

  // These two orders change how the whole service speaks: it leaves out what it need not send, or tells events twice.
  for (const [path, manner] of [
    ['terse', 'isTerse'],
    ['repeats', 'isRepeating'],
  ] as const) {
    orders.post(`/faults/${path}`, json, (request, response) => {
      world[manner] = (request.body as { on?: boolean } | undefined)?.on ?? true;
      response.json({ on: world[manner] });
    });
  }

  orders.post('/faults/outage', json, (request, response) => {
    const ms = amountOf(fieldsOf(request.body).ms ?? 3000);
    if (ms === undefined) throw badOrder('"ms" is no time.');
    response.json({ ms });
    response.once('finish', () => sockets.away(ms));
  });

  const trouble: RequestHandler = (request, response, next) => {
    if (sockets.isAway()) return void request.socket.destroy();
    const fields = textsOf(request.body);
    const acc = world.account(world.session(fields._sessid)?.uid)?.acc ?? fields.acc;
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

/** Refuses orders from pages of other sites: any page that is open in a browser of this machine could send them. */
const noStrangers: RequestHandler = ({ headers: { origin, host } }, _response, next) => {
  const { hostname, host: sender } = URL.canParse(origin ?? '') ? new URL(String(origin)) : {};
  const isOwn = sender === host && ['localhost', '127.0.0.1'].includes(String(hostname));
  next(origin === undefined || isOwn ? undefined : badOrder('Trouble is not ordered from elsewhere.', 403));
};

const badOrder = (message: string, status = 400) => Object.assign(new Error(message), { status });

const isText = (value: unknown) => typeof value === 'string';
const isAmount = (value: unknown) => amountOf(value) !== undefined;

/** For each field of a `Fault`, whether a value that was sent for it can be used. */
const FIELD_CHECKS: { [Name in keyof Fault]-?: (value: unknown) => boolean } = {
  path: isText,
  acc: isText,
  times: isAmount,
  lateMs: isAmount,
  never: (value) => typeof value === 'boolean',
  status: (value) => Number.isInteger(value) && Number(value) >= 200 && Number(value) < 600,
  text: isText,
  reply: (value) => typeof value === 'object' && value !== null,
};

/** Reads an order for requests. One that can't be carried out is refused now, before it fails at some later request. */
function faultIn(body: unknown): Fault {
  for (const [name, value] of Object.entries(fieldsOf(body))) {
    const isFit = Object.hasOwn(FIELD_CHECKS, name) && FIELD_CHECKS[name as keyof Fault](value);
    if (!isFit) throw badOrder(`"${name}" can't be ${JSON.stringify(value)}.`);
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
