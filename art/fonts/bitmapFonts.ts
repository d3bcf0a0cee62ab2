/** Letters as pictures, for the canvas texts of ludo: each font is a .fnt description with one picture beside it. */
import { Resvg } from '@resvg/resvg-js';
import { type Files, num, picture, text, vertical } from '../kit';
import { fonts as letterFonts, render } from '../render';

/**
 * The order of `signs` is the order of the cells on the page, and each sign gets one line in the
 * description. `edge` also widens the margin of the cells.
 */
interface BitmapFont {
  family: string;
  size: number;
  signs: string;
  fill: string;
  /** Colour of the line around each letter. */
  edge?: string;
}

/**
 * The printable signs of ASCII, from the space (32) to the tilde (126).
 */
const ascii = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('');
const digits = '0123456789.,:+-/ kmbtKMBT';
const white = vertical('#ffffff', '#e3ebf2');
const gold = vertical('#fff0b0', '#fac73d');

const all: Record<string, BitmapFont> = {
  normalArial: { family: 'Normal Arial', size: 60, signs: ascii, fill: white },
  buyinBitmap: { family: 'Buyin Arial', size: 48, signs: ascii, fill: gold },
  expandBitmap: { family: 'Expand Arial', size: 48, signs: ascii, fill: white },
  countdownBenmo: { family: 'Countdown Benmo', size: 110, signs: digits, fill: gold, edge: '#5a2a00' },
  buttonsCalibri: { family: 'Buttons Calibri', size: 90, signs: ascii, fill: white, edge: '#23303f' },
};

const pageWidth = 1024;

function layOut({ family, size, signs, fill, edge }: BitmapFont) {
  // Half of the outline lies outside the letter, so the margin has to grow with it: at size 110
  // the line is 11 wide, 5.5 of it outside, and the margin is 10.
  const air = edge ? Math.ceil(size * 0.07) + 2 : 2;
  const line = Math.ceil(size * 1.2) + 2 * air;
  const style = {
    weight: 700,
    anchor: 'start',
    more: edge ? `stroke="${edge}" stroke-width="${num(size * 0.1)}" paint-order="stroke" stroke-linejoin="round"` : '',
  } as const;
  let x = 0;
  let y = 0;
  let inner = '';
  const chars = [...signs].map((sign) => {
    const advance = widthOf(sign, size);
    const width = Math.ceil(advance) + 2 * air;
    // A cell that would cross the right edge starts a new row; one that ends exactly at 1024 still
    // fits.
    if (x + width > pageWidth) {
      x = 0;
      y += line;
    }
    inner += text(sign, x + air, y + line / 2, size, fill, style);
    // The cell includes the margin, but the advance doesn't. With an advance of 30.5 and a margin
    // of 2 the cell is 35 wide, is placed 2 to the left and above, and the next sign follows after
    // 30.5. The margins of neighbours thus overlap, and the letters keep their natural distance.
    const char = `char id=${sign.charCodeAt(0)} x=${x} y=${y} width=${width} height=${line} xoffset=${-air} yoffset=${-air} xadvance=${num(advance)} page=0 chnl=15`;
    x += width;
    return char;
  });
  const height = y + line;
  // `lineHeight` leaves the margins out again, in step with the negative offsets: at size 48
  // without an edge, rows on the page are 62 high, but lines of text are 58 apart.
  const description = (page: string) =>
    [
      `info face="${family}" size=${size} bold=1 italic=0 charset="" unicode=1 stretchH=100 smooth=1 aa=1 padding=0,0,0,0 spacing=0,0`,
      `common lineHeight=${line - 2 * air} base=${Math.round(size * 0.95)} scaleW=${pageWidth} scaleH=${height} pages=1 packed=0`,
      `page id=0 file="${page}"`,
      `chars count=${chars.length}`,
      ...chars,
      '',
    ].join('\n');
  return { description, svg: picture(pageWidth, height, inner) };
}

/** The room that a sign takes in a line. */
function widthOf(sign: string, size: number): number {
  const width = (words: string) => {
    const svg = picture(900, 200, text(words, 10, 100, size, '#000', { weight: 700, anchor: 'start' }));
    return new Resvg(svg, { font: letterFonts }).getBBox()?.width ?? 0;
  };
  // A bounding box covers only what is painted, so a space alone would measure nothing. Between
  // two H the sign pushes them apart by its full advance: if HH is 70 wide and the three signs 83,
  // the advance is 13.
  return width(`H${sign}H`) - width('HH');
}

/**
 * The two files of a font are made by separate calls that each lay it out anew. Their coordinates
 * agree because the layout depends on nothing but the font's entry.
 */
export const files: Files = Object.fromEntries(
  Object.entries(all).flatMap(([name, font]) => [
    [`dist/fonts/${name}.fnt`, () => layOut(font).description(`${name}.png`)],
    [`dist/fonts/${name}.png`, async () => (await render(layOut(font).svg)).png({ compressionLevel: 9 }).toBuffer()],
  ]),
);
