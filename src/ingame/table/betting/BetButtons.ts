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
import type { Place } from './decisions';

const LABELS: Partial<Record<Choice['move'], string>> = {
  foldOrCheck: 'F/C',
  fold: 'Fold',
  check: 'Check',
  call: 'Call',
};

/**
 * The first part of a button's picture name. After it stands "normal" on the player's own turn, "clear" for a decision
 * that is offered ahead, and "marked" for one that is made.
 */
const PICTURES: Record<Choice['move'], string> = {
  foldOrCheck: 'fc',
  fold: 'fold',
  check: 'check',
  call: 'call',
  raise: 'raise',
  allIn: 'allin',
};

/** The row of bet buttons: what the player may do now, or decide ahead. */
export class BetButtons extends Container {
  private readonly buttons: Record<Place, BetButton>;

  constructor(
    table: TableMoney,
    private readonly layout: Pick<HoldemLayout, 'betBtns' | 'betButtonPosition'>,
    { writesOut = false }: BetRules,
    press: (place: Place) => void,
  ) {
    super({ label: 'frmBetButtons' });
    const { posX, posY, scale } = layout.betBtns;
    this.position.set(posX, posY);
    this.scale.set(scale);
    const make = (place: Place) => this.addChild(new BetButton(table, writesOut, () => press(place)));
    this.buttons = { fold: make('fold'), call: make('call'), raise: make('raise') };
  }

  /**
   * Shows these buttons; without `choices` they all go. With `ahead` they are decisions for later, of which one may be
   * made already.
   */
  show(choices: Choices | undefined, ahead?: { decided: Place | undefined }): void {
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
  /** The ground behind `localAmountTxt`: four cards reach up to that line. */
  private readonly localBox = g.rectangle(180, 30, 'black', 0.8, 10);
  private choice: Choice | undefined;
  private isAhead = false;
  private readonly presses;

  constructor(
    private readonly table: TableMoney,
    private readonly writesOut: boolean,
    press: () => void,
  ) {
    super();
    this.presses = whenMeant(press);
    this.button = new UIButton('fold-normal.png', { parent: this, ...this.presses });
    this.button.isDisableDark = false;
    // Fingers are larger than the picture, and the words belong to the button.
    this.button.sprite.hitArea = new Rectangle(-100, -75, 200, 190);
    this.txt.anchor.set(0.5);
    this.txt.y = 92;
    this.localAmountTxt.anchor.set(0.5);
    this.localAmountTxt.y = 126;
    this.localBox.position.set(-90, 111);
    this.addChild(this.txt, this.localBox, this.localAmountTxt);
  }

  show(choice: Choice | undefined, ahead?: 'clear' | 'marked'): void {
    const isAhead = ahead !== undefined;
    if (!isSameChoice(choice, this.choice) || isAhead !== this.isAhead) {
      this.presses.renew();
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
      // There is room for a word and a small amount, or for a large one.
      const isLarge = String(amount).length > 4;
      const plain = displayNumber(amount, table.decimal, table.decimal);
      const written = isLarge || writesOut ? checkNumCommas(plain) : plain;
      writeWithin(this.txt, isLarge ? written : `${label} ${written}`, 200);
      this.localAmountTxt.text = isLarge && !writesOut ? '' : localAmountText(table, amount);
    }
    shrink(this.localAmountTxt, 168);
    this.localBox.visible = this.localAmountTxt.text !== '';
  }
}
