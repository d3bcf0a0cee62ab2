import { type BitmapText, Text } from 'pixi.js';
import { lettersOf } from '../../app/helpers/words';

/** Letters that stay between the top of "É" and the foot of "q", which is all the height that a text is given. */
const PLAIN = /^[\n -ÿ≈…]*$/;

/** Of the font's size: Thai and Vietnamese pile their marks above and below the line. */
const MARKS = 0.4;

/** Smaller than this a text can't be read on a phone. */
const SMALLEST = 0.8;

/** A text whose picture has room for the marks of any script. Its place and its size are those without them. */
export class Writing extends Text {
  /** What its font needs in any script. */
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

/** A text that is wider than its room shrinks to it. */
export function shrink(text: Pick<Text, 'scale' | 'width'>, room: number): void {
  text.scale.set(1);
  if (text.width > room) text.scale.set(room / text.width);
}

/** Where two lines have room: what would get too small on one breaks at the blank that is nearest to its middle. */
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

export function writeWithin(text: Text | BitmapText, content: string, room: number): void {
  if (text.text === content) return;
  text.text = content;
  shrink(text, room);
}

/** A long name shrinks a little, and what is still too long is cut. */
export function writeName(text: Text, name: string, room: number): void {
  // No box holds more than a few dozen.
  const letters = lettersOf(name).slice(0, 40);
  text.scale.set(1);
  text.text = name;
  while (text.width * SMALLEST > room && letters.pop()) text.text = `${letters.join('').trimEnd()}..`;
  shrink(text, room);
}
