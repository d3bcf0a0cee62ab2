import type { Bytes } from '../wire/tableSocket';
import { getOS } from './helpers/device';
import { device } from './settings';

/** What the app around the client offers on a phone or tablet. In a browser there is none. */
export interface NativeShell {
  /** The kind of app. The page carries it as a class, "iosApp" for "ios". */
  mode: string;
  deviceInfo?(): Promise<{ model: string; platform: string }>;
  deviceId?(): Promise<string>;
  keepAwake?(): void;
  /** Keeps the size of texts, whatever the device is set to. */
  ignoreTextZoom?(): void;
  isLocationOn?(): Promise<boolean>;
  openLocationSettings?(): void;
  /** Asks the player for what he has not allowed yet. */
  requestPermissions?(wanted: ('microphone' | 'camera' | 'storage')[]): Promise<void>;
  /** Camera, microphone, and the playing of sounds. The app hands over recordings, and deletes their files. */
  media?: {
    /** Whether the player has allowed a device; he is not asked. */
    isAllowed(device: 'camera' | 'microphone'): Promise<boolean>;
    /** Asks the player for a device, and tells whether he has allowed it. */
    ask(device: 'camera' | 'microphone'): Promise<boolean>;
    /** Records sound, as M4A. */
    startRecord(): Promise<void>;
    stopRecord(): Promise<Bytes>;
    /** Records a clip of the player, as MP4. On iOS only. */
    startRecordVideo(): Promise<void>;
    stopRecordVideo(): Promise<Bytes>;
    /** Takes a small photo, a JPEG in Base64. On iOS only. */
    captureImage(): Promise<string>;
    /** Plays a recording, or a file of the app by its path; never on a locked screen. Resolves when it has ended. */
    play(file: Bytes | string, until: AbortSignal): Promise<void>;
  };
  /** The address to which the operator's messages reach this device. Fails when the player wants none. */
  pushToken?(): Promise<string>;
  /** Shows messages that come while the app is open. */
  onPush?(show: (message: string) => void): void;
  /** Resolves with the player's access token at Facebook, or with undefined when he has cancelled. */
  facebookLogin?(appId: string): Promise<string | undefined>;
  facebookLogout?(): void;
  /** The store of the device, through which players buy. */
  store?: {
    products(ids: string[]): Promise<unknown[]>;
    buy(productId: string): Promise<Purchase>;
    /** Tells the store that the player has got what he bought, so that he can buy it again. */
    consume(purchase: Purchase): Promise<void>;
    /**
     * Restores purchases that were paid and not delivered. The app has to book them at the service: the client books
     * only what `buy` returns.
     */
    restore(): Promise<void>;
  };
  /** Opens the app's page in the store of the device. */
  openMarket?(appId: string): void;
  openInBrowser?(address: string): void;
  exit?(): void;
  /**
   * Lets the player take or choose a photo, and gives a PNG in Base64, turned upright. `quality` is in per cent, the
   * size in pixels. Fails when the player takes none.
   */
  getPicture?(wanted: { source: 'camera' | 'album'; quality: number; width: number; height: number }): Promise<string>;
}

/** What the store of the device says of a purchase. */
interface Purchase {
  transactionId: string;
  receipt: string;
  productType?: string;
  signature?: string;
}

declare global {
  /** The app around the client, which sets this before it opens the page. */
  var nativeShell: NativeShell | undefined;
}

/** The time from the launch until the app is asked which device this is. */
const INFO_MS = 3000;

/** Prepares the app around the client, and asks it which device this is. In a browser there is nothing to do. */
export function useNativeShell(): void {
  const shell = globalThis.nativeShell;
  if (!shell) return;
  document.addEventListener('deviceready', () => {
    shell.keepAwake?.();
    shell.ignoreTextZoom?.();
    // The device's back button does nothing: the way back is in the pages.
    document.addEventListener('backbutton', (event) => event.preventDefault());
    void shell.requestPermissions?.(['microphone', 'camera', 'storage']);
    if (shell.media && getOS() === 'iOS') void askForMedia();
  });
  setTimeout(async () => {
    const [info, uuid] = await Promise.allSettled([shell.deviceInfo?.(), shell.deviceId?.()]);
    if (info.status === 'fulfilled' && info.value) {
      const { model, platform } = info.value;
      device.model = model;
      if (/^ios$/i.test(platform)) device.platform = 'iOS';
      if (/^android$/i.test(platform)) device.platform = 'Android';
    }
    if (uuid.status === 'fulfilled' && uuid.value) device.uuid = uuid.value;
  }, INFO_MS);
}

/**
 * Asks for camera and microphone on iOS. A player who says no is told where he can change his mind, which
 * `requestPermissions` doesn't do. Tables that need a camera ask for it again.
 */
async function askForMedia(): Promise<void> {
  const { requestMicPermission, requestCameraPermission } = await import('./media/permissions');
  await Promise.allSettled([requestMicPermission(), requestCameraPermission()]);
}

let pushAddress: Promise<string | undefined> | undefined;

/**
 * Asks for the address to which the operator's messages reach this device, once, with the first login; undefined when
 * there is none. From then on, messages that come while the app is open are shown.
 */
export function pushToken(): Promise<string | undefined> {
  const shell = globalThis.nativeShell;
  if (!pushAddress && shell?.pushToken) shell.onPush?.((message) => message && alert(message));
  pushAddress ??= shell?.pushToken?.().catch(() => undefined) ?? Promise.resolve(undefined);
  return pushAddress;
}
