import type { Container } from 'pixi.js';

/**
 * The heights between which the screen shows something, in canvas units. The canvas itself goes from 0 to its height; a
 * tall screen also shows a part of the room above and below it.
 */
export interface View {
  top: number;
  bottom: number;
  /** The upper edge of the part that no camera of a phone covers. */
  clearTop: number;
}

export interface Size {
  width: number;
  height: number;
}

/** The edges of the screen that belong to its camera and its home bar, in px. */
export interface Insets {
  top: number;
  bottom: number;
}

/** The scale at which the whole canvas fits between the insets of a screen, and the view that results. */
export function viewOn(screen: Size, insets: Insets, canvas: Size): View & { scale: number } {
  const freeHeight = screen.height - insets.top - insets.bottom;
  const scale = Math.min(screen.width / canvas.width, freeHeight / canvas.height);
  const clearTop = (canvas.height - freeHeight / scale) / 2;
  return {
    scale,
    clearTop,
    top: clearTop - insets.top / scale,
    bottom: clearTop + (freeHeight + insets.bottom) / scale,
  };
}

/** The view in use; undefined until the canvas is open. */
let view: View | undefined;
const followers = new Set<(view: View) => void>();

/**
 * Lets a drawing follow the view: `place` is called now, if the canvas is open, and whenever the view changes, until
 * the drawing is destroyed.
 */
export function followView(drawing: Container, place: (view: View) => void): void {
  if (view) place(view);
  followers.add(place);
  drawing.once('destroyed', () => followers.delete(place));
}

/** Changes the view, and fits everything to it. Called when the canvas opens, and when its page gets another size. */
export function setView(next: View): void {
  view = next;
  for (const place of followers) place(next);
}
