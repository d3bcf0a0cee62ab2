/** The part that we use of a package that writes GIFs. */
declare module 'gifenc' {
  type Palette = number[][];
  /** Chooses a palette of so many colours for a picture. */
  export function quantize(rgba: Uint8ClampedArray, colours: number): Palette;
  /** Gives each pixel of a picture its place in the palette. */
  export function applyPalette(rgba: Uint8ClampedArray, palette: Palette): Uint8Array;
  export function GIFEncoder(): {
    /** Adds a picture, which shows for `delay` milliseconds. */
    writeFrame(pixels: Uint8Array, width: number, height: number, options: { palette: Palette; delay: number }): void;
    finish(): void;
    bytes(): Uint8Array<ArrayBuffer>;
  };
}
