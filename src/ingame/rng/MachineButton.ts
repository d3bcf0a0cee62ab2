import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { onPress, whenMeant } from '../Class/UIComponent/press';
import { g } from '../canvas/g';
import { writeWithin } from '../canvas/writing';
import { ATLAS, machineLayout } from './layout';
import { addWords } from './words';

/** A key of the machine. A tap right after the key has come does nothing: it was meant for what was there before. */
export class MachineButton extends Container {
  private readonly caption;
  /** Reacts to a press, unless it was meant for what was there before. */
  private readonly meant;

  constructor(frame: string, colour: number, act: () => void, sound?: string) {
    super({ label: frame, y: machineLayout.buttons.y, visible: false });
    this.addChild(g.sprite(frame, ATLAS)).anchor.set(0.5);
    this.caption = addWords(this, 0, -5, 44, colour);
    this.meant = whenMeant(act);
    onPress(this, {
      click: () => {
        if (sound) $app.playSound(sound);
        this.meant.click();
      },
      confirm: this.meant.confirm,
    });
  }

  /**
   * Shows the key with its caption; without one it is not there. One that is not `isOn` is dim, but still calls
   * `act`, which has to refuse.
   */
  show(caption: string | undefined, x: number, isOn = true): void {
    if (caption && (!this.visible || x !== this.x)) this.meant.renew();
    this.visible = caption !== undefined;
    this.x = x;
    this.alpha = isOn ? 1 : 0.6;
    if (caption) writeWithin(this.caption, caption, 220);
  }
}
