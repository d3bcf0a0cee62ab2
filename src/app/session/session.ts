import { $app } from '../app';
import type { Session } from '../contracts/shell';
import { isAtLogin, screenName } from '../pages/screens';
import { ajaxJsonp } from '../requests';
import { lineReport } from '../start/lineReport';
import { getbandwidth } from '../start/lines';
import { store } from '../store';
import { getSessid, getSid } from './sessionIds';

/** The session with the service: its ids, its clock, and the word once a minute that the player is still here. */
const session: Partial<Session> = {
  getSid,
  getSessid,
  extendSession,
  clearExtendSession,
  existSession: () => keepAlive !== undefined,
  setServerTime,
  getCurrentTime: () => Date.now() - serverTimeDiff,
  timeKnown: () => untilClockIsSet,
};
Object.assign($app, session);

const EXTEND_MS = 60_000;
/** The number of reports between two at which the lines are measured anew. */
const REPORTS_BETWEEN_MEASUREMENTS = 5;

let keepAlive: ReturnType<typeof setInterval> | undefined;

/** Tells the service once a minute that the player is still here. Without a login in this window, it logs out. */
function extendSession(): void {
  clearExtendSession();
  const gameuser = store.get('gameUser');
  if (!gameuser?.isLogin) {
    // With `false` the player is not asked; "app.func" tells the service where the client logged him out.
    $app.logout(false, 'app.func', { gameuser, page: screenName() });
    return;
  }
  let reports = 0;
  keepAlive = setInterval(() => {
    if ($app.pauseAppTimer) return;
    // On the login page this report is the last one.
    if (isAtLogin()) clearExtendSession();
    else $app.infoService.checkConnection();
    if (++reports > REPORTS_BETWEEN_MEASUREMENTS) {
      reports = 0;
      void getbandwidth();
    }
    void ajaxJsonp(
      'extendSession.php',
      { ...lineReport(), crtUrl: $app.currentNetwork.url.api },
      { hidesProgress: true },
    );
  }, EXTEND_MS);
}

function clearExtendSession(): void {
  clearInterval(keepAlive);
  keepAlive = undefined;
}

/* ---------- The clock of the service ---------- */

/** The device's clock minus that of the service, in ms. */
let serverTimeDiff = 0;
let markClockAsSet: () => void;
const untilClockIsSet = new Promise<void>((resolve) => {
  markClockAsSet = resolve;
});

function setServerTime(ms: number): void {
  serverTimeDiff = Date.now() - ms;
  markClockAsSet();
}
