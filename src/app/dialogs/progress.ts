let held = false;
let running = 0;

function update(): void {
  const overlay = document.querySelector<HTMLElement>('.loading-container');
  if (overlay) overlay.hidden = !held && running === 0;
}

/** Shows or hides the overlay that turns while the player waits. Requests have their own. */
export function showProgress(on: boolean): void {
  held = on;
  update();
}

/** Shows the overlay for as long as the work takes. */
export async function withProgress<T>(work: Promise<T>): Promise<T> {
  running++;
  update();
  try {
    return await work;
  } finally {
    running--;
    update();
  }
}
