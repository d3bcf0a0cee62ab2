import { parseAddress, safeAddress } from '../addresses';
import { getOS, isRealIpad } from '../helpers/device';

/**
 * The address of the app, as our own host tells it: on iPhones and iPads the one for iOS, if there is one, and else the
 * one for Android. When the host tells neither, it is the address that was asked.
 *
 * `asked` is the address at which to ask. It may stand in the link that has opened the page, so anybody may have
 * written it: one on another host is ignored.
 */
export async function findDownload(asked = ''): Promise<string> {
  const own = new URL(BUILD_SETTINGS.downloadAPILink, location.href);
  const other = asked ? parseAddress(asked, location.href) : undefined;
  const endpoint = (other?.origin === own.origin ? other : own).href;
  try {
    const reply = await fetch(endpoint, { signal: AbortSignal.timeout(10_000) });
    if (!reply.ok) return endpoint;
    const { android, ios } = (await reply.json()) as { android?: string; ios?: string };
    const isApple = getOS() === 'iOS' || isRealIpad() || /iPhone|iPod/.test(navigator.userAgent);
    return safeAddress((isApple && ios) || android, endpoint) ?? endpoint;
  } catch {
    return endpoint;
  }
}
