import { Container, type FederatedPointerEvent, Rectangle } from 'pixi.js';
import { checkNumCommas, displayNumber } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import { whenMeant } from '../../Class/UIComponent/press';
import { UIButton } from '../../Class/UIComponent/UIButton';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { g } from '../../canvas/g';
import { shrink, writeWithin } from '../../canvas/writing';
import { localAmountText, type TableMoney } from '../money';
import { type BetRules, type Choice, type Choices, isSameChoice } from './choices';
import type { ButtonPlace } from './decisions';

/** The text keys of the words on the buttons; a raise and an all-in have theirs in the picture. */
const LABELS: Partial<Record<Choice['move'], string>> = {
  foldOrCheck: 'F/C',
  fold: 'Fold',
  check: 'Check',
  call: 'Call',
};

/**
 * The first part of the name of a button's picture. The second part is "normal" on the player's own turn; before it,
 * "clear" for a move that he may choose ahead, and "marked" for the one that he has chosen.
 */
const PICTURES: Record<Choice['move'], string> = {
  foldOrCheck: 'fc',
  fold: 'fold',
  check: 'check',
  call: 'call',
  raise: 'raise',
  allIn: 'allin',
};

/** The row of bet buttons, with the moves that the player may make now, or choose ahead of his turn. */
export class BetButtons extends Container {
  private readonly buttons: Record<ButtonPlace, BetButton>;

  constructor(
    table: TableMoney,
    private readonly layout: Pick<HoldemLayout, 'betBtns' | 'betButtonPosition'>,
    { writesOut = false }: BetRules,
    press: (place: ButtonPlace) => void,
  ) {
    super({ label: 'frmBetButtons' });
    const { posX, posY, scale } = layout.betBtns;
    this.position.set(posX, posY);
    this.scale.set(scale);
    const make = (place: ButtonPlace) => this.addChild(new BetButton(table, writesOut, () => press(place)));
    this.buttons = { fold: make('fold'), call: make('call'), raise: make('raise') };
  }

  /**
   * Shows a button for each of the choices, or hides all without `choices`. With `ahead`, they are choices for the
   * player's next turn, and `decided` is the place of the one that he has made already.
   */
  show(choices: Choices | undefined, ahead?: { decided: ButtonPlace | undefined }): void {
    const [left, right, centre] = this.layout.betButtonPosition;
    this.buttons.fold.position.copyFrom(left!);
    this.buttons.call.position.copyFrom(right!);
    // Without a call button, the raise button takes its place.
    this.buttons.raise.position.copyFrom(choices?.call ? centre! : right!);
    for (const place of ['fold', 'call', 'raise'] as const) {
      this.buttons[place].show(choices?.[place], ahead && (ahead.decided === place ? 'marked' : 'clear'));
    }
  }

  /** Calls `press` when a finger comes down on the raise button, and `lift` when it is lifted, perhaps elsewhere. */
  onRaise(press: (finger: FederatedPointerEvent) => void, lift: (finger: FederatedPointerEvent) => void): void {
    const { sprite } = this.buttons.raise.button;
    sprite.on('pointerdown', press);
    sprite.on('pointerup', lift);
    sprite.on('pointerupoutside', lift);
  }
}

class BetButton extends Container {
  readonly button: UIButton;
  private readonly txt = g.text('', 30);
  private readonly localAmountTxt = g.localAmount('', 24);
  /** The dark box behind `localAmountTxt`, without which the player's cards would make the amount hard to read. */
  private readonly localBox = g.rectangle(180, 30, 'black', 0.8, 10);
  private choice: Choice | undefined;
  /** True while the button offers a choice for the player's next turn. */
  private isAhead = false;
  private readonly presses;

  constructor(
    private readonly table: TableMoney,
    /** True when amounts are always written with separators, and in the player's own currency as well. */
    private readonly writesOut: boolean,
    press: () => void,
  ) {
    super();
    this.presses = whenMeant(press);
    this.button = new UIButton('fold-normal.png', { parent: this, ...this.presses });
    this.button.isDisableDark = false;
    // The button takes taps around its picture, and on the words below it.
    this.button.sprite.hitArea = new Rectangle(-100, -75, 200, 190);
    this.txt.anchor.set(0.5);
    this.txt.y = 92;
    this.localAmountTxt.anchor.set(0.5);
    this.localAmountTxt.y = 126;
    this.localBox.position.set(-90, 111);
    this.addChild(this.txt, this.localBox, this.localAmountTxt);
  }

  /** Shows a choice. When it is another one than before, a finger that is already down no longer counts. */
  show(choice: Choice | undefined, ahead?: 'clear' | 'marked'): void {
    const isAhead = ahead !== undefined;
    if (!isSameChoice(choice, this.choice) || isAhead !== this.isAhead) {
      this.presses.renew();
      // This lets the button come up from under the finger. Below it is switched on again, if the choice is possible.
      this.button.enable = false;
    }
    this.choice = choice;
    this.isAhead = isAhead;
    this.visible = choice !== undefined;
    if (!choice) return;
    this.button.enable = !choice.isOff;
    this.alpha = choice.isOff || choice.isDim ? 0.5 : 1;
    this.button.texture = g.texture(`${PICTURES[choice.move]}-${ahead ?? 'normal'}.png`);
    this.write(choice);
  }

  private write({ move, amount }: Choice): void {
    const label = translate(LABELS[move]);
    const { table, writesOut } = this;
    if (amount === undefined) {
      writeWithin(this.txt, label, 200);
      this.localAmountTxt.text = '';
    } else {
      // A short amount stands behind the word, a long one in its place.
      const isLong = String(amount).length > 4;
      const plain = displayNumber(amount, table.decimal, table.decimal);
      const written = isLong || writesOut ? checkNumCommas(plain) : plain;
      writeWithin(this.txt, isLong ? written : `${label} ${written}`, 200);
      this.localAmountTxt.text = isLong && !writesOut ? '' : localAmountText(table, amount);
    }
    shrink(this.localAmountTxt, 168);
    this.localBox.visible = this.localAmountTxt.text !== '';
  }
}
