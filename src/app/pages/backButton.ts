/** The number of steps back after which the player is still on a page with tables, or in a tambola room. */
const BACK_STEPS = 21;

/** What an entry of the browser's history keeps of its page. */
interface HistoryEntry {
  /** The number of steps back to the first entry of the page. */
  held: number;
  /** The address from which the player came to the page. */
  from: string;
}

/** What the current entry of the browser's history keeps; nothing when it was never marked. */
const entry = () => (history.state ?? {}) as Partial<HistoryEntry>;

let previousAddress = '';
let currentAddress = '';
/**
 * Steps back in the history that the browser has not finished yet, so that `route` can take the place of the old page.
 * The player doesn't wait for them: `wanted` is the address where he is by now.
 */
let wayBack: { route: string; wanted: string } | undefined;
/** True when the history has been put right for a page that is open already. */
let isPutRight = false;

// This listener comes before that of the router: an event that is stopped here opens no page.
window.addEventListener('hashchange', (event) => {
  // A page that is opened anew sends this event itself, without addresses.
  if (!event.oldURL) return;
  if (isPutRight && location.hash === currentAddress) {
    event.stopImmediatePropagation();
    return;
  }
  isPutRight = false;
  previousAddress = new URL(event.oldURL).hash;
  currentAddress = location.hash;
});

// This event comes with new addresses too, not only with steps back.
window.addEventListener('popstate', () => {
  if (!wayBack) return;
  const { route, wanted } = wayBack;
  if (entry().held === undefined && location.hash !== route) {
    // The player has opened another page while the browser was still going back.
    wayBack.wanted = location.hash;
    return;
  }
  wayBack = undefined;
  if (location.hash === wanted) return;
  // The browser has gone back: the page that the player sees gets its address again. `route` takes the place of the old
  // page; another page, which the player has opened since, comes after the entry that the browser has reached.
  isPutRight = true;
  if (wanted === route) location.replace(route);
  else location.hash = wanted;
});

/** Keeps the player on this page through his next steps back, so that a careless swipe does not end his game. */
export function holdBackButton(): void {
  // After a reload the history still has these steps.
  if (!entry().held) mark(BACK_STEPS);
}

/**
 * Opens a page in place of this one. Back returns here only if the player opens yet another page before the browser has
 * put its history right.
 */
export function replacePage(route: string): void {
  if (location.hash === route) return;
  if (entry().held === undefined) mark(0);
  const { held = 0, from } = entry();
  wayBack = undefined;
  location.hash = route;
  const goBack = () => {
    if (location.hash !== route) return;
    wayBack = { route, wanted: route };
    // To the first entry of the old page, or one further where the player had come from the page that opens.
    history.go(from === route ? -held - 2 : -held - 1);
  };
  window.addEventListener('hashchange', goBack, { once: true });
}

/** Marks the current entry of the history as the first one of its page, and adds so many steps to go back on it. */
function mark(steps: number): void {
  const { from = previousAddress } = entry();
  try {
    history.replaceState({ held: 0, from } satisfies HistoryEntry, '');
    for (let held = 1; held <= steps; held++) history.pushState({ held, from } satisfies HistoryEntry, '');
  } catch (error) {
    // Browsers take only so many changes of the history in a short time.
    console.warn(error);
  }
}
