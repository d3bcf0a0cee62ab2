import type { UserInfo } from '../../wire/records';
import { parseAddress } from '../addresses';
import { $app } from '../app';
import type { Session } from '../contracts/shell';
import { ajaxJsonp } from '../requests';
import { store } from '../store';

/** What is known of the player: his photo, his record, and the way that his connection takes. */
const player: Partial<Session> = {
  getHeadUrl,
  getIngameHeadUrl(head) {
    const address = getHeadUrl(head);
    return `${address}${address.includes('?') ? '&' : '?'}time=${Date.now()}`;
  },
  updateProfile,
  getUserNetworkLatency,
};
Object.assign($app, player);

/**
 * The address of a player's photo. Other players choose theirs, and every device at the table asks for them: so a path
 * has to stay in its folder, and is never more than a file; in place of anything else comes the picture of those who
 * have none.
 */
function getHeadUrl(head: string | undefined, folder = '/'): string {
  if (!head) return standIn();
  const isWhole = folder === '/' && /^https?:/i.test(head);
  const url = parseAddress(isWhole ? head : `${$app.gameApiServer}${folder.slice(1)}${head.replace(/^\//, '')}`);
  const isOwn = url?.host === parseAddress($app.gameApiServer)?.host;
  if (!url || (isOwn && !isFileBelow(folder, url))) return standIn();
  url.hash = '';
  return url.href;
}

/** The picture of those who have none. */
const standIn = () => `${$app.gameApiServer}images/defaultHead.png`;
/** Addresses on the API host that do something when they are asked for. */
const ENDPOINTS = /^\/(mem|apis)\//i;
/** A way up that is left in an address: the browser has taken all others out. */
const HIDDEN_WAY_UP = /(^|[\\/])\.\.([\\/]|$)/;

function isFileBelow(folder: string, { pathname }: URL): boolean {
  try {
    // Servers read it so, and take several slashes for one.
    const path = decodeURIComponent(pathname).replace(/\/+/g, '/');
    return path.startsWith(folder) && !HIDDEN_WAY_UP.test(path) && !ENDPOINTS.test(path);
  } catch {
    return false;
  }
}

function updateProfile<Field extends keyof UserInfo>(field: Field, value: UserInfo[Field]): void {
  const user = store.get('gameUser');
  if (user) store.set('gameUser', { ...user, userInfo: { ...user.userInfo, [field]: value } });
}

/** Reports the way that the player's connection takes, where an installation collects that. */
async function getUserNetworkLatency(uid: number | string): Promise<void> {
  if (!BUILD_SETTINGS.traceUrl) return;
  try {
    const data = await (await fetch(BUILD_SETTINGS.traceUrl, { credentials: 'omit' })).text();
    await ajaxJsonp('trace.php', { uid, data }, { quiet: true });
  } catch {
    // Nobody waits for it.
  }
}
