import { type BitmapText, Container, type Text } from 'pixi.js';
import { $app } from '../../../app/app';
import { store } from '../../../app/store';
import { translate } from '../../../app/texts/texts';
import { g } from '../../canvas/g';
import { writeWithin } from '../../canvas/writing';
import { topLine } from './topLine';

/** The box in the top left corner of the canvas, with the player's credit at the club. */
export class ClubCredit extends Container {
  private readonly labelText: Text;
  private readonly creditAmt: BitmapText;
  /** The width of the part with the currency. */
  private readonly labelWidth: number;
  /** The width of the whole box. */
  private readonly ccWidth: number;

  constructor() {
    super({ label: 'clubCredit' });
    const { height, creditWidth, fontSize } = topLine();
    this.ccWidth = creditWidth;
    this.labelWidth = $app.isIpad ? 90 : 70;
    this.labelText = g.text('', fontSize, $app.mainColor);
    this.creditAmt = g.amount('', fontSize, 0xcbcbcb);
    for (const text of [this.labelText, this.creditAmt]) {
      text.anchor.set(0.5);
      text.y = height / 2;
    }
    this.labelText.x = this.labelWidth / 2;
    this.creditAmt.x = (this.labelWidth + this.ccWidth) / 2;
    this.addChild(
      g.rectangle(this.ccWidth, height, 0x252525),
      g.rectangle(this.labelWidth, height, 0x383838),
      this.labelText,
      this.creditAmt,
    );
    this.updateAmt('0');
  }

  updateAmt(text: string): void {
    writeWithin(this.creditAmt, text, this.ccWidth - this.labelWidth - 10);
    // The player's currency is stored by the login, and again by each cash table that he opens.
    const currency = store.get('userExCode') ?? $app.currencyCode;
    writeWithin(this.labelText, translate(currency, 'upper'), this.labelWidth - 4);
  }
}
