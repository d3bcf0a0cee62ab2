import { getOS } from '../helpers/device';

/** Where the app is to be had, for this device. `asked` comes with the address of the page: it may be anything. */
export async function findDownload(asked: string): Promise<string> {
  const endpoint = safeAddress(asked, location.href) ?? new URL(BUILD_SETTINGS.downloadAPILink, location.href).href;
  try {
    const reply = await fetch(endpoint, { signal: AbortSignal.timeout(10_000) });
    if (!reply.ok) return endpoint;
    const { android, ios } = (await reply.json()) as { android?: string; ios?: string };
    const isApple = getOS() === 'iOS' || /iPhone|iPad|iPod/.test(navigator.userAgent);
    return safeAddress((isApple && ios) || android, endpoint) ?? endpoint;
  } catch {
    return endpoint;
  }
}

/** The whole address, if it is one with https. A page on the own machine may go on without. */
export function safeAddress(address: string | undefined, base: string): string | undefined {
  if (!address || !URL.canParse(address, base)) return undefined;
  const { protocol, href } = new URL(address, base);
  const plain = BUILD_SETTINGS.env === 'loc' && protocol === location.protocol;
  return protocol === 'https:' || plain ? href : undefined;
}
