import type { Container } from 'pixi.js';

/** What the screen shows of the room, in canvas units: a tall screen shows more of it above and below the canvas. */
export interface View {
  top: number;
  bottom: number;
  /** The upper edge of what can be written on, below the camera of a phone. */
  clear: number;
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

/** How much the canvas shrinks to be seen whole between the insets, and what the screen shows then. */
export function viewOn(screen: Size, insets: Insets, canvas: Size): View & { scale: number } {
  const free = screen.height - insets.top - insets.bottom;
  const scale = Math.min(screen.width / canvas.width, free / canvas.height);
  const clear = (canvas.height - free / scale) / 2;
  return { scale, clear, top: clear - insets.top / scale, bottom: clear + (free + insets.bottom) / scale };
}

let view: View | undefined;
const followers = new Set<(view: View) => void>();

/** Fits a drawing to the view: now, and whenever the player turns his device or resizes the window. */
export function followView(drawing: Container, place: (view: View) => void): void {
  if (view) place(view);
  followers.add(place);
  drawing.once('destroyed', () => followers.delete(place));
}

export function setView(next: View): void {
  view = next;
  for (const place of followers) place(next);
}
