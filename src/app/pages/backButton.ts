const BACK_STEPS = 21;

/** The next steps back stay on this page: a careless swipe costs no hand. */
export function holdBackButton(): void {
  for (let step = 0; step < BACK_STEPS; step++) history.pushState(null, '', location.href);
}
