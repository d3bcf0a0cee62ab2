/*
 * Draws a button with a round tick box and a caption, and reports a press to its owner. The press
 * doesn't move the tick: the owner changes its own state and then sets `isTicked`, so the picture
 * can't get ahead of the state.
 */
import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { translate } from '../../app/texts/texts';
import { onPress } from '../../ingame/Class/UIComponent/press';
import { g } from '../../ingame/canvas/g';
import { shrinkOrBreak } from '../../ingame/canvas/writing';
import { cardTableLayout } from '../layout';

const WIDTH = 270;
const HEIGHT = 70;

/** A box that the player ticks to have something done for him from now on. */
export class TickBox extends Container {
  private readonly greenTick = g.sprite('misc-greenTick.png');
  private readonly btnText;

  constructor(text: string, y: number, press: () => void) {
    super({ visible: false });
    const ground = g.panel('misc-9sp-blackBtn.png', WIDTH, HEIGHT);
    ground.alpha = 0.9;
    const circle = g.sprite('misc-circle25x25.png');
    circle.setSize(50);
    // The circle reaches from 15 to 65 across and from 10 to 60 down, so its middle is (40, 35),
    // where the tick is centred.
    circle.position.set(15, 10);
    this.greenTick.anchor.set(0.5);
    this.greenTick.scale.set(0.4);
    this.greenTick.position.set(40, HEIGHT / 2);
    this.btnText = g.text(translate(text, 'upper'), 26, 'white', { fontWeight: '700' });
    this.btnText.anchor.set(0, 0.5);
    this.btnText.position.set(76, HEIGHT / 2);
    // The text starts at 76, so this leaves it 178 wide, with 16 free at the right edge.
    shrinkOrBreak(this.btnText, WIDTH - 92);
    this.addChild(ground, circle, this.greenTick, this.btnText);
    this.pivot.set(WIDTH / 2, HEIGHT / 2);
    this.scale.set(cardTableLayout().ticks.scale);
    this.position.set(cardTableLayout().ticks.x, y);
    this.isTicked = false;
    onPress(this, { click: () => $app.playSound('menuTap'), confirm: press });
  }

  set isTicked(on: boolean) {
    this.greenTick.visible = on;
    this.btnText.tint = on ? 0x5fd066 : 0xaab4c0;
  }
}
