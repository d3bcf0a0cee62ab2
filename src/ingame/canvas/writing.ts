import { type BitmapText, Text } from 'pixi.js';
import { lettersOf } from '../../app/helpers/words';

/** Matches texts whose letters fit into the height that a text usually gets, from the top of "É" to the foot of "q". */
const NO_MARKS = /^[\n -ÿ≈…]*$/;

/** The extra room for marks above and below the line, as in Thai and Vietnamese, as a part of the font's size. */
const MARKS_SHARE = 0.4;

/** The scale below which a text is broken into two lines, or a name is cut, rather than shrunk further. */
const SMALLEST_SCALE = 0.8;

/** A text whose picture has room for the marks of any script. That room doesn't count for its place and its size. */
export class Writing extends Text {
  /** The room around the letters that the text's style asks for. */
  private readonly padding = this.style.padding;

  override get text(): string {
    return super.text;
  }

  override set text(content: string) {
    super.text = content;
    // In the constructor of `Text` there is no style yet: `g.text` sets the text afterwards.
    if (this.style)
      this.style.padding = this.padding + (NO_MARKS.test(content) ? 0 : Math.ceil(MARKS_SHARE * this.style.fontSize));
  }
}

/** Shrinks a text, or a row of texts and icons, that is wider than `room`; any other gets the scale 1. */
export function shrink(text: Pick<Text, 'scale' | 'width'>, room: number): void {
  text.scale.set(1);
  if (text.width > room) text.scale.set(room / text.width);
}

/**
 * Shrinks a text that is wider than `room`. One that would get too small is broken into two lines, at a blank near its
 * middle.
 */
export function shrinkOrBreak(text: Text, room: number): void {
  shrink(text, room);
  if (text.scale.x >= SMALLEST_SCALE) return;
  const content = text.text;
  const offMiddle = ({ index }: RegExpExecArray) => Math.abs(index - content.length / 2);
  const [blank] = [...content.matchAll(/ /g)].sort((one, other) => offMiddle(one) - offMiddle(other));
  if (!blank) return;
  text.text = `${content.slice(0, blank.index)}\n${content.slice(blank.index + 1)}`;
  shrink(text, room);
  // Two lines stay small, since they are higher than one.
  text.scale.set(Math.min(text.scale.x, SMALLEST_SCALE));
}

/** Writes a text, and shrinks it when it is wider than `room`. */
export function writeWithin(text: Text | BitmapText, content: string, room: number): void {
  if (text.text === content) return;
  text.text = content;
  shrink(text, room);
}

/** Writes a name. One that is wider than `room` shrinks a little, and loses its end if that is not enough. */
export function writeName(text: Text, name: string, room: number): void {
  // Only the first letters are looked at, since no box holds more than a few dozen.
  const letters = lettersOf(name).slice(0, 40);
  text.scale.set(1);
  text.text = name;
  while (text.width * SMALLEST_SCALE > room && letters.pop()) text.text = `${letters.join('').trimEnd()}..`;
  shrink(text, room);
}
