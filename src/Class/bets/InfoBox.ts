import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { translate } from '../../app/texts/texts';
import { g } from '../../ingame/canvas/g';
import { cardTableLayout } from '../layout';

const WIDTH = 640;
const HEIGHT = 200;

/** A box that tells players who have no bet to make that the others do. */
export class InfoBox extends Container {
  private readonly countdown = g.amount('', 50, 0x15ace1, 'bold');
  private readonly title = g.text(translate('You are the Banker!'), 36);
  private readonly text;

  constructor() {
    super({ visible: false });
    const ground = g.panel('misc-9sp-bg.png', WIDTH, HEIGHT);
    ground.alpha = 0.94;
    this.text = g.paragraph(translate('Waiting for players to place bets..'), 28, 0xdddddd, WIDTH - 70);
    for (const line of [this.countdown, this.title, this.text]) {
      line.anchor.set(0.5);
      line.x = WIDTH / 2;
    }
    this.title.y = 100;
    this.pivot.set(WIDTH / 2, HEIGHT);
    this.addChild(ground, this.countdown, this.title, this.text);
  }

  set seconds(seconds: number | undefined) {
    this.countdown.text = seconds === undefined ? '' : `${seconds}s`;
  }

  /** Lays out the texts for the banker, or for another player who waits. It doesn't make the box visible. */
  show(isBanker: boolean): void {
    this.title.visible = isBanker;
    this.countdown.y = isBanker ? 46 : 66;
    this.text.y = isBanker ? 154 : 136;
  }

  place(collapsed: boolean): void {
    const { infoBox, collapsedInfoBox } = cardTableLayout();
    const { scale, bottom } = collapsed ? collapsedInfoBox : infoBox;
    this.scale.set(scale);
    this.position.set($app.canvasWidth / 2, bottom);
  }
}
