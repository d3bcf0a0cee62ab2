import type { Done } from '../../src/wire/basics';
import type { Endpoint, ReplyOf, RequestOf } from '../../src/wire/http';
import type { Account } from '../model';
import type { Sockets } from '../sockets';
import type { Hall } from '../tambola/hall';
import type { Tourneys } from '../tourneys';
import type { Session, World } from '../world';

/** What every module of endpoints works with. */
export interface Backend {
  world: World;
  sockets: Sockets;
  tourneys: Tourneys;
  hall: Hall;
  /** The ports of the two server lines. */
  ports: readonly [number, number];
  /** The names by which players reach the two lines when a proxy with https stands before them. */
  hosts?: readonly string[] | undefined;
}

/**
 * The fields of a form, which all come as texts. Where an endpoint takes several forms, it has the fields of each.
 * The service knows the player by `_sessid`, the id of the session. It never reads `sid`, the id of his login.
 */
type Posted<T> = { [Name in T extends unknown ? keyof T : never]?: string } & { _sessid?: string; sid?: string };

/** The endpoints that also answer a player who isn't logged in. */
export const openToGuests = [
  'login.php',
  // The login of apps.
  'apis/ZQK/',
  'setLang.php',
  'logout.php',
  'trace.php',
  'getMarquee.php',
  'existedAccount.php',
  'register.php',
  'phoneAuthCode.php',
  'phoneActive.php',
  'sendPWD.php',
  'resetPWD.php',
] as const satisfies Endpoint[];

/** What a guest doesn't have: undefined for him at the endpoints that are open to guests, and there at all others. */
type OfPlayer<T, E extends Endpoint> = E extends (typeof openToGuests)[number] ? T | undefined : T;

/** A request to an endpoint, and the player who has sent it. */
export interface Call<E extends Endpoint> {
  fields: Posted<RequestOf<E>>;
  /** The entries of a field that is a record or a list, which came as `name[key]=value` or `name[]=value`. */
  record(name: string): Record<string, string>;
  /** The file that a multipart form has brought. */
  file?: Buffer | undefined;
  account: OfPlayer<Account, E>;
  session: OfPlayer<Session, E>;
}

/** Endpoints by their names. Each answers with the reply, or throws a `Refusal`. */
export type Endpoints = { [E in Endpoint]?: (call: Call<E>) => ReplyOf<E> | Promise<ReplyOf<E>> };

/** The empty reply, which says no more than that the request is not refused. */
export const done: Done = {};
