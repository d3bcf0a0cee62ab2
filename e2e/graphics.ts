import type { Page } from 'playwright-core';

/** What the page asks of the graphics card. */
export interface Graphics {
  /** MB of pictures that the card holds now, without the smaller copies (mipmaps) that it makes of them. */
  pictures: number;
  /** The most MB of pictures that the card has held since the page was loaded. */
  mostPictures: number;
  /** The draw calls of each frame since `graphicsOf` was called last. */
  drawCalls: number[];
}

/** Counts what the page asks of the graphics card, from its next load on. */
export const watchGraphics = (page: Page) => page.addInitScript(count);

/** Reads what `watchGraphics` has counted in the page. */
export const graphicsOf = (page: Page): Promise<Graphics> => page.evaluate(() => Reflect.get(window, 'graphics')());

/** Runs in the page: counts draw calls, and the MB of all textures. */
function count(): void {
  const sizes = new Map<WebGLTexture | null, number>();
  const drawCalls: number[] = [];
  let bound: WebGLTexture | null = null;
  let calls = 0;
  let mostMb = 0;
  const heldMb = () => Math.round([...sizes.values()].reduce((sum, size) => sum + size, 0));
  const gl = WebGL2RenderingContext.prototype;

  /** Calls `note` before each call of this function of the graphics card. */
  function before(name: keyof typeof gl, note: (...values: never[]) => void): void {
    const work = gl[name] as (...values: never[]) => void;
    Reflect.set(gl, name, function (this: typeof gl, ...values: never[]) {
      note(...values);
      work.apply(this, values);
    });
  }

  before('bindTexture', (_: number, texture: WebGLTexture) => {
    bound = texture;
  });
  before('deleteTexture', (texture: WebGLTexture) => sizes.delete(texture));
  before('texImage2D', (...values: unknown[]) => {
    // A texture comes either from a picture, which is the sixth value then, or with its size.
    const source = values[5] as { width: number; height: number };
    const [width, height] = values.length > 6 ? [values[3], values[4]] : [source.width, source.height];
    sizes.set(bound, (Number(width) * Number(height) * 4) / 1e6);
    mostMb = Math.max(mostMb, heldMb());
  });
  for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'] as const) {
    before(name, () => {
      if (calls++) return;
      // All draw calls of a frame come in one go: the count is whole when they are over.
      queueMicrotask(() => {
        drawCalls.push(calls);
        calls = 0;
      });
    });
  }

  const graphics = (): Graphics => ({
    pictures: heldMb(),
    mostPictures: mostMb,
    drawCalls: drawCalls.splice(0),
  });
  Object.assign(window, { graphics });
}
