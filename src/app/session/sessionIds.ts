import { store } from '../store';

/** The server's session id; null until it has given one. */
export const getSessid = () => store.get('_sessid') ?? null;

/** The id of the player's login; empty without one. */
export const getSid = () => store.get('sid') ?? '';

/** The ids that requests send: `_sessid` is that of the session, `sid` that of the player's login. */
export const sessionFields = () => ({ _sessid: getSessid() ?? '', sid: getSid() });

export function keepSessionIds({ _sessid, sid }: { _sessid?: string | undefined; sid?: string }): void {
  // `sid` goes first, since the store compares it: `_sessid` is copied from this window to the device only if the
  // device holds the same login.
  if (sid) store.startLogin(sid);
  if (_sessid) store.set('_sessid', _sessid);
}

export const forgetSessionIds = () => store.remove('sid', '_sessid');

/** Whether somebody is logged in, as far as this window knows. */
export const isLoggedIn = () => Boolean(store.get('gameUser') && getSid());
