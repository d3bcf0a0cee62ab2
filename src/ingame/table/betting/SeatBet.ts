import { Container, type PointData } from 'pixi.js';
import type { Amount } from '../../../wire/basics';
import { g } from '../../canvas/g';
import { amountText, localAmountText, type TableMoney } from '../money';
import { pulse } from './pulse';

/** The number of chips in the highest pile. */
const MOST_CHIPS = 5;

/** The chips in front of a seat, with their amount. They are part of the seat, and move with it. */
export class SeatBet extends Container {
  amount: Amount = 0;
  /** True when no chips lay here before those that are shown now. */
  isFirst = true;
  private readonly betChip = g.group('betChip');
  private readonly betAmount = g.amount('', 34);
  private readonly localBetAmount = g.localAmount('', 24);

  constructor(
    private readonly table: TableMoney,
    picture = 'misc-betChip.png',
  ) {
    super({ label: 'bet' });
    for (const text of [this.betAmount, this.localBetAmount]) text.anchor.set(0.5);
    for (let height = 0; height < MOST_CHIPS; height++) {
      const chip = this.betChip.addChild(g.sprite(picture));
      chip.anchor.set(0.5);
      chip.y = -6 * height;
    }
    this.addChild(this.betChip, this.betAmount, this.localBetAmount);
    this.show(0);
  }

  /** Shows a bet. Up to `unit` it is a single chip; without `unit`, there is never more than one. */
  show(amount: Amount, unit = Number.POSITIVE_INFINITY): void {
    this.isFirst = this.amount === 0;
    this.amount = amount;
    this.visible = amount > 0;
    this.alpha = 1;
    // Two chips are up to four units, three up to 16, and so on.
    const height = 1 + Math.log(Math.max(amount / unit, 1)) / Math.log(4);
    for (const [index, chip] of this.betChip.children.entries()) chip.visible = index < height;
    this.betAmount.text = amountText(this.table, amount);
    this.localBetAmount.text = localAmountText(this.table, amount);
  }

  /** Chooses the texts beside the chips: the amount and its worth in the player's own currency, the amount, or none. */
  set words(shown: 'all' | 'amount' | 'none') {
    this.betAmount.visible = shown !== 'none';
    this.localBetAmount.visible = shown === 'all';
  }

  get hasLocalAmount(): boolean {
    return this.localBetAmount.visible && this.localBetAmount.text !== '';
  }

  /**
   * Puts the chips at a place of the seat, and the amount below them. Both shrink until the amount is not wider than
   * `room`; what it is worth in the player's own currency may be wider.
   */
  stand(place: PointData, scale = 1, room = Number.POSITIVE_INFINITY): void {
    this.scale.set(Math.min(scale, room / this.betAmount.width));
    this.position.copyFrom(place);
    this.betAmount.position.set(0, 38);
    this.localBetAmount.position.set(0, 68);
  }

  /**
   * Puts the chips and the amount side by side, with their common middle at a place of the seat. Both shrink until they
   * are not wider than `room`.
   */
  lieFlat({ x, y }: PointData, scale = 1, room = Number.POSITIVE_INFINITY): void {
    const width = 50 + this.betAmount.width;
    this.scale.set(Math.min(scale, room / width));
    this.position.set(x + (22 - width / 2) * this.scale.x, y);
    this.betAmount.position.set(28 + this.betAmount.width / 2, 0);
    this.localBetAmount.position.set(width / 2 - 22, 36);
  }

  /** Makes the chips swell for a moment, because more have arrived. */
  land(): void {
    pulse(this.betChip);
  }
}
