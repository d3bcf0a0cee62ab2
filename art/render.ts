/** Turns drawings into files: packs atlases, renders SVG, compresses. */
import { createRequire } from 'node:module';
import { basename } from 'node:path';
import { renderAsync } from '@resvg/resvg-js';
import { MaxRectsPacker } from 'maxrects-packer';
import sharp, { type Sharp } from 'sharp';
import { nested, type Output, picture } from './kit';

/** A frame of an atlas with its drawing: what stands inside an SVG of its size. */
export interface DrawnFrame {
  name: string;
  w: number;
  h: number;
  svg: string;
}

/** The greatest width of an atlas page, in pixels. */
const widest = 2048;
/** The greatest height of an atlas page, in pixels. */
const tallest = 4096;
/** Clear pixels between frames, so that neighbours don't shine through where the canvas shrinks them. */
const gap = 4;
/**
 * The clear pixels around a frame, besides the gap. The round buttons may shrink to an eighth where four tables share a
 * small screen, so their neighbours shine through from farther off.
 */
const marginOf = ({ name }: DrawnFrame) => (name.startsWith('btns-') ? 6 : 0);

/**
 * A Pixi spritesheet and its picture, `scale` pixels for each unit. What doesn't fit on one page goes on linked further
 * pages.
 */
export async function renderAtlas(path: string, frames: DrawnFrame[], scale: number): Promise<Output> {
  const packer = new MaxRectsPacker<{ x: number; y: number; width: number; height: number; frame: DrawnFrame }>(
    widest,
    tallest,
    gap,
    { smart: true, pot: false, square: false, border: gap / 2 },
  );
  packer.addArray(
    frames.map((frame) => {
      const margins = 2 * marginOf(frame);
      return { x: 0, y: 0, width: frame.w * scale + margins, height: frame.h * scale + margins, frame };
    }),
  );
  const pageName = (i: number) => (i ? path.replace('.json', `-page${i + 1}.json`) : path);

  const output: Output = {};
  for (const [i, bin] of packer.bins.entries()) {
    const placed = bin.rects.map(({ x, y, frame }) => ({ x: x + marginOf(frame), y: y + marginOf(frame), frame }));
    const inner = placed.map(({ x, y, frame }) => nested(x / scale, y / scale, frame.w, frame.h, frame.svg)).join('');
    const image = pageName(i).replace('.json', '.webp');
    output[image] = await compress(await render(picture(bin.width / scale, bin.height / scale, inner, scale)), 'atlas');
    const entries = placed.map(({ x, y, frame }): [string, object] => {
      const size = { w: frame.w * scale, h: frame.h * scale };
      return [frame.name, { frame: { x, y, ...size }, sourceSize: size, spriteSourceSize: { x: 0, y: 0, ...size } }];
    });
    const further = i === 0 ? packer.bins.slice(1).map((_, n) => basename(pageName(n + 1))) : [];
    output[pageName(i)] = JSON.stringify({
      frames: Object.fromEntries(entries),
      meta: {
        image: basename(image),
        format: 'RGBA8888',
        size: { w: bin.width, h: bin.height },
        scale: String(scale),
        ...(further.length ? { related_multi_packs: further } : {}),
      },
    });
  }
  return output;
}

/** A single picture, in the format that its path ends with. */
export async function renderImage(path: string, w: number, h: number, svg: string): Promise<Output> {
  const format = path.slice(path.lastIndexOf('.') + 1) as Format;
  return { [path]: await compress(await render(picture(w, h, svg)), format) };
}

const require = createRequire(import.meta.url);
const fontFiles = [
  '400Regular/Ubuntu_400Regular',
  '700Bold/Ubuntu_700Bold',
  '400Regular_Italic/Ubuntu_400Regular_Italic',
];
/** The renderer's settings for pictures with words. */
export const fonts = {
  loadSystemFonts: false,
  defaultFontFamily: 'Ubuntu',
  fontFiles: fontFiles.map((file) => require.resolve(`@expo-google-fonts/ubuntu/${file}.ttf`)),
};

export async function render(svg: string): Promise<Sharp> {
  const { pixels, width, height } = await renderAsync(svg, {
    font: svg.includes('<text') ? fonts : { loadSystemFonts: false },
  });
  return sharp(unpremultiply(pixels), { raw: { width, height, channels: 4 } });
}

/** The renderer multiplies colours by their opacity; image files want them plain. */
function unpremultiply(pixels: Buffer): Buffer {
  const whole = new Uint32Array(pixels.buffer, pixels.byteOffset, pixels.length / 4);
  for (let i = 0; i < whole.length; i++) {
    const alpha = (whole[i] as number) >>> 24;
    if (alpha === 0 || alpha === 255) continue;
    for (let c = i * 4; c < i * 4 + 3; c++)
      pixels[c] = Math.min(255, Math.round(((pixels[c] as number) * 255) / alpha));
  }
  return pixels;
}

/**
 * How a picture is compressed. Atlases hold small coloured signs, whose edges need finer colour than large pictures.
 */
type Format = 'atlas' | 'webp' | 'jpg' | 'png';

function compress(image: Sharp, format: Format): Promise<Buffer> {
  if (format === 'atlas')
    return image.webp({ quality: 80, alphaQuality: 76, smartSubsample: true, effort: 4 }).toBuffer();
  if (format === 'webp') return image.webp({ quality: 78, alphaQuality: 76, effort: 4 }).toBuffer();
  if (format === 'jpg') return image.flatten().jpeg({ quality: 82, mozjpeg: true }).toBuffer();
  return image.png({ palette: true, quality: 96, effort: 7 }).toBuffer();
}
