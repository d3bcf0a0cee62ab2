import { Container, Graphics, type PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import { translate } from '../../../app/texts/texts';
import type { Amount } from '../../../wire/basics';
import type { Pot } from '../../../wire/betting';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { g } from '../../canvas/g';
import { amountText, localAmountText, type TableMoney } from '../money';
import { chipStack, POT_COLOURS, potRows, ROW_WIDTH, shownPots } from './pots';
import { pulse } from './pulse';

/** The distance between two boxes of a row. */
const GAP = 10;

/** The main pot and up to seven side pots, and below them all that can be won. */
export class PotBoxes extends Container {
  private readonly boxes: PotBox[];
  /** The group of the boxes, one for each pot. */
  private readonly frmCurrentPot = g.group('frmCurrentPot');
  /** The group of the line with all that can be won. */
  private readonly totalPool = g.group('frmTotalPot');
  private readonly txtTotalPool = g.amount('', 40, 'white', 'bold');
  private readonly txtTotalPoolLocalCurr = g.localAmount('', 28);

  constructor(
    private readonly table: TableMoney,
    { pots }: Pick<HoldemLayout, 'pots'>,
    private readonly rowWidth = ROW_WIDTH,
  ) {
    super({ label: 'pots' });
    this.boxes = POT_COLOURS.map((_, index) => new PotBox(table, chipStack(index), index === 0));
    this.frmCurrentPot.addChild(...this.boxes);
    this.frmCurrentPot.position.set($app.canvasWidth / 2, pots.currentPotPosY);
    this.frmCurrentPot.scale.set(pots.currentPotScale);
    this.txtTotalPool.anchor.set(0.5, 0);
    this.txtTotalPoolLocalCurr.anchor.set(0.5, 0);
    this.txtTotalPoolLocalCurr.y = 45;
    this.totalPool.addChild(this.txtTotalPool, this.txtTotalPoolLocalCurr);
    this.totalPool.position.set($app.canvasWidth / 2, pots.potPosY);
    this.totalPool.scale.set(pots.potScale);
    this.addChild(this.frmCurrentPot, this.totalPool);
  }

  /**
   * Shows the pots, and the total of all that can be won. With `isNarrow`, up to three side pots stand below one
   * another for lack of room.
   */
  show(pots: readonly Pot[], total: Amount, isNarrow = false): void {
    const indexes = shownPots(pots);
    const rows = indexes.some((index) => index > 3) ? 'many' : isNarrow && indexes.length > 1 ? 'column' : 'few';
    for (const [index, box] of this.boxes.entries())
      box.show(indexes.includes(index) ? pots[index]?.pot : undefined, rows !== 'few');
    this.align(rows);
    this.totalPool.visible = total > 0;
    if (!total) return;
    this.txtTotalPool.text = `${translate('pot', 'upper')} ${amountText(this.table, total)}`;
    this.txtTotalPoolLocalCurr.text = localAmountText(this.table, total);
  }

  /** Hides a pot whose chips fly to their winners, and the line with the total. */
  take(index: number): void {
    const box = this.boxes[index];
    if (box) box.visible = false;
    this.totalPool.visible = false;
  }

  /** The place of a pot's chips on the whole canvas. For a pot that is not shown, it is that of the main pot. */
  placeOf(index: number): PointData {
    const { x, y } = this.boxes[index]?.visible ? this.boxes[index] : { x: 0, y: potRows.few[0]!.y };
    return this.frmCurrentPot.toGlobal({ x, y: y + 25 });
  }

  private align(rows: keyof typeof potRows): void {
    for (const row of potRows[rows]) {
      const boxes = row.pots.flatMap((index) => (this.boxes[index]?.visible ? [this.boxes[index]] : []));
      const width = boxes.reduce((sum, box) => sum + box.fullWidth + GAP, -GAP);
      const scale = Math.min(row.scale ?? 1, this.rowWidth / width);
      let left = -width / 2;
      for (const box of boxes) {
        box.face.scale.set(scale);
        box.position.set((left + box.fullWidth / 2) * scale, row.y);
        left += box.fullWidth + GAP;
      }
    }
  }
}

/** The box of one pot, drawn around its upper middle. */
class PotBox extends Container {
  /** The width of the box before its row shrinks it. */
  fullWidth = 0;
  /** The group of all that is drawn of the box, in the scale of its row. */
  readonly face = g.group();
  private readonly rect = new Graphics();
  private readonly chip: Container;
  private readonly amount;
  private readonly localAmountTxt = g.localAmount('', 24);
  /** The height of the box, without the line in the player's own currency. */
  private readonly boxHeight: number;
  private pot: Amount = 0;

  constructor(
    private readonly table: TableMoney,
    stack: string,
    isMain: boolean,
  ) {
    super({ visible: false });
    this.boxHeight = isMain ? 50 : 44;
    this.chip = g.sprite(stack);
    this.amount = g.amount('', isMain ? 44 : 38);
    this.amount.anchor.set(0, 0.5);
    this.localAmountTxt.anchor.set(0.5, 0);
    this.addChild(this.face).addChild(this.rect, this.chip, this.amount, this.localAmountTxt);
  }

  /**
   * Shows the amount in the pot, or hides the box when there is no such pot. With `isBrief`, the worth in the player's
   * own currency is left out.
   */
  show(pot: Amount | undefined, isBrief: boolean): void {
    const hasGrown = this.visible && pot !== undefined && pot > this.pot;
    this.visible = pot !== undefined;
    this.pot = pot ?? 0;
    if (pot === undefined) return;
    this.amount.text = amountText(this.table, pot);
    this.localAmountTxt.text = isBrief ? '' : localAmountText(this.table, pot);
    this.draw();
    if (hasGrown) pulse(this);
  }

  private draw(): void {
    const { chip, amount, localAmountTxt, rect, boxHeight } = this;
    const boxWidth = Math.round(8 + chip.width + 7 + amount.width + 13);
    this.fullWidth = Math.max(boxWidth, localAmountTxt.width + 16);
    const left = -boxWidth / 2;
    chip.position.set(left + 8, (boxHeight - chip.height) / 2);
    amount.position.set(left + 15 + chip.width, boxHeight / 2);
    localAmountTxt.y = boxHeight + 2;
    rect.clear().roundRect(left, 0, boxWidth, boxHeight, 5).fill({ color: 'black', alpha: 0.3 });
    if (!localAmountTxt.text) return;
    const { width } = localAmountTxt;
    rect.roundRect(-width / 2 - 8, boxHeight + 2, width + 16, 28, 5).fill({ color: 'black', alpha: 0.3 });
  }
}
