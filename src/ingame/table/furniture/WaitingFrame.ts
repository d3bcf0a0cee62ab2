import { AnimatedSprite, Container, Texture } from 'pixi.js';
import { $app } from '../../../app/app';
import { translate } from '../../../app/texts/texts';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';
import { writeWithin } from '../../canvas/writing';

/** The width of the box on a phone. */
const WIDTH = 420;
/** The height of the box on a phone, with a text of one or two lines. */
const HEIGHT = 220;

/** The box that stands on the felt while no round can start. */
export class WaitingFrame extends Container {
  private readonly box;
  private readonly icon: AnimatedSprite;
  private readonly title;
  private readonly text;
  private readonly textWidth: number;

  constructor() {
    super({ label: 'frmWaiting', visible: false });
    const { scale, iconScale, y, titleY, iconY, titleSize, textSize } = tableLayout().waitingFrame;
    const width = WIDTH * scale;
    this.textWidth = (WIDTH - 40) * scale;
    this.box = g.panel('misc-9sp-waitbox.png', width, HEIGHT * scale);
    this.icon = new AnimatedSprite(iconFrames());
    this.icon.animationSpeed = 0.3;
    this.icon.scale.set(iconScale);
    this.icon.position.set((width - this.icon.width) / 2, iconY);
    this.title = g.text('', titleSize);
    this.title.anchor.set(0.5, 0);
    this.title.position.set(width / 2, titleY);
    this.text = g.paragraph('', textSize, $app.mainColor, this.textWidth);
    this.text.x = width / 2;
    this.addChild(this.box, this.icon, this.title, this.text);
    this.position.set(($app.canvasWidth - width) / 2, y);
    this.setText('Waiting for players');
  }

  /** Shows the box with an animated icon over its text, or with a title in the icon's place. */
  show(title?: string): void {
    this.visible = true;
    writeWithin(this.title, title ?? '', this.textWidth);
    this.icon.visible = title === undefined;
    if (title === undefined) this.icon.play();
    else this.icon.stop();
  }

  hide(): void {
    this.visible = false;
    this.icon.stop();
  }

  /** Writes the translation of a text key, followed by dots. */
  setText(key: string): void {
    this.write(`${translate(key)}...`);
  }

  /** The box grows for more than two lines, each of 1.25 times the size of the letters. */
  write(text: string): void {
    const { scale, textY, textSize } = tableLayout().waitingFrame;
    this.text.text = text;
    const growth = Math.max(0, this.text.height - 2.5 * textSize);
    this.text.y = textY + growth / 2;
    this.box.height = HEIGHT * scale + growth;
  }
}

function iconFrames(): Texture[] {
  const strip = g.texture('dist/images/game_sprites/sprite-waitanimation.png');
  // The table also opens while this picture is still on the way.
  if (strip === Texture.EMPTY) return [strip];
  const cells = Array.from({ length: 13 }, (_, cell): [number, number] => [100 * cell, 0]);
  return g.frames(strip, cells, 100, 100);
}
