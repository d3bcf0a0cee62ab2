import { Container, type Text } from 'pixi.js';
import { $app } from '../../../app/app';
import { g } from '../../canvas/g';
import { MarqueeManager, type MarqueeStrip, type MarqueeStyle } from '../../MarqueeManager';
import { UpdateListener } from '../../UpdateListener';
import { topLine } from './topLine';

/**
 * The colour of each kind of notice, and its speed in canvas units a second. "loop" is a standing notice, "small" and
 * "big" are jackpots, and "top" is an announcement, mostly of the operator.
 */
const STYLES: Record<MarqueeStyle, { tint: number; speed: number }> = {
  loop: { tint: 0xffffff, speed: 220 },
  small: { tint: 0x65dd68, speed: 300 },
  big: { tint: 0xddc065, speed: 300 },
  top: { tint: 0xffffff, speed: 220 },
};

/** A width in pixels at which nearly every device can still draw a picture. Longer notices get a lower resolution. */
const WIDEST_PIXELS = 4096;

/** The line above the tables in which notices scroll from right to left, until they vanish behind the credit box. */
export class MarqueePanel implements MarqueeStrip {
  /** The notice and its dark ground, as they stand on the canvas. */
  readonly ctn = new Container({ label: 'marqueeCtn' });
  private readonly label: Text;
  private readonly mqWidth: number;
  private showSpeed = 0;
  /** True while notices run above the tables. */
  private enable = false;

  constructor() {
    const { height, creditWidth: left, fontSize } = topLine();
    this.mqWidth = $app.canvasWidth - left;
    this.label = g.text('', fontSize);
    this.label.anchor.set(0, 0.5);
    this.label.y = height / 2;
    this.ctn.x = left;
    this.ctn.addChild(g.rectangle(this.mqWidth, height, 0x000000, 0.9), this.label);
    UpdateListener.instance.subscribeGlobal((dt) => this.update(dt));
  }

  showMarquee(text: string, style: MarqueeStyle): void {
    const { tint, speed } = STYLES[style];
    this.label.tint = tint;
    this.showSpeed = speed;
    // The operator's notices may have markup, which is removed. Those about jackpots are plain text with a player's
    // name.
    this.label.text = style === 'loop' || style === 'top' ? plainText(text) : text;
    this.label.resolution = Math.min(1, WIDEST_PIXELS / this.label.width);
    this.label.x = this.mqWidth;
  }

  enterGame(): void {
    this.enable = true;
  }

  close(): void {
    this.enable = false;
    this.label.text = '';
  }

  private update(dt: number): void {
    if (!this.enable) return;
    this.label.x -= this.showSpeed * dt;
    if (this.label.x < -this.label.width) MarqueeManager.instance.onMarqueeComplete();
  }
}

function plainText(markup: string): string {
  return new DOMParser().parseFromString(markup, 'text/html').body.textContent;
}
