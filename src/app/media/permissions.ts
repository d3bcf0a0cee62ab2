import { $app } from '../app';
import { getOS } from '../helpers/device';
import { translate } from '../texts/texts';

/** Whether camera and microphone may be used. Each question resolves when they may, and fails when not. */
export type Device = 'camera' | 'microphone';

export const checkCameraPermission = () => check('camera');
export const checkMicPermission = () => check('microphone');
export const requestCameraPermission = () => request('camera');
export const requestMicPermission = () => request('microphone');
export const requestCameraPermission_browser = async () => release(await _getUserMedia({ video: true }));
export const requestMicPermission_browser = async () => release(await _getUserMedia({ audio: true }));

/** The player has said no; any other failure is the device's. */
export class Refused extends Error {}

/** In the app, without a question to the player. */
async function check(device: Device): Promise<void> {
  if (!(await globalThis.nativeShell?.media?.isAllowed(device))) throw new Refused(`No permission for the ${device}`);
}

/** In the app. Who says no is told where he can change his mind. */
async function request(device: Device): Promise<void> {
  if (await globalThis.nativeShell?.media?.ask(device)) return;
  const name = device === 'camera' ? 'Camera' : 'Microphone';
  const advice = `${name} Access is required. Turn on ${name} Access under Settings`;
  alert(
    getOS() === 'iOS' ? translate(`${advice} > Privacy > ${name} > `) + $app.appModelName : translate(`${advice}.`),
  );
  throw new Refused(`${name} permission denied`);
}

/** The browser asks the player where it has to. Whoever gets the stream has to `release` it. */
export async function _getUserMedia(constraints: MediaStreamConstraints = {}): Promise<MediaStream> {
  if (navigator.mediaDevices) return navigator.mediaDevices.getUserMedia(constraints);
  throw new Error('This feature is available only in secure contexts (HTTPS), in some or all supporting browsers.');
}

/** The device's light goes out. */
export function release(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}
