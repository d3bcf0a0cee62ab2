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

/** The font of the canvas. */
export const FONT = 'Ubuntu';

/**
 * The fonts of the canvas. What the first one lacks comes from the device; of Vietnamese it has some letters only, and
 * a word should not come in two faces.
 */
const fonts = () => [...(document.documentElement.lang === 'vi' ? [] : [FONT]), 'system-ui', 'sans-serif'];

/** The most pixels for each unit of the canvas: more is finer than any eye, and costs the battery. */
export const SHARPEST = 1.5;

const stage = new Container({ label: 'stage' });
const tablePanel = new Container({ label: 'tablePanel' });
const infoPanel = new Container({ label: 'infoPanel' });
stage.addChild(tablePanel, infoPanel);

/** The pieces into which strips were cut. Made for each table anew, they would pile up. */
const cuts = new WeakMap<TextureSource, Map<string, Texture[]>>();

/** The canvas: what is drawn on it, and the helpers with which tables are put together. */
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
  /** A frame by its bare name, or a picture by its path. Cards and tiles have the same frames in every style: name the atlas. */
  texture,

  group(label?: string): Container {
    return new Container(label === undefined ? {} : { label });
  },

  /** A sprite of this picture. One that isn't there yet shows as soon as it is. */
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

  /**
   * Writes names, labels or sentences, in any writing and style. Each change costs a new picture, which is sharp at any
   * size.
   */
  text(content: string, fontSize: number, fill: ColorSource = 'white', style?: TextStyleOptions): Text {
    const picture = { resolution: SHARPEST, autoGenerateMipmaps: true };
    const text = new Writing({ ...picture, style: { fontFamily: fonts(), fontSize, fill, ...style } });
    text.text = content;
    return text;
  },

  /**
   * Writes sentences in the middle of their room, on as many lines as they need. Some scripts put no blanks between
   * words.
   */
  paragraph(content: string, fontSize: number, fill: ColorSource, room: number): Text {
    const lines = { wordWrap: true, wordWrapWidth: room, breakWords: true, lineHeight: 1.25 * fontSize };
    const text = g.text(content, fontSize, fill, { ...lines, align: 'center' });
    text.anchor.set(0.5);
    return text;
  },

  /**
   * Writes amounts, counters and clocks: cheap to change, in one plain colour. They are put together sign by sign, so
   * this is not for letters with marks.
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

  /** Writes what an amount is worth in the player's own money. */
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

  /** Darkens all that the screen shows behind a panel, and takes its taps. */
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

  /** Cuts a strip into the pictures that begin at each [x, y]; the next one to ask gets the same pieces. */
  frames(source: Texture | string, positions: [number, number][], width: number, height: number): Texture[] {
    const strip = source instanceof Texture ? source : texture(source);
    if (strip === Texture.EMPTY) throw new Error(`Please load the ${source} texture into the cache.`);
    const key = `${positions.join(' ')} ${width} ${height}`;
    const cut = cuts.get(strip.source) ?? new Map<string, Texture[]>();
    const cell = ([x, y]: [number, number]) => new Rectangle(x, y, width, height);
    const frames = cut.get(key) ?? positions.map((at) => new Texture({ source: strip.source, frame: cell(at) }));
    cuts.set(strip.source, cut.set(key, frames));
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
  putCenterAnchorMid(ref: Container, object: Container): void {
    object.x = ref.x - object.width / 2;
  },
};
