import { CanvasTextMetrics, TexturePool, Ticker, WebGLRenderer } from 'pixi.js';
import { $app } from '../../app/app';
import { translate } from '../../app/texts/texts';
import { frameLoop } from './frameLoop';
import { FONT, g, SHARPEST } from './g';
import { putAway } from './resources';
import { type Insets, setView, viewOn } from './view';

/** A box over the canvas, as large as the tables are seen: the place for what is a page at a table. */
export const canvasBox = document.createElement('div');
canvasBox.className = 'canvasBox';

/** A picture that has not been drawn for this time leaves the graphics card. */
const UNSEEN_MS = 10_000;

let canvas: Promise<void> | undefined;

/** Makes the one canvas on which tables are drawn and puts it into the page; later calls find it there. */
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
    // The canvas has no ground of its own: some games have a part below it.
    backgroundAlpha: 0,
    antialias: devicePixelRatio < 2,
    accessibilityOptions: { activateOnTab: false },
  });
  forgetTexts(renderer);
  // Left alone, the renderer would wait a minute and more, and only while it draws: in the lobby it would keep what
  // closed tables showed.
  setInterval(() => putAway(performance.now() - UNSEEN_MS), UNSEEN_MS / 5);
  renderer.canvas.id = 'gameStageCanvas';
  renderer.canvas.setAttribute('role', 'img');
  renderer.canvas.setAttribute('aria-label', translate('game tables', 'ucfirst'));
  // After a tap the browser adds a click of its own, which would hit what the tap has just opened over the table.
  renderer.canvas.addEventListener('touchend', (event) => event.cancelable && event.preventDefault());
  // Only the main button plays.
  canvasBox.addEventListener('pointerdown', (event) => event.button > 0 && event.stopPropagation(), true);
  canvasBox.append(renderer.canvas);
  page.append(canvasBox);
  // With `actualSize` a unit of the canvas is a pixel of the page, for whoever lays out a table.
  if ($app.actualSize) {
    page.style.overflow = 'auto';
    canvasBox.style.height = `${height}px`;
  }

  const resize = () => {
    // While the lobby is shown there is no room to fit the canvas to.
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
  // A phone may take the canvas its memory. Pictures come back by themselves, texts only on fresh ground.
  renderer.canvas.addEventListener('webglcontextrestored', () => TexturePool.clear(true));

  frameLoop.draw = () => {
    const now = performance.now();
    Ticker.system.update(now);
    Ticker.shared.update(now);
    renderer.render(g.stage);
  };
  // Letters drawn before their font is there would stay as they are.
  const fonts = [`400 28px ${FONT}`, `700 28px ${FONT}`, '28px DS-Digital'];
  await Promise.allSettled(fonts.map((font) => document.fonts.load(font)));
}

/**
 * Forgets the pictures of texts that are gone: each round has a number, and each bet an amount, and they would pile up.
 */
function forgetTexts(renderer: WebGLRenderer): void {
  renderer.gc.addCollection(renderer.canvasText, '_activeTextures', 'hash');
  // The canvas on which texts are measured remembers them all, until something is drawn on it.
  const canvas = document.createElement('canvas');
  Reflect.set(CanvasTextMetrics, '__canvas', canvas);
  renderer.scheduler.repeat(() => canvas.getContext('2d')?.clearRect(0, 0, 1, 1), 30_000);
}

const sizeOf = ({ clientWidth: width, clientHeight: height }: HTMLElement) => ({ width, height });

function insetsOf(page: HTMLElement): Insets {
  const { scrollPaddingTop, scrollPaddingBottom } = getComputedStyle(page);
  return { top: Number.parseFloat(scrollPaddingTop) || 0, bottom: Number.parseFloat(scrollPaddingBottom) || 0 };
}
