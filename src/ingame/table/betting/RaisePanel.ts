import { Container, type FederatedPointerEvent, Graphics } from 'pixi.js';
import { $app } from '../../../app/app';
import { isSet } from '../../../app/flags';
import { store } from '../../../app/store';
import { translate } from '../../../app/texts/texts';
import type { Amount } from '../../../wire/basics';
import { Slider } from '../../Class/UIComponent/Slider';
import { UIButton } from '../../Class/UIComponent/UIButton';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { g } from '../../canvas/g';
import { Skeleton } from '../../canvas/Skeleton';
import { writeWithin } from '../../canvas/writing';
import { amountText, localAmountText, type TableMoney } from '../money';
import { type RaiseRange, raiseAmount, raiseSteps } from './raise';

/** The height of the box above the slider in which the amounts are written, and its distance from the slider. */
const BOX = { height: 142, gap: 8 };
const FLAMES = 'dist/images/variation-img/game_spine/spine_allin.json';

/**
 * The panel with the slider for a raise, over the whole table. The raise is sent with the confirm button or, if the
 * player has chosen so in his settings, as soon as he lets the knob go; at the lower end of the slider, nothing is
 * sent in that case.
 */
export class RaisePanel extends Container {
  private readonly slider: Slider;
  /** The disc behind the slider's lower end, where the raise button is. It shows when there is no confirm button. */
  private readonly roundFill = g.sprite('slider-round-fill.png');
  private readonly confirm: Container;
  /** The box with the pot and the chosen amount. */
  private readonly textBox = g.group('raiseAmount');
  /** The size of the pot, which is written here too, because the panel covers the place where the table has it. */
  private readonly txtPot = g.amount('', 36, 'white', 'bold');
  private readonly txtRaiseAmount = g.amount('', 60);
  private readonly localTxtRaiseAmount = g.localAmount('', 30);
  /** The flames around the amount of an all-in. */
  private readonly flames = g.group('flames');
  /** The animation in `flames`, made when the panel is first opened. */
  private flamesAnimation: Skeleton | undefined;
  private range: RaiseRange = { min: 0, max: 0, unit: 0, decimal: 0 };
  private canAllIn = false;
  private sendsOnRelease = false;

  constructor(
    private readonly table: TableMoney,
    private readonly layout: Pick<HoldemLayout, 'raiseSlider' | 'allInAni'>,
    private readonly raise: (amount: Amount) => void,
    /** Called when the player closes the panel with a tap beside it. */
    onDismiss: () => void,
  ) {
    super({ label: 'holdemRaisePanel', visible: false });
    const { raiseScale, btnConfirmPosX, btnConfirmPosY, raiseRoundFillPosY } = layout.raiseSlider;
    const backdrop = g.backdrop(0.5);
    backdrop.on('pointerdown', () => {
      this.close();
      onDismiss();
    });

    this.slider = new Slider({
      height: layout.raiseSlider.high,
      onValueChanging: () => this.change(),
      onValueChange: () => this.sendsOnRelease && this.send(),
    });
    this.slider.scale.set(raiseScale);
    this.slider.x = $app.canvasWidth / 2;
    this.roundFill.anchor.set(0.5);
    this.roundFill.scale.set(1.04 * raiseScale);
    this.roundFill.position.set($app.canvasWidth / 2, raiseRoundFillPosY);
    this.confirm = makeConfirmButton(() => this.send());
    this.confirm.position.set(btnConfirmPosX, btnConfirmPosY);
    this.confirm.scale.set(raiseScale);
    const { boxWidth, raiseTxtScale } = layout.raiseSlider;
    const box = new Graphics().roundRect(-boxWidth / 2, 0, boxWidth, BOX.height, 20).fill(0x111111);
    for (const text of this.lines) text.anchor.set(0.5);
    this.textBox.addChild(box, ...this.lines);
    this.textBox.scale.set(raiseTxtScale);
    this.flames.scale.set(layout.allInAni.scale);
    this.addChild(backdrop, this.roundFill, this.confirm, this.slider);
    this.addChild(this.flames, this.textBox);
  }

