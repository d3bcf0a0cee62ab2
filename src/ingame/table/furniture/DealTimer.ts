import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { countDown } from '../../../app/countDown';
import type { Scope, Stop } from '../../../app/scope';
import type { GameId } from '../../../wire/basics';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';

/** The box that counts down the seconds that all players have at once, to look at their hands or to make a choice. */
export class DealTimer extends Container {
  private readonly digits;
  private stopCounting: Stop = () => {};

  constructor(private readonly scope: Scope) {
    super({ label: 'countDownGroup', visible: false });
    // The font is fetched now, so that it is there when the first seconds are drawn.
    void document.fonts.load('20px DS-Digital');
    const { scale, y, fontSize } = tableLayout().dealTimer;
    const box = g.sprite('misc-dealTimer-box.png');
    box.anchor.set(0.5, 0);
    box.alpha = 0.85;
    this.digits = g.amount('0', fontSize, 0xff4a4a, 'normal', { fontFamily: 'DS-Digital' });
    this.digits.anchor.set(0.5);
    this.digits.y = box.height / 2 + 9;
    this.addChild(box, this.digits);
    this.scale.set(scale);
    this.position.set($app.canvasWidth / 2, y);
  }

  /** Moves the timer above this game's panel with the player's cards; without a game, back to its usual place. */
  giveWay(gameId?: GameId): void {
    const { y, panelY } = tableLayout().dealTimer;
    this.y = gameId === undefined ? y : (panelY[gameId] ?? panelY.others);
  }

  /** Counts down to 0, and hides the timer a second later. */
  start(seconds: number): void {
    this.stop();
    this.visible = true;
    this.stopCounting = countDown(this.scope, seconds, (left) => {
      if (left < 0) this.stop();
      else this.digits.text = String(left);
    });
  }

  stop(): void {
    this.stopCounting();
    this.visible = false;
  }
}
