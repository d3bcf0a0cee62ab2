import type { UserInfo } from '../../wire/records';
import { $app } from '../app';
import type { Session } from '../contracts/shell';
import { ajaxJsonp } from '../requests';
import { store } from '../store';

/** Who plays: his photo, his record, and the way that his connection takes. */
const player: Partial<Session> = {
  getHeadUrl,
  getIngameHeadUrl: (head) => `${getHeadUrl(head)}?time=${Date.now()}`,
  updateProfile,
  getUserNetworkLatency,
};
Object.assign($app, player);

function getHeadUrl(head: string): string {
  return /^https?:/.test(head) ? head : $app.gameApiServer + head.replace(/^\//, '');
}

function updateProfile<Field extends keyof UserInfo>(field: Field, value: UserInfo[Field]): void {
  const user = store.get('gameUser');
  if (user) store.set('gameUser', { ...user, userInfo: { ...user.userInfo, [field]: value } });
}

/** Which way the player's connection takes, where an installation collects that. */
async function getUserNetworkLatency(uid: number | string): Promise<void> {
  if (!BUILD_SETTINGS.traceUrl) return;
  try {
    const data = await (await fetch(BUILD_SETTINGS.traceUrl, { credentials: 'omit' })).text();
    await ajaxJsonp('trace.php', { uid, data }, { quiet: true });
  } catch {
    // Nobody waits for it.
  }
}