  /** Opens the panel. The finger that has pressed the raise button moves the knob from now on. */
  open(range: RaiseRange, canAllIn: boolean, pot: Amount, finger: FederatedPointerEvent): void {
    writeWithin(
      this.txtPot,
      `${translate('pot', 'upper')} ${amountText(this.table, pot)}`,
      this.layout.raiseSlider.boxWidth - 20,
    );
    this.flamesAnimation ??= this.flames.addChild(new Skeleton(FLAMES));
    this.range = range;
    this.canAllIn = canAllIn;
    this.sendsOnRelease = isSet(store.get('userPreferences')?.autoConfirm);
    const { uiStagePosY, high } = this.layout.raiseSlider;
    this.slider.y = uiStagePosY;
    // Without a confirm button, the slider reaches down to the raise button, and has one more step: no raise.
    this.slider.stretch(high + (this.sendsOnRelease ? 165 : 0));
    this.slider.steps = raiseSteps(range) + (this.sendsOnRelease ? 1 : 0);
    this.slider.setHandleHeight(this.sendsOnRelease ? 150 : 120);
    this.roundFill.visible = this.sendsOnRelease;
    this.confirm.visible = !this.sendsOnRelease;
    this.flames.visible = false;
    // The knob begins at the lower end of the slider.
    this.slider.amt = 1;
    this.visible = true;
    this.slider.grab(finger);
  }

  /** Lets the knob go when the finger that opened the panel is lifted. */
  release(finger: FederatedPointerEvent): void {
    if (this.visible) this.slider.release(finger);
  }

  close(): void {
    if (!this.visible) return;
    this.visible = false;
    this.slider.drop();
    this.flamesAnimation?.clear();
  }

  /** The raise that the knob stands for; 0 where nothing is sent. */
  private get amount(): Amount {
    const { step } = this.slider;
    if (!this.sendsOnRelease) return raiseAmount(this.range, step);
    return step ? raiseAmount(this.range, step - 1) : 0;
  }

  private send(): void {
    const { amount } = this;
    this.close();
    if (amount) this.raise(amount);
  }

  /** Shows the amount of the knob's new place. */
  private change(): void {
    if (this.visible) $app.playSound('troot');
    const { amount } = this;
    const isAllIn = this.canAllIn && amount >= this.range.max;
    if (isAllIn !== this.flames.visible) {
      this.flames.visible = isAllIn;
      if (isAllIn) this.flamesAnimation?.play('ani', true);
      else this.flamesAnimation?.clear();
    }
    this.write(amount);
  }

  private get lines() {
    return [this.txtPot, this.txtRaiseAmount, this.localTxtRaiseAmount];
  }

  private write(amount: Amount): void {
    const { textBox, txtRaiseAmount, localTxtRaiseAmount } = this;
    const { boxWidth, raiseTxtScale } = this.layout.raiseSlider;
    writeWithin(txtRaiseAmount, amount ? amountText(this.table, amount) : '', boxWidth - 20);
    writeWithin(localTxtRaiseAmount, amount ? localAmountText(this.table, amount) : '', boxWidth - 20);
    const heights = localTxtRaiseAmount.text ? [24, 73, 122] : [34, 94, 0];
    for (const [index, line] of this.lines.entries()) line.y = heights[index] ?? 0;
    textBox.position.set($app.canvasWidth / 2, this.slider.y - (BOX.gap + BOX.height) * raiseTxtScale);
    this.flames.position.set(textBox.x, textBox.y - 85 * this.layout.allInAni.scale);
  }
}

function makeConfirmButton(confirm: () => void): Container {
  const group = g.group('btnRaiseConfirm');
  const label = g.text(translate('CONFIRM', 'capitalize'), 28);
  label.anchor.set(0.5);
  label.y = 92;
  // The label has a dark box behind it, because the player's cards or tiles lie there.
  const box = g.rectangle(label.width + 24, 40, 0x111111, 0.95, 10);
  box.position.set(-label.width / 2 - 12, 72);
  group.addChild(box, label);
  new UIButton('confirm-normal.png', { parent: group, confirm });
  return group;
}
