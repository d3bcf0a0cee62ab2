/** Loads files one after the other: each is asked for when the one before has come, or has failed. */
export const syncLoader = {
  /** Loads the files in their order. `lastBegun` runs as soon as the last one is on its way. */
  async load(paths: readonly string[], lastBegun?: () => void): Promise<void> {
    for (const [i, path] of paths.entries()) {
      const loaded = addFile(path, `${path}${globalThis.BUILD_SETTINGS?.cacheVersion ?? ''}`);
      if (i === paths.length - 1) lastBegun?.();
      await loaded;
    }
  },
};

/** Loads files like `syncLoader`, but from addresses without the version of the client. */
export const scriptLoader = {
  async load(paths: readonly string[]): Promise<void> {
    for (const path of paths) await addFile(path);
  },
};

export const cssLoader = scriptLoader;

export const loadScript = (path: string) => syncLoader.load([path]);

function addFile(path: string, address = path): Promise<void> {
  const element = path.endsWith('.css')
    ? Object.assign(document.createElement('link'), { rel: 'stylesheet', href: address })
    : Object.assign(document.createElement('script'), { src: address });
  return new Promise((resolve) => {
    element.onload = () => resolve();
    element.onerror = () => resolve();
    document.head.append(element);
  });
}

/**
 * Calls something every `period` ms, the first time as soon as the returned `run` is called. A late call does not delay
 * the ones after it.
 */
export function mySetInterval(period: number, run: () => void): { run(): void; stop(): void } {
  let planned = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  function beat(): void {
    planned ||= Date.now();
    run();
    planned += period;
    timer = setTimeout(beat, Math.max(0, planned - Date.now()));
  }
  return { run: beat, stop: () => clearTimeout(timer) };
}

/** Calls something every `period` ms like `mySetInterval`, for the first time after that period. It never ends. */
export function setCorrectingInterval(run: () => void, period: number): void {
  setTimeout(mySetInterval(period, run).run, period);
}
