import { type BitmapText, Container, type Text } from 'pixi.js';
import { translate } from '../../../app/texts/texts';
import type { Amount } from '../../../wire/basics';
import { onPress, whenMeant } from '../../Class/UIComponent/press';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { g } from '../../canvas/g';
import { shrink, writeWithin } from '../../canvas/writing';
import { amountText, localAmountText, type TableMoney } from '../money';
import { type QuickBet, quickBets } from './quickBets';

interface Button {
  group: Container;
  /** The first line: a part of the pot, as "1/2", a multiple of the last bet, as "2X", or "ALL". */
  multiplication: Text;
  /** The second line: "POT", "BET" or "IN". */
  textLabel: Text;
  /** The amount that the button bets. */
  text: BitmapText;
  /** The amount in the player's own currency. */
  localText: BitmapText;
  /** The dark box behind `localText`, so that it can be read on a phone, where it stands on the rail of the table. */
  localBox: Container;
  /** What the button bets; undefined when that isn't possible now. */
  amount: Amount | undefined;
  /** The reactions to a finger. `renew` makes them ignore one that came down before the amount changed. */
  presses: ReturnType<typeof whenMeant>;
}

/** The buttons that raise with one tap: by a part of the pot, to a multiple of the last bet, or all in. */
export class QuickBetButtons extends Container {
  private readonly buttons: Button[];

  constructor(
    private readonly table: TableMoney,
    { raisePots }: Pick<HoldemLayout, 'raisePots'>,
    places: { x: number; y: number }[],
    raise: (amount: Amount) => void,
  ) {
    super({ label: 'holdemQuickButtons' });
    this.position.set(raisePots.raiseFrmPosX, raisePots.raiseFrmPosY);
    this.buttons = places.map((place) => {
      const button = makeButton(raisePots.raiseFrmScale, ({ amount }) => amount !== undefined && raise(amount));
      button.group.position.copyFrom(place);
      this.addChild(button.group);
      return button;
    });
  }

  /**
   * Shows a quick bet on each button, with its amount; one that isn't possible now has none, and is dim. Without any
   * bets the buttons are hidden.
   */
  show(bets: { bet: QuickBet; amount: Amount | undefined }[]): void {
    const isNew = !this.visible;
    this.visible = bets.length > 0;
    for (const [index, { bet, amount }] of bets.entries()) {
      const button = this.buttons[index];
      if (!button) return;
      const [multiplication, textLabel] = quickBets[bet].label;
      writeWithin(button.multiplication, translate(multiplication, 'upper'), 84);
      writeWithin(button.textLabel, translate(textLabel, 'upper'), 72);
      if (isNew || button.amount !== amount) button.presses.renew();
      button.amount = amount;
      button.text.text = amount === undefined ? '' : amountText(this.table, amount);
      button.localText.text = amount === undefined ? '' : localAmountText(this.table, amount, { isBrief: true });
      // The buttons stand at least 160 apart, and the last line has to fit into its box.
      shrink(button.text, 146);
      shrink(button.localText, 140);
      button.localBox.visible = button.localText.text !== '';
      button.group.alpha = amount === undefined ? 0.5 : 1;
      button.group.eventMode = amount === undefined ? 'none' : 'static';
    }
  }
}

function makeButton(scale: number, press: (button: Button) => void): Button {
  const group = g.group();
  const face = g.sprite('raisepot-normal.png');
  face.anchor.set(0.5);
  const button: Button = {
    group,
    multiplication: g.text('', 40),
    textLabel: g.text('', 24),
    text: g.amount('', 30),
    localText: g.localAmount('', 24),
    localBox: g.rectangle(152, 28, 'black', 0.8, 10),
    amount: undefined,
    presses: whenMeant(() => press(button)),
  };
  const lines = [button.multiplication, button.textLabel, button.text, button.localText];
  const heights = [-14, 20, 74, 104];
  for (const [index, y] of heights.entries()) {
    lines[index]?.anchor.set(0.5);
    lines[index]?.position.set(0, y);
  }
  button.localBox.position.set(-76, 91);
  group.addChild(face, button.localBox, ...lines);
  group.scale.set(scale);
  onPress(group, button.presses);
  return button;
}
