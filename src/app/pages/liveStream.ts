import { $app } from '../app';
import { initialPage } from './fragments';

/** How far a finger may slip on a tap. */
const SLIP_PIXELS = 6;

/**
 * Puts the live stream's button and its screen into the page. The lobby shows the button, "#liveStreamDragPanel", when
 * there is a stream.
 */
export async function addLiveStream(): Promise<void> {
  const overlay = await initialPage('livestream-div', 'dist/html/lobby_live.html');
  const button = overlay?.querySelector<HTMLElement>('#liveStreamDragPanel');
  const streamScreen = overlay?.querySelector<HTMLElement>('#liveStreamMainContent');
  const close = overlay?.querySelector<HTMLElement>('#liveStreamCloseBtn');
  if (!overlay || !button || !streamScreen || !close) return;
  document.body.prepend(overlay);

  const toggle = (open: boolean) => {
    $app.playSound('menuTap');
    streamScreen.hidden = !open;
    button.hidden = open;
    (open ? close : button).focus({ preventScroll: true });
  };
  close.onclick = () => toggle(false);
  button.onclick = () => {
    if (globalThis.nativeShell) {
      // In the native shell, the live site opens in a window of its own.
      open(`https://${BUILD_SETTINGS.liveUrl}/game/live.html`, '_blank', 'noopener');
      return;
    }
    if (!streamScreen.querySelector('iframe')) streamScreen.prepend(makeFrame());
    toggle(true);
  };
  makeDraggable(button, overlay);
}

/** Makes the frame in which the stream plays. Its address names hosts from which the page around it may come. */
function makeFrame(): HTMLIFrameElement {
  const address = new URL(BUILD_SETTINGS.livePlayerUrl ?? '', location.href);
  for (const parent of ['localhost', 'android', 'file', BUILD_SETTINGS.liveUrl])
    address.searchParams.append('parent', parent);
  const stream = document.createElement('iframe');
  Object.assign(stream, {
    id: 'liveStreamI',
    title: 'Live',
    src: address.href,
    allowFullscreen: true,
    referrerPolicy: 'no-referrer',
  });
  return stream;
}

/** Lets the button follow a finger, which then doesn't open the stream. */
function makeDraggable(button: HTMLElement, area: HTMLElement): void {
  let from: { x: number; y: number; left: number; top: number } | undefined;
  let isDragged = false;
  button.onpointerdown = ({ pointerId, clientX: x, clientY: y }) => {
    button.setPointerCapture(pointerId);
    from = { x, y, left: button.offsetLeft, top: button.offsetTop };
    isDragged = false;
  };
  button.onpointermove = ({ clientX, clientY }) => {
    if (!from) return;
    const [dx, dy] = [clientX - from.x, clientY - from.y];
    isDragged ||= Math.hypot(dx, dy) > SLIP_PIXELS;
    if (!isDragged) return;
    button.classList.add('dragging');
    button.style.left = `${clamp(from.left + dx, area.clientWidth - button.offsetWidth)}px`;
    button.style.top = `${clamp(from.top + dy, area.clientHeight - button.offsetHeight)}px`;
  };
  button.onpointerup = button.onpointercancel = () => {
    from = undefined;
    button.classList.remove('dragging');
  };
  button.addEventListener(
    'click',
    (event) => {
      // A press of the keyboard has the `detail` 0, and opens the stream also after a drag.
      if (isDragged && event.detail) event.stopImmediatePropagation();
    },
    true,
  );
}

const clamp = (value: number, most: number) => Math.max(0, Math.min(value, most));
