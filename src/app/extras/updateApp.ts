/*
 * Chooses between a download page, the market of the device and a notice, by the edition and the
 * system. Once a page or the market has been opened, the app closes itself, except on the early
 * way out through `findDownload`.
 */
import { openOutside } from '../addresses';
import { $app, AppType } from '../app';
import { showNotice } from '../dialogs/notices';
import { getOS } from '../helpers';
import { findDownload } from '../start/download';
import { NOT_AVAILABLE } from '../texts/numberedKeys';

/** Leads to where this edition and this device get the app's new version, or tells that it is not available. */
export async function updateApp(): Promise<void> {
  const shell = globalThis.nativeShell;
  const isStoreApp = $app.appType === AppType.store;
  if (!isStoreApp && $app.velkarmode) return openOutside(await findDownload());

  const os = getOS();
  const address = downloadPage(isStoreApp);
  // An Android store app whose shell lacks `openMarket` ends at the notice, even if `storeAppPage`
  // is set.
  if (isStoreApp && os === 'Android' && shell?.openMarket) shell.openMarket($app.id);
  else if (address && (os === 'iOS' || (os === 'Android' && !isStoreApp))) openOutside(address);
  else return showNotice({ msg: NOT_AVAILABLE, class: 'warn' });
  shell?.exit?.();
}

function downloadPage(isStoreApp: boolean): string | undefined {
  const { storeAppPage, appDownloadPage, appDownloadToken = '' } = BUILD_SETTINGS;
  if (isStoreApp) return storeAppPage;
  if (!appDownloadPage) return undefined;
  // A relative page is resolved against the current address, and `set` replaces a `t` that it may
  // already carry.
  const page = new URL(appDownloadPage, location.href);
  page.searchParams.set('t', appDownloadToken);
  return page.href;
}
