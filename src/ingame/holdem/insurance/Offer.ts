import { sameId } from '../../../app/ids';
import type { Stop } from '../../../app/scope';
import type { Amount, Id } from '../../../wire/basics';
import type { InsurancePot, InsurancePurchase, Premiums } from '../../../wire/insurance';
import { hasTarget, isDecided, MOST_POTS, outsOf, readPot, type ToldPot } from './pots';
import {
  type Choice,
  type Cover,
  coversOf,
  firstChoice,
  hasTwoPremiums,
  type OutGroup,
  onScale,
  type Terms,
  tickedOuts,
  totalOf,
  withTick,
} from './premiums';

/** A pot that somebody may insure, and how far he is with it. */
export class OfferedPot {
  /** What the buyer has set so far. */
  choice: Choice;
  /** The total as the buyer has it on his screen, for those who watch. */
  toldTotal: Amount | undefined;
  /** True once the player's decision is sent; false again when it is refused, or when no answer comes. */
  isSent = false;
  /** Ends the wait for the answer to the player's decision. */
  stopWaiting: Stop | undefined;

  constructor(
    readonly terms: Terms,
    public record: InsurancePot,
    /** True when the player himself may insure the pot. */
    readonly isOwn: boolean,
  ) {
    this.choice = firstChoice(terms, record);
  }

  get isDecided(): boolean {
    return isDecided(this.record);
  }
  /** Whether the pot is for the player to decide, and he hasn't. */
  get isOpen(): boolean {
    return this.isOwn && !this.isDecided;
  }
  /** The premiums that can be bought for the pot. */
  get covers(): Cover[] {
    return coversOf(this.terms, this.record, this.choice);
  }
  /** All that the buyer pays with what he has set so far. */
  get total(): Amount {
    return this.toldTotal ?? totalOf(this.terms, this.record, this.choice, this.isOwn);
  }

  /** Sets a premium, on the step of its slider that covers it. */
  choose(part: keyof Premiums, premium: Amount): void {
    const cover = this.covers.find((each) => each.part === part);
    if (cover) this.choice = { ...this.choice, [part]: onScale(cover, premium) };
  }

  /** Insures a group of outs, or leaves it out. */
  tick(group: OutGroup, isTick: boolean): void {
    this.choice = withTick(this.terms, this.record, this.choice, group, isTick);
    this.toldTotal = undefined;
  }

  /** The order that buys what is chosen, or gives the insurance up. */
  order(uid: Id, buys: boolean): InsurancePurchase {
    const { choice, record } = this;
    const { potId } = record;
    if (hasTwoPremiums(this.terms)) {
      return { potId, uid, leadAmount: buys ? choice.leadAmount : 0, chopAmount: buys ? choice.chopAmount : 0 };
    }
    // The server wants the chosen premium in `payout` too, even when the insurance is given up. In a purchase,
    // `selectedOuts` has all outs, also those of a group that is left out: the two counts tell what is insured.
    const order = { uid, potId, payout: choice.amount };
    if (!buys) return { ...order, amount: 0, selectedOuts: [], leadOuts: 0, chopOuts: 0 };
    return { ...order, amount: choice.amount, selectedOuts: outsOf(record), ...tickedOuts(record, choice) };
  }
}

/** The insurance of one street, from the offer until the card comes. */
export class Offer {
  readonly pots: OfferedPot[];
  /** The pot whose page the dialog shows when it is open; undefined when nobody may insure a pot. */
  active: OfferedPot | undefined;

  constructor(
    readonly terms: Terms,
    told: readonly ToldPot[],
    viewer: Id,
  ) {
    const records = told.slice(0, MOST_POTS).map(readPot).filter(hasTarget);
    this.pots = records.map((record) => new OfferedPot(terms, record, sameId(record.targetUid, viewer)));
    this.active = this.open[0] ?? this.shown[0];
  }

  /** The pots that the dialog shows: a buyer has his own before him; the others watch them all. */
  get shown(): OfferedPot[] {
    const ownPots = this.pots.filter(({ isOwn }) => isOwn);
    return ownPots.length ? ownPots : this.pots;
  }

  /** The pots that wait for the player's decision. */
  get open(): OfferedPot[] {
    return this.pots.filter(({ isOpen }) => isOpen);
  }

  pot(potId: unknown): OfferedPot | undefined {
    return this.pots.find(({ record }) => String(record.potId) === String(potId));
  }

  /** The pot that another player, the `sender`, may insure; undefined when the pot is not his to insure. */
  potOfOther(potId: unknown, sender: Id): OfferedPot | undefined {
    const pot = this.pot(potId);
    return pot && !pot.isOwn && sameId(pot.record.targetUid, sender) ? pot : undefined;
  }

  /**
   * Takes in what has been bought or given up. When the pot before the player is decided, he moves on to one that still
   * waits for him.
   */
  update(told: readonly ToldPot[]): void {
    for (const { potId, amount, leadAmount, chopAmount, mandatoryAmount, mandatoryTurnAmount } of told) {
      const pot = this.pot(potId);
      const news = Object.entries({ amount, leadAmount, chopAmount, mandatoryAmount, mandatoryTurnAmount });
      // A null doesn't undo what has been decided.
      const isNews = (value: unknown) => value !== undefined && (value !== null || !pot?.isDecided);
      if (pot) pot.record = { ...pot.record, ...Object.fromEntries(news.filter(([, value]) => isNews(value))) };
    }
    if (!this.active?.isOpen) this.active = this.open[0] ?? this.active;
  }
}
