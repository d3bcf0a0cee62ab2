import type { UserInfo } from '../../wire/records';
import { parseAddress } from '../addresses';
import { $app } from '../app';
import type { Session } from '../contracts/shell';
import { ajaxJsonp } from '../requests';
import { store } from '../store';

/** The addresses of photos, the record of the player, and the way that his connection takes. */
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
 * The address of a photo or of a club's emblem. Players choose their photos, and every device at the table asks for
 * them: so on the API host it has to lead to a file in `folder`, or the picture for players without a photo takes its
 * place. Where no folder is given, a picture on another host keeps its address.
 */
function getHeadUrl(head: string | undefined, folder = '/'): string {
  if (!head) return noPhoto();
  const isWhole = folder === '/' && /^https?:/i.test(head);
  const url = parseAddress(isWhole ? head : `${$app.gameApiServer}${folder.slice(1)}${head.replace(/^\//, '')}`);
  const isOwn = url?.host === parseAddress($app.gameApiServer)?.host;
  if (!url || (isOwn && !isFileBelow(folder, url))) return noPhoto();
  url.hash = '';
  return url.href;
}

const noPhoto = () => `${$app.gameApiServer}images/defaultHead.png`;
/** Addresses on the API host that do something when they are asked for. */
const ENDPOINTS = /^\/(mem|apis)\//i;
/** A ".." that is left in an address, hidden from the browser, which has resolved all others. */
const HIDDEN_WAY_UP = /(^|[\\/])\.\.([\\/]|$)/;

function isFileBelow(folder: string, { pathname }: URL): boolean {
  try {
    // Servers also decode a path, and take several slashes for one.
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

async function getUserNetworkLatency(uid: number | string): Promise<void> {
  if (!BUILD_SETTINGS.traceUrl) return;
  try {
    const data = await (await fetch(BUILD_SETTINGS.traceUrl, { credentials: 'omit' })).text();
    await ajaxJsonp('trace.php', { uid, data }, { hidesProgress: true });
  } catch {
    // A report that fails is no loss.
  }
}
