/** The time after which an animation counts as over, should the browser not say so. */
const LONGEST_MS = 600;

/** The elements that move, each with the way to bring it to its end at once. */
const moving = new WeakMap<HTMLElement, () => void>();

/**
 * Plays the animation of a class in the style sheets, such as "fadeIn"; with "none" nothing moves. Resolves when it is
 * over.
 */
export function animate(element: HTMLElement, animation: string): Promise<void> {
  moving.get(element)?.();
  if (animation === 'none') return Promise.resolve();
  const classes = [animation.startsWith('slide') ? 'animatedFaster' : 'animatedFast', animation];
  element.classList.add(...classes);
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      element.removeEventListener('animationend', onEnd);
      element.classList.remove(...classes);
      moving.delete(element);
      resolve();
    };
    const onEnd = (event: Event) => {
      if (event.target === element) end();
    };
    const timer = setTimeout(end, LONGEST_MS);
    element.addEventListener('animationend', onEnd);
    moving.set(element, end);
  });
}

/** The elements on their way out, which may still be called back. */
const leaving = new WeakSet<HTMLElement>();

/**
 * Shows a hidden element. Resolves when it has arrived. With the class "tapOutClose" a tap on its parent, beside it,
 * takes it away, and then hides the layer in which that parent lies.
 */
export async function showMe2(element: HTMLElement, animation = 'fadeIn'): Promise<void> {
  if (!element.hidden && !leaving.delete(element)) return;
  element.hidden = false;
  const around = element.parentElement;
  if (element.classList.contains('tapOutClose') && around) {
    around.onclick = async (event) => {
      if (event.target instanceof Node && element.contains(event.target)) return;
      await hideMe2(element);
      if (around.parentElement) around.parentElement.hidden = true;
    };
  }
  await animate(element, animation);
}

/** Hides an element. Resolves when its animation is over, or at once when it was hidden or leaving already. */
export async function hideMe2(element: HTMLElement, animation = 'zoomOut'): Promise<void> {
  if (element.hidden || leaving.has(element)) return;
  leaving.add(element);
  await animate(element, animation);
  if (leaving.delete(element)) element.hidden = true;
}

/** Shows a hidden element at once. */
export function showMe(element: HTMLElement): void {
  leaving.delete(element);
  element.hidden = false;
}

export function hideMe(element: HTMLElement): void {
  leaving.delete(element);
  element.hidden = true;
}

/** Turns an element about its centre, in degrees. Resolves when it has arrived. */
export async function animateRotate(
  element: HTMLElement,
  from: number,
  to: number,
  ms: number,
  easing = 'ease-in-out',
): Promise<void> {
  const turns = [from, to].map((angle) => ({ transform: `rotate(${angle}deg)` }));
  await element.animate(turns, { duration: ms, easing, fill: 'forwards' }).finished;
}

/** Lets buttons and links shrink while they are pressed; with "click-resize2" they shrink more. */
export function addClickResize(elements: Iterable<Element>, className = 'click-resize'): void {
  for (const element of elements) element.classList.add(className);
}
