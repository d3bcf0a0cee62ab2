import { type BitmapText, Text } from 'pixi.js';
import { lettersOf } from '../../app/helpers/words';

/** Letters that stay between the top of "É" and the foot of "q", which is all the height that a text is given. */
const PLAIN = /^[\n -ÿ≈…]*$/;

/** The room that Thai and Vietnamese need for marks above and below the line, as a part of the font's size. */
const MARKS = 0.4;

/** The least scale at which a text can be read on a phone. */
const SMALLEST = 0.8;

/** A text whose picture has room for the marks of any script. Its place and its size are those without them. */
export class Writing extends Text {
  /** The room around the letters that the font needs in any script. */
  private readonly padding = this.style.padding;

  override get text(): string {
    return super.text;
  }

  override set text(content: string) {
    super.text = content;
    if (this.style)
      this.style.padding = this.padding + (PLAIN.test(content) ? 0 : Math.ceil(MARKS * this.style.fontSize));
  }
}

/** Shrinks a text that is wider than its room. */
export function shrink(text: Pick<Text, 'scale' | 'width'>, room: number): void {
  text.scale.set(1);
  if (text.width > room) text.scale.set(room / text.width);
}

/**
 * Shrinks a text, or breaks one that would get too small at the blank nearest to its middle, where two lines have room.
 */
export function shrinkOrBreak(text: Text, room: number): void {
  shrink(text, room);
  if (text.scale.x >= SMALLEST) return;
  const content = text.text;
  const offMiddle = ({ index }: RegExpExecArray) => Math.abs(index - content.length / 2);
  const [blank] = [...content.matchAll(/ /g)].sort((one, other) => offMiddle(one) - offMiddle(other));
  if (!blank) return;
  text.text = `${content.slice(0, blank.index)}\n${content.slice(blank.index + 1)}`;
  shrink(text, room);
  text.scale.set(Math.min(text.scale.x, SMALLEST));
}

/** Writes a text, which shrinks where it is wider than its room. */
export function writeWithin(text: Text | BitmapText, content: string, room: number): void {
  if (text.text === content) return;
  text.text = content;
  shrink(text, room);
}

/** Writes a name: a long one shrinks a little, and what is still too long is cut. */
export function writeName(text: Text, name: string, room: number): void {
  // Only the first letters are looked at, since no box holds more than a few dozen.
  const letters = lettersOf(name).slice(0, 40);
  text.scale.set(1);
  text.text = name;
  while (text.width * SMALLEST > room && letters.pop()) text.text = `${letters.join('').trimEnd()}..`;
  shrink(text, room);
}
