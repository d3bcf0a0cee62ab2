import type { Page } from 'playwright-core';

/** Those of the client and of the service; that a line which was cut has failed is none. Returns what ends it. */
export function hearErrors(page: Page, hear: (error: string) => void): () => void {
  page.on('pageerror', ({ stack, message }) => hear(stack ?? message));
  page.on('console', (message) => {
    if (message.type() === 'error' && !message.text().startsWith('WebSocket')) hear(message.text());
  });
  const { error } = console;
  console.error = (...values) => hear(`service: ${values.map((value) => value?.stack ?? value).join(' ')}`);
  return () => Object.assign(console, { error });
}

/** In the page. Ten frames a second keep every scene on time, and nobody looks at their pixels: the night is shorter. */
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
