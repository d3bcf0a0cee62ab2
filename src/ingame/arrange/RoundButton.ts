import { Container } from 'pixi.js';
import { translate } from '../../app/texts/texts';
import { onPress, whenMeant } from '../Class/UIComponent/press';
import { g } from '../canvas/g';
import { shrink } from '../canvas/writing';

/** A round picture with a word below it. Its place is the middle of the picture. */
export class RoundButton extends Container {
  private readonly picture = g.sprite('confirm2-normal.png');
  private readonly word = g.text('', 30);
  private readonly body = g.group();
  /**
   * The reactions to a finger. These buttons take one another's places, so a button that has just appeared ignores taps
   * for a moment.
   */
  private readonly hooks;
  /** Ends a press of the button without an action. */
  private readonly letGo: () => void;

  /** Makes a button. After it has appeared, it ignores taps for `waitMs`, or for a short moment if that is left out. */
  constructor(label: string, scale: number, press: () => void, waitMs?: number) {
    super({ label, scale });
    this.picture.anchor.set(0.5);
    this.word.anchor.set(0.5, 0);
    this.word.y = 74;
    this.addChild(this.body).addChild(this.picture, this.word);
    this.hooks = whenMeant(press, waitMs);
    this.letGo = onPress(this.body, this.hooks);
  }

  /** Gives the button its picture and its word; `text` is a text key. */
  dress(picture: string, text: string): this {
    this.picture.texture = g.texture(picture);
    const word = translate(text, 'upper');
    if (this.word.text !== word) {
      this.word.text = word;
      shrink(this.word, 200);
    }
    return this;
  }

  /** Shows or hides the button. One that is not enabled is dim, and takes no taps. */
  show(isShown: boolean, isEnabled = true): void {
    if (isShown && !this.visible) this.hooks.renew();
    this.visible = isShown;
    this.alpha = isEnabled ? 1 : 0.6;
    this.body.eventMode = isShown && isEnabled ? 'static' : 'none';
    if (!isShown || !isEnabled) this.letGo();
  }
}
