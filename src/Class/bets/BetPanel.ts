import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { g } from '../../ingame/canvas/g';
import { shrink } from '../../ingame/canvas/writing';
import { cardTableLayout } from '../layout';

const PADDING = 20;
const TITLE_COLOUR = 0x15ace1;

/** A box on the felt while bets are made, with the seconds that are left. */
export class BetPanel extends Container {
  static readonly innerWidth = 700;
  protected readonly content = new Container({ position: { x: PADDING, y: 80 } });
  private readonly countdown = g.amount('', 46, TITLE_COLOUR, 'bold');
  private readonly ground;

  constructor(title: string, height: number) {
    super({ visible: false, eventMode: 'static' });
    this.ground = g.panel('misc-9sp-bg.png', BetPanel.innerWidth + 2 * PADDING, height);
    this.ground.alpha = 0.94;
    const name = g.text(title, 40, TITLE_COLOUR, { fontWeight: '700' });
    name.anchor.y = 0.5;
    name.position.set(PADDING + 4, 46);
    shrink(name, BetPanel.innerWidth - 110);
    this.countdown.anchor.set(1, 0);
    this.countdown.position.set(BetPanel.innerWidth + PADDING - 4, 20);
    this.addChild(this.ground, name, this.countdown, this.content);
    this.pivot.set(BetPanel.innerWidth / 2 + PADDING, height);
  }

  set seconds(seconds: number | undefined) {
    this.countdown.text = seconds === undefined ? '' : `${seconds}s`;
  }

  /** The height of the box, which stands on its lower edge. */
  protected set boxHeight(height: number) {
    this.ground.height = height;
    this.pivot.y = height;
  }

  /** Puts the box in its place. It is larger at a `collapsed` table, which has a quadrant of the canvas. */
  place(collapsed: boolean): void {
    const { boxes, collapsedBoxes } = cardTableLayout();
    const { scale, bottom } = collapsed ? collapsedBoxes : boxes;
    this.scale.set(scale);
    this.position.set($app.canvasWidth / 2, bottom);
  }
}
