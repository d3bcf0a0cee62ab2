const BACK_STEPS = 21;

/** What the history keeps of a page that holds the player: the steps to its first entry, and where he came from. */
interface Held {
  held: number;
  from: string;
}

const entry = () => (history.state ?? {}) as Partial<Held>;

let before = '';
let shown = '';
/** The way of the browser to where a page began. The player doesn't wait for it: `wanted` is where he is by now. */
let wayBack: { route: string; wanted: string } | undefined;
/** True when the history has been put right for a page that is open already. */
let isPutRight = false;

// This listener is the first of all: what it stops opens no page.
window.addEventListener('hashchange', (event) => {
  if (!event.oldURL) return;
  if (isPutRight && location.hash === shown) {
    event.stopImmediatePropagation();
    return;
  }
  isPutRight = false;
  before = new URL(event.oldURL).hash;
  shown = location.hash;
});

// Browsers tell of new addresses as well.
window.addEventListener('popstate', () => {
  if (!wayBack) return;
  const { route, wanted } = wayBack;
  if (entry().held === undefined && location.hash !== route) {
    wayBack.wanted = location.hash;
    return;
  }
  wayBack = undefined;
  if (location.hash === wanted) return;
  isPutRight = true;
  if (wanted === route) location.replace(route);
  else location.hash = wanted;
});

/** Keeps the next steps back on this page: a careless swipe costs no hand. */
export function holdBackButton(): void {
  // Also after a reload.
  if (!entry().held) mark(BACK_STEPS);
}

/** Opens a page in place of this one: Back leads to where the player was before, and the history stays as short. */
export function replacePage(route: string): void {
  if (location.hash === route) return;
  if (entry().held === undefined) mark(0);
  const { held = 0, from } = entry();
  wayBack = undefined;
  location.hash = route;
  const goBack = () => {
    if (location.hash !== route) return;
    wayBack = { route, wanted: route };
    history.go(from === route ? -held - 2 : -held - 1);
  };
  window.addEventListener('hashchange', goBack, { once: true });
}

function mark(steps: number): void {
  const { from = before } = entry();
  try {
    history.replaceState({ held: 0, from } satisfies Held, '');
    for (let held = 1; held <= steps; held++) history.pushState({ held, from } satisfies Held, '');
  } catch (error) {
    // Browsers take only so many changes of the history in a short time.
    console.warn(error);
  }
}
