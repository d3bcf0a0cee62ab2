import {
  BitmapText,
  type ColorSource,
  Container,
  Graphics,
  NineSliceSprite,
  Rectangle,
  Sprite,
  type Text,
  type TextStyleOptions,
  Texture,
  type TextureSource,
} from 'pixi.js';
import { $app } from '../../app/app';
import { load, loadOne, resources, texture } from './resources';
import { followView } from './view';
import { Writing } from './writing';

export const FONT = 'Ubuntu';

/**
 * The fonts for texts, in order of preference. Letters that `FONT` lacks come from the device's font. `FONT` has only
 * some of the Vietnamese letters, so in that language whole texts are in the device's font.
 */
const fonts = () => [...(document.documentElement.lang === 'vi' ? [] : [FONT]), 'system-ui', 'sans-serif'];

/** The most pixels for each unit of the canvas. More of them can't be seen, and cost battery. */
export const SHARPEST = 1.5;

const stage = new Container({ label: 'stage' });
const tablePanel = new Container({ label: 'tablePanel' });
const infoPanel = new Container({ label: 'infoPanel' });
stage.addChild(tablePanel, infoPanel);

/** The frames that were cut out of each picture, by their cells. They are kept, so that all tables share them. */
const cutFrames = new WeakMap<TextureSource, Map<string, Texture[]>>();

/** The canvas: its layers, the loaded files, and functions that make the things on it. */
export const g = {
  stage,
  /** The layer of all open tables. */
  tablePanel,
  /** The layer above the tables, for credit and notices. */
  infoPanel,
  /** The credit box; absent until the canvas is open. */
  clubCredit: undefined as (Container & { updateAmt(text: string): void }) | undefined,

  /** Loaded files by path; `load` gets more of them. */
  resources,
  load,
  /**
   * A frame of any atlas by its name, or a picture by its path. Cards and tiles have the same names in every style, so
   * they also need the path of their atlas.
   */
  texture,

  group(label?: string): Container {
    return new Container(label === undefined ? {} : { label });
  },

  /**
   * Makes a sprite of a picture. If its file isn't loaded yet, and is named by a path or by `atlas`, it is fetched and
   * shows when it is there.
   */
  sprite(source: Texture | string, atlas?: string): Sprite {
    if (source instanceof Texture) return new Sprite(source);
    const sprite = new Sprite(texture(source, atlas));
    const file = atlas ?? (source.includes('/') ? source : undefined);
    if (file && !resources[file]) {
      void loadOne(file).then(() => {
        if (!sprite.destroyed) sprite.texture = texture(source, atlas);
      });
    }
    return sprite;
  },

  /** Writes a text in any script and style. Each change of the text costs a new picture. */
  text(content: string, fontSize: number, fill: ColorSource = 'white', style?: TextStyleOptions): Text {
    const picture = { resolution: SHARPEST, autoGenerateMipmaps: true };
    const text = new Writing({ ...picture, style: { fontFamily: fonts(), fontSize, fill, ...style } });
    // `Writing` makes room for accents only when its text is set after its style.
    text.text = content;
    return text;
  },

  /**
   * Writes sentences on as many lines as they need for the width `room`. Its place is its middle. Lines may also break
   * within words, since some scripts have no blanks between them.
   */
  paragraph(content: string, fontSize: number, fill: ColorSource, room: number): Text {
    const lines = { wordWrap: true, wordWrapWidth: room, breakWords: true, lineHeight: 1.25 * fontSize };
    const text = g.text(content, fontSize, fill, { ...lines, align: 'center' });
    text.anchor.set(0.5);
    return text;
  },

  /**
   * Writes amounts, counters and clocks, which change often. They are put together of ready pictures of their
   * characters, so this is not for letters with accents.
   */
  amount(
    content: string,
    fontSize: number,
    fill: ColorSource = 'white',
    fontWeight: 'normal' | 'bold' = 'normal',
    style?: Pick<TextStyleOptions, 'fontFamily' | 'fontStyle'>,
  ): BitmapText {
    return new BitmapText({ text: content, style: { fontFamily: FONT, fontSize, fill, fontWeight, ...style } });
  },

  /** Writes what an amount is worth in the player's own currency. */
  localAmount(content: string, fontSize: number): BitmapText {
    return g.amount(content, fontSize, '#f4ce14', 'normal', { fontStyle: 'italic' });
  },

  /** Draws a box, a panel or a button whose corners keep their form at any size. */
  panel(frame: string, width: number, height: number): NineSliceSprite {
    const border = { leftWidth: 30, rightWidth: 30, topHeight: 30, bottomHeight: 30 };
    return new NineSliceSprite({ texture: texture(frame), ...border, width, height });
  },

  rectangle(width: number, height: number, color: ColorSource, alpha = 1, radius = 0): Graphics {
    return new Graphics().roundRect(0, 0, width, height, radius).fill({ color, alpha });
  },

  /** Makes the dark layer behind a panel. It covers the whole table, and takes the taps beside the panel. */
  backdrop(alpha: number): Graphics {
    const ground = new Graphics({ eventMode: 'static' });
    followView(ground, ({ top, bottom }) =>
      ground
        .clear()
        .rect(0, top, $app.canvasWidth, bottom - top)
        .fill({ color: 'black', alpha }),
    );
    return ground;
  },

  /** Cuts frames of one size out of a picture, one at each [x, y]. Later calls get the same frames. */
  frames(source: Texture | string, positions: [number, number][], width: number, height: number): Texture[] {
    const strip = source instanceof Texture ? source : texture(source);
    if (strip === Texture.EMPTY) throw new Error(`Please load the ${source} texture into the cache.`);
    const key = `${positions.join(' ')} ${width} ${height}`;
    const framesByCells = cutFrames.get(strip.source) ?? new Map<string, Texture[]>();
    const areaOf = ([x, y]: [number, number]) => new Rectangle(x, y, width, height);
    const frames =
      framesByCells.get(key) ?? positions.map((at) => new Texture({ source: strip.source, frame: areaOf(at) }));
    cutFrames.set(strip.source, framesByCells.set(key, frames));
    return frames;
  },

  putCenter(container: Container, child: Container): void {
    g.putCenterH(container, child);
    g.putCenterV(container, child);
  },
  putCenterH(container: Container, child: Container): void {
    child.x = (container.width - child.width) / 2;
  },
  putCenterV(container: Container, child: Container, offset = 0): void {
    child.y = (container.height - child.height) / 2 + offset;
  },
  /** Centres a child that stands beside `ref`, not in it. */
  putRelaCenter(ref: Container, child: Container): void {
    g.putRelaCenterH(ref, child);
    g.putRelaCenterV(ref, child);
  },
  putRelaCenterH(ref: Container, child: Container): void {
    child.x = ref.x + (ref.width - child.width) / 2;
  },
  putRelaCenterV(ref: Container, child: Container): void {
    child.y = ref.y + (ref.height - child.height) / 2;
  },
  putScrCenterH(object: Container, offset = 0): void {
    object.x = ($app.canvasWidth - object.width) / 2 + offset;
  },
  /** Centres an object on `ref`, whose place is its middle, from left to right. */
  putCenterAnchorMid(ref: Container, object: Container): void {
    object.x = ref.x - object.width / 2;
  },
};
