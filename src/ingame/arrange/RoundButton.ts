import { Container } from 'pixi.js';
import { translate } from '../../app/texts/texts';
import { onPress, whenMeant } from '../Class/UIComponent/press';
import { g } from '../canvas/g';
import { shrink } from '../canvas/writing';

/** A round picture with a word below it. Its place is the middle of the picture. */
export class RoundButton extends Container {
  private readonly picture = g.sprite('confirm2-normal.png');
  private readonly word = g.text('', 30);
  private readonly face = g.group();
  /**
   * What the button does under the finger. Such buttons take one another's places: a second tap on the one that has
   * gone must not hit this one.
   */
  private readonly hooks;
  private readonly letGo: () => void;

  /** Makes a button. For `waitMs` after it has come, a finger does nothing. */
  constructor(label: string, scale: number, press: () => void, waitMs?: number) {
    super({ label, scale });
    this.picture.anchor.set(0.5);
    this.word.anchor.set(0.5, 0);
    this.word.y = 74;
    this.addChild(this.face).addChild(this.picture, this.word);
    this.hooks = whenMeant(press, waitMs);
    this.letGo = onPress(this.face, this.hooks);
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

  show(isShown: boolean, isEnabled = true): void {
    if (isShown && !this.visible) this.hooks.renew();
    this.visible = isShown;
    this.alpha = isEnabled ? 1 : 0.6;
    this.face.eventMode = isShown && isEnabled ? 'static' : 'none';
    if (!isShown || !isEnabled) this.letGo();
  }
}
