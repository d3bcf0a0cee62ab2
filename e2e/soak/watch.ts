import type { Page } from 'playwright-core';

/**
 * Calls `hear` with each error of the client and of the service, but for those of a lost line. Returns the function
 * that stops hearing the service; the client is heard until its page closes.
 */
export function hearErrors(page: Page, hear: (error: string) => void): () => void {
  page.on('pageerror', ({ stack, message }) => hear(stack ?? message));
  page.on('console', (message) => {
    if (message.type() === 'error' && !message.text().startsWith('WebSocket')) hear(message.text());
  });
  const { error } = console;
  console.error = (...values) => hear(`service: ${values.map((value) => value?.stack ?? value).join(' ')}`);
  return () => Object.assign(console, { error });
}

/**
 * Runs in the page, which then draws only some ten frames a second and fills no pixels: so it keeps up with a service
 * that plays fast.
 */
export function drawLess(): void {
  window.requestAnimationFrame = (draw) => window.setTimeout(() => draw(performance.now()), 80);
  window.cancelAnimationFrame = (request) => clearTimeout(request);
  const gl = WebGL2RenderingContext.prototype;
  const { viewport } = gl;
  gl.viewport = function (...area) {
    this.enable(this.RASTERIZER_DISCARD);
    viewport.apply(this, area);
  };
}
