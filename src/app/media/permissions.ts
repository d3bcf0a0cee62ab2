import { $app } from '../app';
import { getOS } from '../helpers/device';
import { translate } from '../texts/texts';

/** A device whose use the player has to allow. */
export type Device = 'camera' | 'microphone';

export const checkCameraPermission = () => check('camera');
export const checkMicPermission = () => check('microphone');
export const requestCameraPermission = () => request('camera');
export const requestMicPermission = () => request('microphone');
export const requestCameraPermission_browser = async () => release(await _getUserMedia({ video: true }));
export const requestMicPermission_browser = async () => release(await _getUserMedia({ audio: true }));

/** The error of a device that the player has not allowed in the app. A browser has an error of its own for that. */
export class Refused extends Error {}

/** Throws `Refused` unless the player has allowed the device in the app. He is not asked. */
async function check(device: Device): Promise<void> {
  if (!(await globalThis.nativeShell?.media?.isAllowed(device))) throw new Refused(`No permission for the ${device}`);
}

/**
 * Asks for a permission in the app. A player who says no is told where he can change his mind, and `Refused` is thrown.
 */
async function request(device: Device): Promise<void> {
  if (await globalThis.nativeShell?.media?.ask(device)) return;
  const name = device === 'camera' ? 'Camera' : 'Microphone';
  const advice = `${name} Access is required. Turn on ${name} Access under Settings`;
  alert(
    getOS() === 'iOS' ? translate(`${advice} > Privacy > ${name} > `) + $app.appModelName : translate(`${advice}.`),
  );
  throw new Refused(`${name} permission denied`);
}

/** Opens a device in a browser, which asks the player where it has to. The caller has to `release` the stream. */
export async function _getUserMedia(constraints: MediaStreamConstraints = {}): Promise<MediaStream> {
  if (navigator.mediaDevices) return navigator.mediaDevices.getUserMedia(constraints);
  throw new Error('This feature is available only in secure contexts (HTTPS), in some or all supporting browsers.');
}

/** Lets go of a stream, so that the device's light goes out. */
export function release(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}
