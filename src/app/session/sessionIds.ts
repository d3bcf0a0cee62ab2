import { store } from '../store';

/** The session of this page. Another window may store its own meanwhile; after a reload the stored one counts. */
let sessid: string | undefined;

/** The server's session id; null until it has given one. */
export const getSessid = () => sessid ?? store.get('_sessid') ?? null;

/** That of the player's login; empty without one. */
export const getSid = () => store.get('sid') ?? '';

/** They go with every request. */
export const sessionFields = () => ({ _sessid: getSessid() ?? '', sid: getSid() });

/** Takes the ids that an answer brings. */
export function keepSessionIds({ _sessid, sid }: { _sessid?: string | undefined; sid?: string }): void {
  if (_sessid) {
    sessid = _sessid;
    store.set('_sessid', _sessid);
  }
  if (sid) store.set('sid', sid);
}

export function forgetSessionIds(): void {
  sessid = undefined;
  store.remove('sid', '_sessid');
}

/** As far as this device knows. */
export const isLoggedIn = () => Boolean(store.get('gameUser') && getSid());
