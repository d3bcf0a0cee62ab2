import {
  type BitmapText,
  type ColorSource,
  Container,
  NineSliceSprite,
  type Sprite,
  type Text,
  type TextStyleOptions,
  type Texture,
} from 'pixi.js';
import { $app } from '../../../app/app';
import { checkNumCommas, roundDownFixed } from '../../../app/texts/numbers';
import { upper } from '../../../app/texts/texts';
import { onPress, type PressHooks } from '../../../ingame/Class/UIComponent/press';
import { g } from '../../../ingame/canvas/g';
import { Skeleton } from '../../../ingame/canvas/Skeleton';
import { shrink } from '../../../ingame/canvas/writing';
import { loadPhoto } from '../../../ingame/table/photos';
import type { Amount } from '../../../wire/basics';
import { ludoLayout, type Spot } from '../Setting/LudoBoard';

// The screens of ludo are put together from these parts. A part stands by its middle, unless its comment says
// otherwise.

const atlasOf = (name: string) => ludoLayout()[name.startsWith('lobby-') ? 'lobbyAtlas' : 'atlas'];

export const getSprite = (name: string) => g.texture(`${name}.png`, atlasOf(name));

export const spinePath = (name: string) => `dist/images/game_spine/spine_ludo${name}.json`;

/** Gives a part its place and its scale; a spot without a scale has that of the layout. */
export function put<Part extends Container>(part: Part, [x, y, scale = ludoLayout().scale]: Spot): Part {
  part.position.set(x, y);
  part.scale.set(scale);
  return part;
}

export function picture(name: string, x = 0, y = 0): Sprite {
  const sprite = g.sprite(`${name}.png`, atlasOf(name));
  sprite.anchor.set(0.5);
  sprite.position.set(x, y);
  return sprite;
}

/** A picture whose corners keep their form at any size. It stands by its top left corner. */
export function box(name: string, width: number, height: number, corner: number, x = 0, y = 0): NineSliceSprite {
  const border = { leftWidth: corner, rightWidth: corner, topHeight: corner, bottomHeight: corner };
  return new NineSliceSprite({ texture: getSprite(name), ...border, width, height, x, y });
}

export interface Writing {
  x?: number;
  y?: number;
  size: number;
  colour?: ColorSource;
  /** The part of the text that stands at `x`: 0 for its beginning, 1 for its end. */
  align?: number;
  /** The greatest width of the text, which shrinks rather than being wider. */
  room?: number;
  style?: TextStyleOptions;
}

/** The style of writing with a dark edge, for words on a bright ground. */
export const edged = (width = 6, color: ColorSource = 0x1b2430): TextStyleOptions => ({
  stroke: { color, width, join: 'round' },
});

export function words(text: string, { size, colour, style, ...place }: Writing): Text {
  return placed(g.text(text, size, colour, { fontWeight: 'bold', ...style }), place);
}

/** Writes an amount or a number: it is cheaper to change than `words`. */
export function digits(text: string, { size, colour, ...place }: Writing): BitmapText {
  return placed(g.amount(text, size, colour, 'bold'), place);
}

function placed<Words extends Text | BitmapText>(text: Words, { x = 0, y = 0, align = 0.5, room }: Partial<Writing>) {
  text.anchor.set(align, 0.5);
  text.position.set(x, y);
  if (room) shrink(text, room);
  return text;
}

/** Writes an amount without its decimals. */
export const wholeAmount = (amount: Amount | undefined) => checkNumCommas(roundDownFixed(Number(amount) || 0, 0));

/** Lays parts side by side, each after its gap, and tells where the last one ends. They stand by their left edges. */
export function inRow(parts: [gap: number, part: Container][]): number {
  let x = 0;
  for (const [gap, part] of parts) {
    part.x = x + gap;
    x = part.x + part.width;
  }
  return x;
}

/** Makes a button of a part: it shrinks under the finger, and plays the sound. */
export function pressable<Part extends Container>(part: Part, sound: string, { click, confirm }: PressHooks): Part {
  onPress(part, {
    click() {
      $app.playSound(sound);
      click?.();
    },
    confirm: () => confirm?.(),
  });
  return part;
}

export function iconButton(name: string, spot: Spot, sound: string, confirm: () => void): Sprite {
  return pressable(put(picture(name), spot), sound, { confirm });
}

/** Makes a wide picture with the text of a key, for a button. */
export function wordButton(name: string, key: string, size = 60): Container {
  const ground = picture(name);
  const caption = words(upper(key), { y: -6, size, room: ground.width - 50, style: { ...edged(), align: 'center' } });
  return new Container({ label: key, children: [ground, caption] });
}

/** An animation that is seen only while it plays. */
export class OneShot extends Skeleton {
  constructor(name: string) {
    super(spinePath(name));
    this.visible = false;
    this.eventMode = 'none';
    this.onComplete = () => {
      this.visible = false;
    };
  }

  show(): void {
    this.visible = true;
    this.play('ani');
  }
}

/** A player's round photo; the default picture until one is there, and when it can't be had. */
export class Photo extends Container {
  private readonly sprite: Sprite;
  /** The player's photo, once it is loaded. */
  private loaded: Texture | undefined;
  /** The photo that is shown or being loaded, as the server names it. */
  private head = '';

  constructor(
    private readonly size: number,
    x: number,
    y: number,
    private readonly fallback = 'profile-avatar-photo',
  ) {
    super({ x, y });
    this.sprite = this.addChild(picture(fallback));
    this.sprite.setSize(size);
    this.once('destroyed', () => this.loaded?.destroy(true));
  }

  async update(head = ''): Promise<void> {
    if (head === this.head) return;
    this.head = head;
    const photo = head ? await loadPhoto(head) : undefined;
    if (this.destroyed || head !== this.head) return photo?.destroy(true);
    // A photo that could not be loaded is asked for again the next time.
    if (!photo) this.head = '';
    this.sprite.texture = photo ?? getSprite(this.fallback);
    this.sprite.setSize(this.size);
    this.loaded?.destroy(true);
    this.loaded = photo;
  }
}
