import type { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { countDown } from '../../../app/countDown';
import { isRefusal } from '../../../app/flags';
import type { Scope, Stop } from '../../../app/scope';
import { roundDownFixed } from '../../../app/texts/numbers';
import type { Amount, Card, Flag } from '../../../wire/basics';
import type { HoldemState } from '../../../wire/holdem';
import type { InsuranceAnswer, InsuranceOffer, Premiums } from '../../../wire/insurance';
import { oneAtATime } from '../../table/paid/oneAtATime';
import { isBetting } from '../../table/turns/moves';
import type { InsuranceControls, InsuredTable } from './controls';
import { showBuyingInsuranceMsg, showNoInsuranceReason, showRefusal } from './notices';
import { Offer, type OfferedPot } from './Offer';
import { AutoGiveUpBox, InsuranceMarks, ShowHideButton } from './onFelt';
import { insuranceAmounts, numberOf, outsOf, premiumOf, type Street, soldAs } from './pots';
import { canToggle, hasTwoPremiums, type OutGroup, type Terms } from './premiums';

/** The least time to decide with which a new offer opens the dialog by itself, and counts the seconds. */
const SHORTEST_SECONDS = 5;
const PACE_MS = {
  /** The time after which a new offer is shown. */
  offer: 500,
  /** The time after which the others are told again where the buyer's slider is. */
  slider: 1500,
  /** The time after which a decision without an answer can be sent again. */
  answer: 3000,
  /** The time from a new card until the costs below the board are drawn anew. */
  card: 1200,
};

/** All-in insurance at a table for money: the offer of the street, the time for it, and what it has cost so far. */
export class Insurance implements InsuranceControls {
  /** The offer of this street; undefined when there is none, or it is over. */
  offer: Offer | undefined;
  /** True while the dialog is open. */
  isShown = false;
  /** The seconds left to decide; undefined while they are not counted. */
  secondsLeft: number | undefined;
  /** The price and the length of more time, as long as it can be had. */
  extension: InsuranceControls['extension'];
  /** What the insurance of each pot has cost, as the marks under the board show it. */
  private amounts: Amount[] = [];
  /** The latest offer, also when it is over, until the card has come against which it insures. */
  private lastOffer: Offer | undefined;

  /** Whether the insurance of the turn has paid out, by pot. It is empty until the river's offer tells it. */
  private turnHits: { hit: Flag }[] = [];
  /** The pots whose turn card the player could insure himself. */
  private readonly ownTurns = new Set<number>();

  private readonly marks: InsuranceMarks;
  private readonly button = new ShowHideButton(() => this.show(!this.isShown));
  private readonly autoGiveUpBox: AutoGiveUpBox;
  private dialog: { draw(): void } | undefined;
  private isFetching = false;
  private offerScope: Scope;
  private stopClock: Stop = () => {};
  private stopTelling: Stop = () => {};
  /** The order of more time, which is sent once until it is answered. */
  readonly extending = oneAtATime();

  constructor(
    readonly table: InsuredTable,
    frmTable: Container,
  ) {
    this.offerScope = table.scope.child();
    this.marks = new InsuranceMarks(table);
    // The icon of a jackpot takes the usual place of the box.
    this.autoGiveUpBox = new AutoGiveUpBox(table.isJackpotEnabled);
    frmTable.addChild(this.marks, this.button, this.autoGiveUpBox);
    table.scope.add(table.seats.onChange(() => this.showAutoGiveUpBox()));
    if (table.token.insurance) void this.makeDlgInsurance();
  }

  /** The lowest odds at which the table sells insurance. */
  get lowestOdds(): number {
    return numberOf(this.terms('TURN').odds.notInsurance);
  }

  /* ---------- What the player does ---------- */

  show(isShown: boolean): void {
    this.isShown = isShown;
    this.draw();
  }

  turnTo(pot: OfferedPot): void {
    if (this.offer) this.offer.active = pot;
    this.draw();
  }

  choose(pot: OfferedPot, part: keyof Premiums, premium: Amount): void {
    if (!pot.isOpen || pot.isSent) return;
    const before = pot.choice[part];
    pot.choose(part, premium);
    if (pot.choice[part] !== before) $app.playSound('troot');
    this.tellPremium(pot);
    this.draw();
  }

  toggle(pot: OfferedPot, type: OutGroup): void {
    if (!pot.isOpen || pot.isSent || !canToggle(pot.terms, pot.record, pot.choice, type)) return;
    const isTick = !pot.choice[type];
    pot.tick(type, isTick);
    this.table.send('sendInsuranceProgress', { nPot: pot.record.potId, isTick, type, uid: this.table.selfUid });
    this.tellPremium(pot);
    this.draw();
  }

  buyInsuranceByPot(pot: OfferedPot, action: 'confirm' | 'cancel'): void {
    const { table } = this;
    const { street } = pot.terms;
    const buys = action === 'confirm';
    if (!pot.isOpen || pot.isSent || (buys && !premiumOf(pot.choice))) return;
    pot.isSent = table.send(
      street === 'TURN' ? 'buyTurnInsurance' : 'buyRiverInsurance',
      pot.order(table.selfUid, buys),
    );
    pot.stopWaiting?.();
    pot.stopWaiting = this.offerScope.after(PACE_MS.answer, () => {
      pot.isSent = false;
      this.draw();
    });
    this.draw();
  }

  extend(): void {
    this.extending.ask(() => this.table.send('extendInsurance', { uid: this.table.selfUid }));
  }

  /* ---------- What the server tells ---------- */

  /**
   * Takes in an offer, and opens the dialog where a pot can be insured. For a player who gives up every insurance, or
   * has too little time, it stays closed. `hits` tells, by pot, whether the insurance of the turn has paid out.
   */
  prompt(street: Street, told: InsuranceOffer, hits?: { hit: Flag }[] | null): void {
    const { table } = this;
    const { extendInsuranceCost } = told;
    const pots = this.readPots(street, told.pots);
    const seconds = numberOf(told.countDownSeconds);
    // An offer that is told again may leave the hits out.
    if (street === 'RIVER' && hits?.length) this.turnHits = hits;
    if (table.checkGameSteps(`insurance-${street}`)) {
      this.resume(street, told);
      return;
    }
    this.close();
    const offer = new Offer(this.terms(street), pots, table.selfUid);
    if (street === 'TURN') for (const { isOwn, record } of offer.pots) if (isOwn) this.ownTurns.add(record.potId);
    this.showAmounts(insuranceAmounts(pots, this.circumstances(street)));
    if (told.noInsuranceReason) showNoInsuranceReason(pots, this.lowestOdds);
    if (!offer.active) return;

    this.offer = offer;
    this.lastOffer = offer;
    this.extending.free();
    const { gem = 0, sec = 0 } = table.token.gemCost?.addInsuranceTime?.[0] ?? {};
    this.extension = { gem: Number(extendInsuranceCost ?? gem), sec: Number(sec) };
    if (seconds >= SHORTEST_SECONDS) this.runClock(seconds);
    if (offer.active.isOpen) this.tellPremium(offer.active);
    void this.makeDlgInsurance();
    this.offerScope.after(PACE_MS.offer, () => {
      $app.playSound('new-insTone');
      const givesUp = this.autoGiveUpBox.isAutoGiveUp && offer.open.length > 0;
      if (givesUp) for (const pot of offer.open) this.buyInsuranceByPot(pot, 'cancel');
      this.button.visible = true;
      this.show(seconds >= SHORTEST_SECONDS && !givesUp);
    });
  }

  /** Takes in the answer to a decision of the player or of somebody else. */
  answer(street: Street, answer: InsuranceAnswer): void {
    const { table } = this;
    const offer = this.offer?.terms.street === street ? this.offer : undefined;
    if (isRefusal(answer.code)) {
      showRefusal(street, answer);
      for (const pot of offer?.pots ?? []) pot.isSent = false;
      this.draw();
      return;
    }
    const pots = this.readPots(street, answer.pots);
    const [purchase] = this.readPots(street, answer.data && [answer.data]);
    if (purchase && table.checkGameSteps(`insurance-${street}-${purchase.potId}`)) return;
    if (pots.length) this.showAmounts(insuranceAmounts(pots, this.circumstances(street)));
    if (!purchase) return;
    const told = { ...pots.find(({ potId }) => Number(potId) === Number(purchase.potId)), ...purchase };
    showBuyingInsuranceMsg(table, purchase.uid, told, this.circumstances(street).hasTwoPremiums);
    if (!offer) return;
    offer.update([...pots, purchase]);
    this.moveOn(offer, offer.pot(purchase.potId)?.isOwn === true);
  }

  /** Ends the offer: nobody can buy any more. A player who hasn't decided has no insurance but what is mandatory. */
  end(street: Street): void {
    const { offer, table } = this;
    if (offer?.terms.street !== street) return;
    this.close();
    // Where a table sells two premiums for each pot, nothing is mandatory, and nobody is told who hasn't decided.
    if (hasTwoPremiums(offer.terms)) return;
    const records = offer.pots.map(({ record }) => record);
    if (street === 'RIVER') {
      const due = insuranceAmounts(records, { ...this.circumstances(street), isOver: true });
      this.showAmounts(due.map((amount, potId) => (offer.pot(potId) ? amount : (this.amounts[potId] ?? 0))));
    }
    for (const { record, isDecided } of offer.pots) {
      if (!isDecided) showBuyingInsuranceMsg(table, record.targetUid, record, false);
    }
  }

  /** Adds the seconds that a player has bought to the time to decide. Each offer can be extended once. */
  addTime(seconds: number): void {
    this.extension = undefined;
    if (this.offer) this.runClock((this.secondsLeft ?? 0) + seconds);
  }

  /**
   * Ends the offer when its card has come, or when `state` is past that street, even if the event that ends the offer
   * was never heard. After a lost line, earlier betting rounds may be told after the offer: they don't end it. If the
   * card is one of a pot's outs, what the insurance of that pot has cost isn't shown any more.
   */
  follow(state?: HoldemState): void {
    const { lastOffer, table } = this;
    this.showAutoGiveUpBox();
    const street = lastOffer?.terms.street;
    const card: Card | undefined = table.hand.board[street === 'TURN' ? 3 : 4];
    const isPast = state && (!isBetting({ state }) || (street === 'TURN' && state === 'RIVER'));
    if (!lastOffer || (!card && !isPast)) return;
    this.close();
    if (!card) return;
    this.lastOffer = undefined;
    for (const { record } of lastOffer.pots) {
      if (outsOf(record).some(({ alias }) => Number(alias) === Number(card.alias))) this.amounts[record.potId] = 0;
    }
    table.scope.after(PACE_MS.card, () => this.marks.show(this.amounts));
  }

  /** Forgets all insurance when the hand is over, or a new one begins. */
  reset(): void {
    this.close();
    this.lastOffer = undefined;
    this.ownTurns.clear();
    this.turnHits = [];
    this.showAmounts([]);
    this.autoGiveUpBox.visible = false;
  }

  setCollapsed(collapsed: boolean): void {
    this.autoGiveUpBox.setCollapsed(collapsed);
  }

  draw(): void {
    this.button.setTime(this.secondsLeft);
    this.dialog?.draw();
  }

  /* ---------- What the operations above share ---------- */

  /**
   * Takes up an offer again when the player is back: others may have bought meanwhile, and what he sent may never have
   * arrived.
   */
  private resume(street: Street, told: InsuranceOffer): void {
    const { offer } = this;
    if (offer?.terms.street !== street) return;
    const pots = this.readPots(street, told.pots);
    const wasOpen = offer.open.length > 0;
    for (const pot of offer.pots) pot.isSent = false;
    offer.update(pots);
    // The offer may be told as it was at first, so what is known of a pot comes first, and counts.
    const known = [...offer.pots.map(({ record }) => record), ...pots];
    this.showAmounts(insuranceAmounts(known, this.circumstances(street)));
    this.runClock(numberOf(told.countDownSeconds));
    this.moveOn(offer, wasOpen);
  }

  /**
   * Shows the next pot that waits for the player. If none does, and one has waited until now (`wasOwn`), the dialog
   * closes.
   */
  private moveOn(offer: Offer, wasOwn: boolean): void {
    this.stopTelling();
    if (offer.active?.isOpen) this.tellPremium(offer.active);
    else if (wasOwn) this.isShown = false;
    this.draw();
  }

  /** Ends the offer, and closes its dialog. */
  private close(): void {
    this.offerScope.close();
    this.offerScope = this.table.scope.child();
    this.offer = undefined;
    this.secondsLeft = undefined;
    this.button.visible = false;
    this.show(false);
  }

  private runClock(seconds: number): void {
    this.stopClock();
    this.stopClock = countDown(this.offerScope, seconds, (left) => {
      // The dialog closes once: the player may open it again afterwards.
      if (left <= 0 && this.secondsLeft !== 0) this.isShown = false;
      this.secondsLeft = Math.max(0, left);
      this.draw();
    });
  }

  /** Tells the others again and again where the player's slider is. */
  private tellPremium(pot: OfferedPot): void {
    const { table } = this;
    this.stopTelling();
    this.stopTelling = this.offerScope.every(PACE_MS.slider, () => {
      if (!pot.choice.amount) return;
      // Without a line, `table.send` would show a notice each time. `potId` names the pot's slider.
      table.connection.send('sendRealTimeUpdateSliderBar', {
        nPot: pot.record.potId,
        potId: `#sliderPot${pot.record.potId + 1}`,
        premium: pot.choice.amount,
        totalPurchaseAmount: roundDownFixed(pot.total, table.decimal),
        fromSeatId: table.selfSeatId,
        fromUserId: table.selfUid,
      });
    });
  }

  private showAmounts(amounts: Amount[]): void {
    this.amounts = amounts;
    this.marks.show(amounts);
  }

  /** Shows the box that gives up every insurance, while the player has a part in a hand that can be insured. */
  private showAutoGiveUpBox(): void {
    const { hand, tableInfo, selfSeat } = this.table;
    const isPlaying = isBetting(hand) && selfSeat?.status === 'playing';
    this.autoGiveUpBox.visible = isPlaying && Number(tableInfo.isInsurance) > 0;
  }

  /** Fetches the dialog. An offer that has come earlier is shown as soon as the dialog is there. */
  private async makeDlgInsurance(): Promise<void> {
    if (this.dialog || this.isFetching) return;
    this.isFetching = true;
    try {
      this.dialog = await (await import('./dialog/dialog')).openDialog(this);
      this.draw();
    } catch (error) {
      // The next offer asks for the dialog again.
      console.error(error);
    }
    this.isFetching = false;
  }

  /** The pots as they are told, with the premiums that this kind of table sells. */
  private readPots<Told extends Premiums>(street: Street, told: readonly Told[] = []): Told[] {
    return told.map((pot) => soldAs(this.circumstances(street).hasTwoPremiums, pot));
  }

  /** How the table sells insurance against the card of this street. */
  private terms(street: Street): Terms {
    const { ownTurns } = this;
    const { gameId, decimal, token, tableInfo } = this.table;
    const smallBlind = Number.parseFloat(String(tableInfo.forcedBet)) || 0;
    const mode = Number(token.insuranceMode);
    return { gameId, street, decimal, smallBlind, ownTurns, mode, odds: token.insurance || {} };
  }

  /** What the cost of insurance depends on besides the pot. */
  private circumstances(street: Street) {
    const { table, turnHits: hits } = this;
    return { street, decimal: table.decimal, hasTwoPremiums: hasTwoPremiums(this.terms(street)), hits };
  }
}
