export type OS = 'iOS' | 'Mac OS' | 'Windows' | 'Android' | 'Linux';

const inShell = () => Boolean(globalThis.nativeShell);

/** The operating system of the device; null for an unknown one. */
export function getOS(): OS | null {
  const { platform, userAgent } = navigator;
  // Newer iPads call themselves a Mac. In the app, a Mac is taken for an iPad; in a browser, such an iPad for a Mac.
  if (/^(Macintosh|MacIntel|MacPPC|Mac68K)$/.test(platform)) return inShell() ? 'iOS' : 'Mac OS';
  if (/^(iPhone|iPad|iPod)$/.test(platform)) return 'iOS';
  if (/^(Win32|Win64|Windows|WinCE)$/.test(platform)) return 'Windows';
  if (userAgent.includes('Android')) return 'Android';
  return platform.includes('Linux') ? 'Linux' : null;
}

/** The operating system: 1 iOS, 2 Android, 0 anything else, in the app or a browser. */
export function getOSType(): 0 | 1 | 2 {
  const os = getOS();
  return os === 'iOS' ? 1 : os === 'Android' ? 2 : 0;
}

/** The kind of device: 1 the app on iOS, 2 the app on Android, 0 anything else, browsers included. */
export const getDeviceType = () => (inShell() ? getOSType() : 0);

/** Whether the device is an iPad. Newer ones call themselves a Mac, but no Mac has a touch screen. */
export function isRealIpad(): boolean {
  const { userAgent } = navigator;
  return /ipad/i.test(userAgent) || (/macintosh/i.test(userAgent) && 'ontouchend' in document);
}

export const isMobile = () => /Android|webOS|iPhone|iPad|iPod|BlackBerry|Windows Phone/i.test(navigator.userAgent);
export const isChrome = () => /chrome/i.test(navigator.userAgent);
/** Whether the browser is one of the well-known ones. */
export const checkBrowser = () => /Firefox|Opera|Trident|Edge|Chrome|Safari/.test(navigator.userAgent);

/** The player's position, read once; undefined when the device can't tell, or the player won't. */
export function getLocation(): Promise<GeolocationPosition | undefined> {
  return new Promise((resolve) => {
    if (!navigator.geolocation) return resolve(undefined);
    navigator.geolocation.getCurrentPosition(resolve, () => resolve(undefined), {
      enableHighAccuracy: true,
      timeout: 15_000,
    });
  });
}

/** Lets the browser ask for permission now, and not when a table wants to know the player's position. */
export const testLocation = () => void getLocation();

/** Finds the device's own network addresses, and tells each once. */
export function getUserIP(found: (address: string) => void): void {
  const known = new Set<string>();
  const connection = new RTCPeerConnection({ iceServers: [] });
  connection.onicecandidate = ({ candidate }) => {
    if (!candidate) return connection.close();
    const address = candidate.address ?? '';
    if (!/^(\d{1,3}(\.\d{1,3}){3}|[\da-f]{1,4}(:[\da-f]{1,4}){7})$/i.test(address) || known.has(address)) return;
    known.add(address);
    found(address);
  };
  // The browser looks for its addresses once a connection is offered that has something to carry.
  connection.createDataChannel('');
  connection.createOffer().then((offer) => connection.setLocalDescription(offer));
}

export async function fullScreen(): Promise<void> {
  await document.documentElement.requestFullscreen?.();
}

/** Leaves the full screen. */
export async function smolScreen(): Promise<void> {
  if (document.fullscreenElement) await document.exitFullscreen?.();
}

/** Fills the screen with the client, and keeps it upright when the device is turned. */
export async function lockScreen(): Promise<void> {
  await fullScreen();
  const orientation = screen.orientation as ScreenOrientation & { lock?(kind: string): Promise<void> };
  await orientation.lock?.('portrait-primary');
}
