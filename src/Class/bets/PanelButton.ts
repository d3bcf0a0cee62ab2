import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { onPress, whenMeant } from '../../ingame/Class/UIComponent/press';
import { g } from '../../ingame/canvas/g';
import { shrinkOrBreak } from '../../ingame/canvas/writing';

export interface PanelButtonOptions {
  width: number;
  height: number;
  /** The nine-slice picture of the button. */
  frame?: string;
  fontSize?: number;
  /** Called when the button is pressed. Without it, the button only tells something. */
  press?(): void;
  /** The time after `renew` in which the button ignores the finger. */
  waitMs?: number;
}

/** A wide button with a text on it. Its position is its middle. */
export class PanelButton extends Container {
  private readonly btnText;
  private readonly ground;
  private caption = '';
  /** Ends a press for which the finger is still down. */
  private readonly letGo: () => void = () => {};
  /** Lets the button, which has just appeared, ignore a finger that was on its way to something else. */
  readonly renew: () => void = () => {};

  constructor(
    text: string,
    private readonly options: PanelButtonOptions,
  ) {
    super();
    const { width, height, frame = 'misc-9sp-blackBtn.png', fontSize = 32, press, waitMs } = options;
    this.ground = g.panel(frame, width, height);
    this.ground.position.set(-width / 2, -height / 2);
    this.btnText = g.text('', fontSize, 'white', { fontWeight: '700', align: 'center' });
    this.btnText.anchor.set(0.5);
    this.addChild(this.ground, this.btnText);
    this.text = text;
    if (!press) return;
    const { renew, click, confirm } = whenMeant(press, waitMs);
    this.renew = renew;
    this.letGo = onPress(this, {
      click() {
        $app.playSound('menuTap');
        click();
      },
      confirm,
    });
  }

  set text(text: string) {
    if (this.caption === text) return;
    this.caption = text;
    this.btnText.text = text;
    shrinkOrBreak(this.btnText, this.options.width - 36);
  }

  set colour(colour: number) {
    this.btnText.tint = colour;
  }

  set enabled(on: boolean) {
    this.alpha = on ? 1 : 0.45;
    this.eventMode = on && this.options.press ? 'static' : 'none';
    if (!on) this.letGo();
  }
}
