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
import { isVIP, type MediaTable, reportException, tell } from './MediaTable';

/* Who may sit at a table that wants to see its players, and on which device. */

/** Tells the player that he needs a camera to play at this table. */
export const explainCamera = () => infoBox('noCameraPermissionWarning', 'notice');

/** Asks for the camera. Returns false when it can't be had, which the player knows by then. */
export async function mayTakeSeat(table: MediaTable): Promise<boolean> {
  const inShell = Boolean(globalThis.nativeShell?.media);
  try {
    await (inShell ? checkCameraPermission().catch(requestCameraPermission) : requestCameraPermission_browser());
    return true;
  } catch (error) {
    reportException(table, error);
    if (!inShell) explainCamera();
    return false;
  }
}

/**
 * Whether camera and microphone are still allowed: in the app a player may take that back. If he has, the table has
 * dealt with him.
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
  if (table.rules.tellsOfCamera) {
    showNotice({ msg: 'noCameraPermissionWarning', duration: 'slow', class: 'error' });
    if (state !== 'sitIn') camDenied(table, state, 'cam');
  }
  if (table.isTournament) table.playerAction('sitOut');
  else if (standUp) table.playerAction('standUp');
  return false;
}

/** Makes a player stand up whose kind of device the club has barred. */
export function checkBuyInPermission(table: MediaTable): void {
  const { other, iOS, android } = table.token.noBuyInDevice ?? {};
  if (!isSet([other, iOS, android][getDeviceType()])) return;
  showNotice({ msg: 'Your device is prohibited in this club', duration: 'slow', class: 'error' });
  table.playerAction('standUp');
  camDenied(table, 'result', 'invalidDevice');
}

/** Lets the others read why the player goes. */
function camDenied(table: MediaTable, state: string, type: 'cam' | 'invalidDevice'): void {
  const name = table.seats.byUid(table.selfUid)?.player?.name ?? '';
  tell(table, 'camDenied', { state, rid: table.gameInfo?.roundId ?? '', name, type });
}
