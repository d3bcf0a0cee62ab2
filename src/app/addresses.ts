/** Reads an address; undefined when it is none. Some players' browsers have neither `URL.parse` nor `URL.canParse`. */
export function parseAddress(address: string, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}

/**
 * The whole address, if its protocol is https; else undefined. A client on a developer's own machine may also use the
 * protocol of its page.
 */
export function safeAddress(address: string | undefined, base: string): string | undefined {
  const url = address ? parseAddress(address, base) : undefined;
  const isOnOwnMachine = BUILD_SETTINGS.env === 'loc' && url?.protocol === location.protocol;
  return url?.protocol === 'https:' || isOnOwnMachine ? url?.href : undefined;
}

/**
 * Opens another site beside the client, without access to this page. Where the browser opens no new window, the site
 * takes the place of the client.
 */
export function openOutside(address: string): void {
  const shell = globalThis.nativeShell;
  if (shell?.openInBrowser) {
    shell.openInBrowser(address);
    return;
  }
  // "noopener" would not tell whether there is a window. Apps know "_system" as the device's browser.
  const page = window.open(address, shell ? '_system' : '_blank');
  if (page) page.opener = null;
  else location.href = address;
}
