import { Container } from 'pixi.js';
import type { Amount } from '../../wire/basics';
import { g } from '../canvas/g';
import { amountText, localAmountText, type TableMoney } from './money';

/** The width that there is for the win at a seat: a wider box at the side would leave the canvas. */
export const WIN_ROOM = 212;

const BOX = { width: 160, briefWidth: 110, height: 50, line: 28 };
/** How much larger the box may be at a table in its quadrant. */
const BRIEF_SCALE = 1.5;
const COLOURS = { win: 0x8bec44, loss: 0xff4a4a, even: 0xdddddd };

/** The box with what a player has won or lost. Its place is the middle of its lower edge. */
export class WinBox extends Container {
  private readonly panel = g.rectangle(BOX.width, BOX.height, 0x111111, 0.92, 10);
  private readonly txtWinAmount = g.amount('', 36, 'white', 'bold');
  private readonly txtLocalWinAmount = g.localAmount('', 22);

  /** Makes a hidden box. `chip` is a picture that tells which bets are meant. */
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
   * Shows an amount in a box no wider than `room`; undefined hides it, when nothing is known yet or nothing is to be
   * told. With `isBrief`, for a table in its quadrant, the amount stands alone, and larger.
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

  private lay(narrowest: number): void {
    const { chip, txtWinAmount, txtLocalWinAmount } = this;
    const chipWidth = chip.width && chip.width + 8;
    const width = Math.max(narrowest, chipWidth + txtWinAmount.width + 24, txtLocalWinAmount.width + 20);
    const height = BOX.height + (txtLocalWinAmount.text ? BOX.line : 0);
    this.panel.setSize(width, height);
    txtWinAmount.position.set((width + chipWidth) / 2, BOX.height / 2);
    chip.position.set((width - chipWidth - txtWinAmount.width) / 2, (BOX.height - chip.height) / 2);
    txtLocalWinAmount.position.set(width / 2, BOX.height + BOX.line / 2 - 6);
    this.pivot.set(width / 2, height);
  }
}
