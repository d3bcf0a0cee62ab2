import { infoBox } from '../../../app/dialogs/dialogs';
import { showNotice } from '../../../app/dialogs/notices';
import { isSet } from '../../../app/flags';
import { getDeviceType } from '../../../app/helpers/device';
import {
  checkCameraPermission,
  checkMicPermission,
  Refused,
  requestCameraPermission,
  requestCameraPermission_browser,
} from '../../../app/media/permissions';
import type { PeerTableActions } from '../../../wire/peerTable';
import { isVIP, type MediaTable, reportException, tell } from './MediaTable';

/*
 * Some tables only admit players with a camera, and some clubs bar the app on iOS, the app on Android, or browsers.
 * These functions check the player for both.
 */

export const explainCamera = () => infoBox('noCameraPermissionWarning', 'notice');

/** Asks the player for his camera before he sits down. Returns false when he refuses or has none, after telling him. */
export async function mayTakeSeat(table: MediaTable): Promise<boolean> {
  const inShell = Boolean(globalThis.nativeShell?.media);
  try {
    await (inShell ? checkCameraPermission().catch(requestCameraPermission) : requestCameraPermission_browser());
    return true;
  } catch (error) {
    reportException(table, error);
    // In the app, `requestCameraPermission` has told the player.
    if (!inShell) explainCamera();
    return false;
  }
}

/**
 * Whether the player of a VIP table still allows the app to use camera and microphone, which he may take back in the
 * settings of his phone; always true at other tables and in browsers. If not, he has to sit out at a tournament, or to
 * stand up at a cash table if `standUp` is true. Where the table's rules report it, he is told, and so are the others,
 * unless `state`, the moment of the check, is "sitIn".
 */
export async function checkPlayerCameraPermission(
  table: MediaTable,
  state: 'receiveVideoRequest' | 'sitIn' | 'doResult',
  standUp: boolean,
): Promise<boolean> {
  if (!isVIP(table) || !globalThis.nativeShell?.media) return true;
  try {
    await checkMicPermission();
    await checkCameraPermission();
    return true;
  } catch (error) {
    if (!(error instanceof Refused)) reportException(table, error);
  }
  if (table.rules.reportsMediaFaults) {
    showNotice({ msg: 'noCameraPermissionWarning', duration: 'slow', class: 'error' });
    if (state !== 'sitIn') camDenied(table, state, 'cam');
  }
  if (table.isTournament) table.playerAction('sitOut');
  else if (standUp) table.playerAction('standUp');
  return false;
}

/** Called after a result: makes the player stand up if his club bars the app or browser in which he plays. */
export function checkBuyInPermission(table: MediaTable): void {
  const { other, iOS, android } = table.token.noBuyInDevice ?? {};
  // `getDeviceType` returns 1 for the app on iOS, 2 for the app on Android, and 0 for anything else.
  if (!isSet([other, iOS, android][getDeviceType()])) return;
  showNotice({ msg: 'Your device is prohibited in this club', duration: 'slow', class: 'error' });
  table.playerAction('standUp');
  camDenied(table, 'result', 'invalidDevice');
}

type CamDenied = PeerTableActions['camDenied'][0];

/** Tells the other players that this one doesn't allow camera and microphone, or that his device may not play here. */
function camDenied(table: MediaTable, state: CamDenied['state'], type: CamDenied['type']): void {
  const name = table.seats.byUid(table.selfUid)?.player?.name ?? '';
  tell(table, 'camDenied', { state, rid: table.gameInfo?.roundId ?? '', name, type });
}
