import { CanvasTextMetrics, TexturePool, Ticker, WebGLRenderer } from 'pixi.js';
import { $app } from '../../app/app';
import { translate } from '../../app/texts/texts';
import { frameLoop } from './frameLoop';
import { FONT, g, SHARPEST } from './g';
import { putAway } from './resources';
import { type Insets, setView, viewOn } from './view';

/** The element around the canvas, which has its size. It also holds tables that are pages, and the insurance dialog. */
export const canvasBox = document.createElement('div');
canvasBox.className = 'canvasBox';

/** The time after which a picture that is not drawn is removed from the graphics card. */
const UNSEEN_MS = 10_000;

/** Resolves when the canvas is ready; undefined until it is opened, and again if that fails. */
let canvas: Promise<void> | undefined;

/** Makes the canvas of the tables, and puts it into the page. Once that succeeds, calls do nothing. */
export function openCanvas(): Promise<void> {
  canvas ??= makeCanvas().catch((error: unknown) => {
    canvas = undefined;
    throw error;
  });
  return canvas;
}

async function makeCanvas(): Promise<void> {
  const page = document.querySelector<HTMLElement>('#gameStage');
  if (!page) throw new Error('The page has no place for the canvas');

  // The library's own tickers stand still: the frame loop advances them with the picture.
  for (const ticker of [Ticker.shared, Ticker.system]) {
    ticker.autoStart = false;
    ticker.stop();
  }
  const renderer = new WebGLRenderer();
  const { canvasWidth: width, canvasHeight: height } = $app;
  await renderer.init({
    width,
    height,
    // The canvas is transparent: where nothing is drawn on it, the page behind it shows.
    backgroundAlpha: 0,
    antialias: devicePixelRatio < 2,
    accessibilityOptions: { activateOnTab: false },
  });
  freeOldTexts(renderer);
  // The renderer itself only removes pictures while it draws. In the lobby it would keep those of closed tables.
  setInterval(() => putAway(performance.now() - UNSEEN_MS), UNSEEN_MS / 5);
  renderer.canvas.id = 'gameStageCanvas';
  renderer.canvas.setAttribute('role', 'img');
  renderer.canvas.setAttribute('aria-label', translate('game tables', 'ucfirst'));
  // After a tap the browser also sends a click, which would hit a dialog that the tap has just opened over the table.
  renderer.canvas.addEventListener('touchend', (event) => event.cancelable && event.preventDefault());
  // Only the main button of a mouse works at the tables.
  canvasBox.addEventListener('pointerdown', (event) => event.button > 0 && event.stopPropagation(), true);
  canvasBox.append(renderer.canvas);
  page.append(canvasBox);
  // With `actualSize`, a unit of the canvas is a pixel of the page. It helps developers to lay out a table.
  if ($app.actualSize) {
    page.style.overflow = 'auto';
    canvasBox.style.height = `${height}px`;
  }

  const resize = () => {
    // While the lobby is shown, the page of the tables has no size.
    if (!page.clientHeight) return;
    const screen = $app.actualSize ? { width, height } : sizeOf(page);
    const { scale, ...view } = viewOn(screen, insetsOf(page), { width, height });
    canvasBox.style.width = `${width * scale}px`;
    g.stage.y = -view.top;
    setView(view);
    renderer.resize(width, view.bottom - view.top, Math.min(scale * devicePixelRatio, SHARPEST));
    renderer.render(g.stage);
  };
  new ResizeObserver(resize).observe(page);
  resize();
  // A phone may free the memory of the canvas. Pictures are restored by themselves. Texts are drawn anew, and must not
  // get the textures that were lost.
  renderer.canvas.addEventListener('webglcontextrestored', () => TexturePool.clear(true));

  frameLoop.draw = () => {
    const now = performance.now();
    Ticker.system.update(now);
    Ticker.shared.update(now);
    renderer.render(g.stage);
  };
  // Texts that are drawn before their font has been loaded would keep the wrong letters.
  const fonts = [`400 28px ${FONT}`, `700 28px ${FONT}`, '28px DS-Digital'];
  await Promise.allSettled(fonts.map((font) => document.fonts.load(font)));
}

/**
 * Makes the renderer forget texts that are no longer shown. It would keep an entry for each, and every round brings new
 * numbers.
 */
function freeOldTexts(renderer: WebGLRenderer): void {
  renderer.gc.addCollection(renderer.canvasText, '_activeTextures', 'hash');
  // The canvas on which texts are measured also keeps them all, until something is drawn on it.
  const canvas = document.createElement('canvas');
  Reflect.set(CanvasTextMetrics, '__canvas', canvas);
  renderer.scheduler.repeat(() => canvas.getContext('2d')?.clearRect(0, 0, 1, 1), 30_000);
}

const sizeOf = ({ clientWidth: width, clientHeight: height }: HTMLElement) => ({ width, height });

/** The edges of the screen with its camera and its home bar, which the page's styles give as `scroll-padding`. */
function insetsOf(page: HTMLElement): Insets {
  const { scrollPaddingTop, scrollPaddingBottom } = getComputedStyle(page);
  return { top: Number.parseFloat(scrollPaddingTop) || 0, bottom: Number.parseFloat(scrollPaddingBottom) || 0 };
}
