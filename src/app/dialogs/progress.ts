/** True while `showProgress` keeps the overlay in view. */
let isHeld = false;
/** The number of things that the player waits for, by `withProgress`. */
let runningWork = 0;

function update(): void {
  const overlay = document.querySelector<HTMLElement>('.loading-container');
  if (overlay) overlay.hidden = !isHeld && runningWork === 0;
}

/** Shows the progress overlay, or hides it unless `withProgress` still needs it. */
export function showProgress(on: boolean): void {
  isHeld = on;
  update();
}

export async function withProgress<T>(work: Promise<T>): Promise<T> {
  runningWork++;
  update();
  try {
    return await work;
  } finally {
    runningWork--;
    update();
  }
}
