import { $app } from '../../app/app';
import { find } from '../../app/pages/elements';
import type { Amount } from '../../wire/basics';
import type { BetRanges, BetType } from '../../wire/ggniu';
import { betRange, readAmount } from './choices';
import { chipsText, writeSlots } from './parts';

export interface BetOrders {
  placeBet(amount: Amount, type: BetType): void;
  topUp(): void;
}

/**
 * The sheet on which the player chooses the kind of his bet and its amount. For a bet that he can't afford, it shows
 * the way to more chips.
 */
export class BetSlide {
  /** The kind of the bet: a normal one may be lost several times over, a "showhand" only once. */
  private type: BetType = 'normal';
  private limits: Partial<BetRanges> | undefined;
  private hasOffered = false;
  private readonly input: HTMLInputElement;

  constructor(
    private readonly slide: HTMLElement,
    private readonly orders: BetOrders,
  ) {
    this.input = find(slide, 'input');
    find(slide, '.toggle').onclick = () => {
      $app.playSound('toggleSwitch');
      this.type = this.type === 'normal' ? 'showhand' : 'normal';
      this.draw();
    };
    find(slide, '.bet-amount').onsubmit = (event) => {
      event.preventDefault();
      const bet = this.range && readAmount(this.input.value, this.range);
      if (bet) this.input.value = String(bet.amount);
      if (bet?.isValid) this.place(bet.amount);
    };
    find(slide, '.min-btn').onclick = () => this.place(this.range?.min);
    find(slide, '.max-btn').onclick = () => this.place(this.range?.max);
    find(slide, '.topup button').onclick = () => orders.topUp();
  }

  private get range() {
    return betRange(this.limits, this.type);
  }

  /** Whether the player has too few chips for this kind of bet. */
  private get isShort(): boolean {
    return this.range !== undefined && this.range.max < this.range.min;
  }

  /** Offers a bet. The first time, it is a "showhand" if the player can't afford a normal one. */
  offer(limits: Partial<BetRanges> | undefined): void {
    this.limits = limits;
    if (!this.hasOffered && this.isShort) this.type = 'showhand';
    this.hasOffered ||= this.range !== undefined;
    this.draw();
  }

  private place(amount: Amount | undefined): void {
    if (amount === undefined) return;
    $app.playSound('call');
    this.orders.placeBet(amount, this.type);
  }

  private draw(): void {
    const { slide, range, isShort } = this;
    const isShowhand = this.type === 'showhand';
    for (const part of slide.querySelectorAll('.toggle, .icon-chip3')) part.classList.toggle('showhand', isShowhand);
    find(slide, '.toggle').setAttribute('aria-checked', String(isShowhand));
    find(slide, '.topup').hidden = !isShort;
    find(slide, '.normal-only').hidden = isShowhand;
    for (const block of ['.bet-amount', '.min-max']) find(slide, block).hidden = isShort;
    if (!range) return;
    const [min, max] = [chipsText(range.min), chipsText(range.max)];
    writeSlots(slide, { 'min-bet': min, 'min-bet-amount': min, 'max-bet': max });
    this.input.placeholder = `${min} – ${max}`;
  }
}
