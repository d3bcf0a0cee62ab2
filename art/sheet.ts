/** Contact sheets: every picture with its name, also those in atlases, so that a person sees all at a glance. */
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import sharp from 'sharp';
import { type Asset, groupBy, madeFile, publicFolder } from './assets';
import { num, picture, text } from './kit';
import { render } from './render';

/** A picture for a contact sheet, with its name. */
export interface Cell {
  name: string;
  w: number;
  h: number;
  png: Buffer;
}

/** The width of a contact sheet, in pixels. */
const pageWidth = 1800;
/** The greatest width and height at which a contact sheet shows a picture that is in no atlas, in pixels. */
const largest = 420;

/** Empties the folder, and writes contact sheets of every atlas and every folder with single pictures into it. */
export async function drawSheets(assets: Asset[], folder: string): Promise<void> {
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  const atlases = groupBy(
    assets.filter((asset) => asset.kind === 'frame'),
    (asset) => asset.file,
  );
  for (const file of atlases.keys()) await writeSheet(folder, file, layOut(await cellsOfAtlas(file)));

  const folders = groupBy(
    assets.filter((asset) => asset.kind === 'image'),
    (asset) => dirname(asset.file),
  );
  for (const [name, images] of folders)
    await writeSheet(folder, `${name}/images`, layOut(await Promise.all(images.map(cellOfImage))));
}

async function cellOfImage({ file, w, h }: Asset): Promise<Cell> {
  const png = await sharp(madeFile(file))
    .resize(largest, largest, { fit: 'inside', withoutEnlargement: true })
    .png()
    .toBuffer();
  const factor = Math.min(1, largest / w, largest / h);
  return { name: file.replace(/.*\//, ''), w: w * factor, h: h * factor, png };
}

/** Writes a contact sheet to the folder, named after the path of what it shows. */
export async function writeSheet(folder: string, name: string, svg: string): Promise<void> {
  const plain = name.replace(/^dist\/images\/|\.json$/g, '').replaceAll('/', '_');
  const file = join(folder, `${plain}.png`);
  writeFileSync(file, await (await render(svg)).png().toBuffer());
  console.log(file);
}

/** The frames of an atlas, over all its pages. */
export async function cellsOfAtlas(file: string): Promise<Cell[]> {
  const path = join(publicFolder, file);
  const { frames, meta } = JSON.parse(readFileSync(path, 'utf8')) as {
    frames: Record<string, { frame: { x: number; y: number; w: number; h: number } }>;
    meta: { image: string; scale: string; related_multi_packs?: string[] };
  };
  const sheet = await sharp(join(dirname(path), meta.image))
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  const cells = Object.entries(frames).map(async ([name, { frame }]) => ({
    name,
    w: frame.w / Number(meta.scale),
    h: frame.h / Number(meta.scale),
    png: await sharp(sheet.data, { raw: { width: sheet.info.width, height: sheet.info.height, channels: 4 } })
      .extract({ left: frame.x, top: frame.y, width: frame.w, height: frame.h })
      .png()
      .toBuffer(),
  }));
  const further = (meta.related_multi_packs ?? []).map((page) => cellsOfAtlas(join(dirname(file), page)));
  return [...(await Promise.all(cells)), ...(await Promise.all(further)).flat()];
}

/** Rows of cells on a mid tone, on which white, black and clear parts can all be seen. */
function layOut(cells: Cell[]): string {
  let x = 10;
  let y = 10;
  let rowHeight = 0;
  let inner = '';
  for (const { name, w, h, png } of cells) {
    // A letter of the name takes some 6.6 pixels.
    const width = Math.max(w, name.length * 6.6);
    if (x + width > pageWidth - 10) {
      x = 10;
      y += rowHeight + 34;
      rowHeight = 0;
    }
    inner += `<image x="${x}" y="${y}" width="${num(w)}" height="${num(h)}" href="data:image/png;base64,${png.toString('base64')}"/>`;
    inner += text(name, x, y + h + 11, 12, '#dfe9f2', { anchor: 'start' });
    x += width + 14;
    rowHeight = Math.max(rowHeight, h);
  }
  const height = y + rowHeight + 34;
  return picture(pageWidth, height, `<rect width="${pageWidth}" height="${height}" fill="#3c6470"/>${inner}`);
}
