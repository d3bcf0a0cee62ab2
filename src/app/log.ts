/** Writes to the console, when the build settings ask for it. Never hand it a session id or a password. */
export function con(...values: unknown[]): void {
  if (globalThis.BUILD_SETTINGS?.debug) console.log(...values);
}
