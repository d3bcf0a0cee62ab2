import { Container } from 'pixi.js';
import type { Amount } from '../../wire/basics';
import { g } from '../canvas/g';
import { amountText, localAmountText, type TableMoney } from './money';

/** The greatest width of the box at a seat: a wider one would leave the canvas at the sides of the table. */
export const MAX_WIN_WIDTH = 212;

/**
 * The least size of the box: `briefWidth` is its width at a table in its quadrant, and `line` the height that an amount
 * in the player's own currency adds.
 */
const BOX = { width: 160, briefWidth: 110, height: 50, line: 28 };
/** The greatest scale of the box at a table in its quadrant, which is drawn at half its size. */
const BRIEF_SCALE = 1.5;
const COLOURS = { win: 0x8bec44, loss: 0xff4a4a, even: 0xdddddd };

/** The box with what a player has won or lost. Its place is the middle of its lower edge. */
export class WinBox extends Container {
  private readonly panel = g.rectangle(BOX.width, BOX.height, 0x111111, 0.92, 10);
  private readonly txtWinAmount = g.amount('', 36, 'white', 'bold');
  private readonly txtLocalWinAmount = g.localAmount('', 22);

  /** Makes a hidden box. `chip` is a picture before the amount, such as the chip of side bets. */
  constructor(
    private readonly table: TableMoney,
    private readonly chip = g.group(),
  ) {
    super({ label: 'winFrameBox', visible: false });
    this.txtWinAmount.anchor.set(0.5);
    this.txtLocalWinAmount.anchor.set(0.5);
    this.addChild(this.panel, this.chip, this.txtWinAmount, this.txtLocalWinAmount);
  }

  /**
   * Shows an amount in a box no wider than `room`; undefined hides the box. With `isBrief`, for a table in its
   * quadrant, the amount is larger, and stands without its worth in the player's own currency.
   */
  show(amount: Amount | undefined, room = Number.POSITIVE_INFINITY, isBrief = false): void {
    this.visible = amount !== undefined;
    if (amount === undefined) return;
    const text = `${amount > 0 ? '+' : ''}${amountText(this.table, amount)}`;
    const local = isBrief ? '' : localAmountText(this.table, amount);
    this.txtWinAmount.text = text;
    this.txtWinAmount.tint = amount > 0 ? COLOURS.win : amount < 0 ? COLOURS.loss : COLOURS.even;
    this.txtLocalWinAmount.text = amount > 0 ? local.replace('≈ ', '≈ +') : local;
    this.txtLocalWinAmount.visible = local !== '';
    this.lay(isBrief ? BOX.briefWidth : BOX.width);
    this.scale.set(Math.min(isBrief ? BRIEF_SCALE : 1, room / this.panel.width));
  }

  private lay(leastWidth: number): void {
    const { chip, txtWinAmount, txtLocalWinAmount } = this;
    const chipWidth = chip.width && chip.width + 8;
    const width = Math.max(leastWidth, chipWidth + txtWinAmount.width + 24, txtLocalWinAmount.width + 20);
    const height = BOX.height + (txtLocalWinAmount.text ? BOX.line : 0);
    this.panel.setSize(width, height);
    txtWinAmount.position.set((width + chipWidth) / 2, BOX.height / 2);
    chip.position.set((width - chipWidth - txtWinAmount.width) / 2, (BOX.height - chip.height) / 2);
    txtLocalWinAmount.position.set(width / 2, BOX.height + BOX.line / 2 - 6);
    this.pivot.set(width / 2, height);
  }
}
