import { Container, type PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import type { Amount } from '../../../wire/basics';
import type { SeatPosition } from '../../Config/seatPositions';
import { g } from '../../canvas/g';
import { amountText, localAmountText, type MoneyOf } from '../money';
import { pulse } from './pulse';

/** No bet is a higher pile. */
const PILE = 5;

/** Chips in front of a seat, with their amount. They belong to the seat and travel with it. */
export class SeatBet extends Container {
  amount: Amount = 0;
  /** There were none before. */
  isFirst = true;
  private readonly betChip = g.group('betChip');
  private readonly betAmount = g.amount('', 34);
  private readonly localBetAmount = g.localAmount('', 24);

  constructor(
    private readonly table: MoneyOf,
    picture = 'misc-betChip.png',
  ) {
    super({ label: 'bet' });
    for (const text of [this.betAmount, this.localBetAmount]) text.anchor.set(0.5);
    for (let height = 0; height < PILE; height++) {
      const chip = this.betChip.addChild(g.sprite(picture));
      chip.anchor.set(0.5);
      chip.y = -6 * height;
    }
    this.addChild(this.betChip, this.betAmount, this.localBetAmount);
    this.show(0);
  }

  /** `unit`: what a single chip stands for; without it there is never more than one. */
  show(amount: Amount, unit = Number.POSITIVE_INFINITY): void {
    this.isFirst = this.amount === 0;
    this.amount = amount;
    this.visible = amount > 0;
    this.alpha = 1;
    // Each further chip stands for four times as much.
    const height = 1 + Math.log(Math.max(amount / unit, 1)) / Math.log(4);
    for (const [index, chip] of this.betChip.children.entries()) chip.visible = index < height;
    this.betAmount.text = amountText(this.table, amount);
    this.localBetAmount.text = localAmountText(this.table, amount);
  }

  /** Where there is little room: the amount without its worth in the player's own money, or the chips alone. */
  set words(shown: 'all' | 'amount' | 'none') {
    this.betAmount.visible = shown !== 'none';
    this.localBetAmount.visible = shown === 'all';
  }

  /** Lies down between the seat and the middle of the felt; `lift`: how high above the seat at the bottom. */
  settle(position: SeatPosition, lift: number): void {
    // Between cards and buttons there is room for a single line.
    if (position.id === 's1') {
      this.lieFlat(-lift);
      return;
    }
    const { x, y } = chipPlace(position);
    this.position.set(x + 22, y + 22);
    this.betAmount.position.set(0, 38);
    this.localBetAmount.position.set(0, 68);
  }

  /** Chips and amount side by side, at this height of the seat. */
  lieFlat(y: number): void {
    const width = 50 + this.betAmount.width;
    this.position.set(120 + 22 - width / 2, y);
    this.betAmount.position.set(28 + this.betAmount.width / 2, 0);
    this.localBetAmount.position.set(width / 2 - 22, 36);
  }

  /** More chips have come. */
  land(): void {
    pulse(this.betChip);
  }
}

/** The rail of the phone table is round: chips of the outer seats lie further in. For seats on the left. */
const PHONE_CHIPS: Record<string, PointData> = {
  s2x: { x: 298, y: -10 },
  s4: { x: 310, y: 80 },
  s5: { x: 300, y: 0 },
  s4x: { x: 320, y: 120 },
  s6: { x: 290, y: 165 },
  s6x: { x: 290, y: 205 },
};

function chipPlace({ id, chipDir, chipPos }: SeatPosition): PointData {
  if ($app.isIpad) return chipPos;
  const number = Number.parseInt(id.slice(1), 10);
  const onLeft = chipDir === 'l' ? id.replace(String(number), String(16 - number)) : id;
  const place = PHONE_CHIPS[onLeft];
  if (!place) return chipPos;
  return chipDir === 'l' ? { x: 200 - place.x, y: place.y } : place;
}
