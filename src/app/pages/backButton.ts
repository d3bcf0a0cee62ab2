const BACK_STEPS = 21;
/** A browser that has not gone back by then (ms) doesn't. */
const PATIENCE = 1000;

/** What the history keeps of a page that holds the player: the steps to its first entry, and where he came from. */
interface Held {
  held: number;
  from: string;
}

const entry = () => (history.state ?? {}) as Partial<Held>;

let before = '';
let shown = location.hash;
window.addEventListener('hashchange', ({ oldURL }) => {
  if (!oldURL) return;
  before = new URL(oldURL).hash;
  shown = location.hash;
});

/** The next steps back stay on this page: a careless swipe costs no hand. */
export function holdBackButton(): void {
  // Also after a reload.
  if (entry().held !== undefined) return;
  const from = before;
  try {
    history.replaceState({ held: 0, from } satisfies Held, '');
    for (let held = 1; held <= BACK_STEPS; held++) history.pushState({ held, from } satisfies Held, '');
  } catch (error) {
    // Browsers take only so many in a short time.
    console.warn(error);
  }
}

/** Opens a page in place of this one: Back leads to where the player was before, and the history stays as short. */
export function replacePage(route: string): void {
  const { held = 0, from = before } = entry();
  if (location.hash === route) return;
  location.hash = route;
  const goBack = () => {
    if (location.hash !== route) return;
    window.addEventListener('popstate', () => takePlace(route), { once: true, signal: AbortSignal.timeout(PATIENCE) });
    history.go(from === route ? -held - 2 : -held - 1);
  };
  window.addEventListener('hashchange', goBack, { once: true });
}

/** The page of this address is open already: only the history has to hear of it. */
function takePlace(route: string): void {
  if (location.hash === route || shown !== route) return;
  const silence = (event: HashChangeEvent) => {
    event.stopImmediatePropagation();
    if (new URL(event.newURL).hash === route) window.removeEventListener('hashchange', silence, true);
  };
  window.addEventListener('hashchange', silence, true);
  location.replace(route);
}
