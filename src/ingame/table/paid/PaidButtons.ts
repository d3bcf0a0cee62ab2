import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { showNotice } from '../../../app/dialogs/notices';
import { isRefusal } from '../../../app/flags';
import type { Scope, Stop } from '../../../app/scope';
import type { Handlers, SeatId } from '../../../wire/basics';
import type { BettingEvents, PaidAnswer, PollPlayer } from '../../../wire/betting';
import type { HoldemActions, HoldemEvents } from '../../../wire/holdem';
import type { HoldemLayout } from '../../Config/holdemLayout';
import type { Send } from '../connection';
import type { SeatedTable } from '../SeatedTable';
import { AddedTime, OFFLINE_EXTENSION_SECONDS } from './AddedTime';
import { ClockButton, RabbitButton, ShowDownButton } from './buttons';
import { settlePurchase, TOO_FEW_GEMS } from './gems';
import { markSeat } from './marks';
import { oneAtATime } from './oneAtATime';

type Purchase = 'extendPollPlayer' | 'buyRabbit' | 'compulsoryShowDown';

export interface PaidEvents
  extends Pick<BettingEvents, 'extendPollPlayer' | 'extendPollPlayerRes' | 'playerUsedRabbit'>,
    Pick<HoldemEvents, 'compulsoryShowDownRes' | 'countDown' | 'cancelCountDown'> {
  buyRabbitRes: [PaidAnswer];
  stateChange: [{ newState: string }];
  connect: [];
}

/** The gems that a look costs after the hand; left out when there is nothing to look at. */
export interface Looks {
  /** The price of the cards that would have come. */
  rabbit?: number | undefined;
  /** The price of the others' cards. */
  showDown?: number | undefined;
}

/** The time for which a seat shows what its player has bought. */
const MARK_MS = 2000;

/**
 * The buttons for what gems buy where players bet in turn: more time, the cards that would have come, and the others'
 * cards.
 */
export class PaidButtons extends Container {
  private readonly frmClock: ClockButton;
  private readonly frmRabbit: RabbitButton;
  private readonly frmCompulsoryShowDown: ShowDownButton;
  private readonly frmExtendTime: AddedTime;
  private readonly extending = oneAtATime();
  private readonly showingDown = oneAtATime();
  /**
   * What the clock's tag says: its price, or the time chips that are left; undefined when no more time is to be had.
   */
  private clockCost: number | undefined;
  private isOwnTurn = false;
  /** How often the turn was made longer. */
  private extensions = 0;
  /** True when the player has bought a look at the cards that would have come. */
  private triggeredRabbit = false;
  /** True when somebody has bought the compulsory show-down, a look at the others' cards. */
  private triggeredCSD = false;
  private stopWaiting: Stop = () => {};
  /** Tells what is on offer after the hand, as far as it is known. */
  private looks: (() => Looks) | undefined;
  /** The scope of what ends with the hand. */
  private handScope: Scope;

  constructor(
    private readonly table: SeatedTable,
    layout: HoldemLayout,
    /** How often a turn for money can be made longer. */
    private readonly mostExtensions = Number.POSITIVE_INFINITY,
  ) {
    super({ label: 'paidButtons' });
    this.handScope = table.scope.child();
    const buyTime = () => this.extending.ask(() => this.buy('extendPollPlayer'));
    const buyShowDown = () => this.showingDown.ask(() => this.buy('compulsoryShowDown'));
    this.frmClock = new ClockButton(layout.clockIcon, table.isTournament === 1, buyTime);
    this.frmRabbit = new RabbitButton(layout.vxkRabbitIcon, () => this.buyRabbit());
    this.frmCompulsoryShowDown = new ShowDownButton(layout.compulsorySD, buyShowDown);
    this.frmExtendTime = new AddedTime(layout);
    this.addChild(this.frmClock, this.frmRabbit, this.frmCompulsoryShowDown, this.frmExtendTime);
  }

  /** Takes the price of more time from a turn, which tells it. */
  setPrice({ seatId, extendPollPlayerCost, extendPollPlayerCounter, balanceTimeChips }: PollPlayer): void {
    // The player's own turn may be told twice.
    if (!this.isOwn(seatId)) this.extending.free();
    if (this.table.seated) this.frmClock.prepare();
    if (this.table.seated && !this.table.isTournament) this.frmRabbit.prepare();
    this.extensions = extendPollPlayerCounter || 0;
    this.setClockCost(extendPollPlayerCost, balanceTimeChips);
  }

  setFrmClock(isOwnTurn: boolean): void {
    this.isOwnTurn = isOwnTurn;
    if (isOwnTurn) this.frmClock.prepare();
    const { isSitOut, isTournament } = this.table;
    const mayExtend = isOwnTurn && !isSitOut && (isTournament || this.extensions < this.mostExtensions);
    this.frmClock.offer(mayExtend ? this.clockCost : undefined);
    this.frmClock.ring(false);
  }

  /** Makes the clock ring when the player's time is nearly up. */
  warn(): void {
    this.frmClock.ring(true);
  }

  /** Offers the looks with the result, which tells their prices. They go a second before it does. */
  offer(looks: () => Looks, seconds?: number): void {
    this.looks = looks;
    this.refresh();
    this.withdrawWithin(seconds);
  }

  /** Draws the offer again: a player who comes back may be told of his seat and his cards after the result. */
  refresh(): void {
    const { rabbit, showDown } = this.looks?.() ?? {};
    this.frmRabbit.offer(this.triggeredRabbit || this.table.isTournament ? undefined : rabbit);
    this.frmCompulsoryShowDown.offer(this.triggeredCSD ? undefined : showDown);
  }

  private withdraw(): void {
    this.looks = undefined;
    this.refresh();
  }

  reset(): void {
    this.handScope.close();
    this.handScope = this.table.scope.child();
    this.triggeredRabbit = false;
    this.triggeredCSD = false;
    this.showingDown.free();
    this.frmRabbit.hide();
    this.withdraw();
  }

  readonly events: Handlers<PaidEvents> = {
    connect: () => {
      // An order may have been lost with the last line.
      this.extending.free();
      this.showingDown.free();
    },
    stateChange: ({ newState }) => {
      this.extending.free();
      if (newState !== 'SHOWDOWN') this.withdraw();
      else if (!this.looks) this.stopWaiting();
    },
    countDown: ({ countDownSeconds }) => this.withdrawWithin(countDownSeconds),
    cancelCountDown: () => this.withdraw(),

    extendPollPlayerRes: (answer) => {
      // At a tournament everybody hears of a player's time chips.
      if (answer.seatId != null && !this.isOwn(answer.seatId) && Number(answer.code) !== TOO_FEW_GEMS) return;
      this.extending.free();
      if (!settlePurchase(answer)) return;
      this.setClockCost(answer.extendPollPlayerCost, answer.balanceTimeChips);
      this.setFrmClock(this.isOwnTurn);
    },
    extendPollPlayer: ({ code, msg = '', seatId, extendSeconds, disconnected }) => {
      const isOwn = seatId === undefined ? this.isOwnTurn : this.isOwn(seatId);
      if (isOwn) this.extending.free();
      if (isRefusal(code)) {
        showNotice({ msg });
        return;
      }
      const seconds = Number(extendSeconds);
      const isOffLine = Number(disconnected) > 0;
      // With `velkarmode` the service alone says how often a turn is made longer.
      if (isOwn && (isOffLine ? seconds === OFFLINE_EXTENSION_SECONDS : !$app.velkarmode)) this.extensions++;
      this.setFrmClock(this.isOwnTurn);
      const seat = this.table.users[seatId ?? -1];
      if (seat) this.frmExtendTime.play(seat, seconds, { isOwn, isOffLine });
    },

    buyRabbitRes: (answer) => settlePurchase(answer) && this.mark(this.table.selfSeatId, 'ears'),
    playerUsedRabbit: ({ seatId }) => !this.isOwn(seatId) && this.mark(seatId, 'ears'),
    compulsoryShowDownRes: (answer) => {
      const buyer = this.table.seats.byUid(answer.uid)?.seatId;
      const isOthers = buyer !== undefined && !this.isOwn(buyer);
      if (!isOthers) this.showingDown.free();
      if (isOthers ? isRefusal(answer.code) : !settlePurchase(answer)) return;
      this.triggeredCSD = true;
      this.frmCompulsoryShowDown.offer(undefined);
      this.mark(buyer, 'showDown');
    },
  };

  private setClockCost(gems: number | undefined, timeChips: number | undefined): void {
    if (this.table.isTournament) this.clockCost = Number(timeChips) || undefined;
    else this.clockCost = gems == null ? undefined : Number(gems);
  }

  /** Buys the rabbit, once in a hand, whatever the answer is. */
  private buyRabbit(): void {
    this.triggeredRabbit = this.buy('buyRabbit');
    if (this.triggeredRabbit) this.frmRabbit.offer(undefined);
  }

  private buy(what: Purchase): boolean {
    const send = this.table.send as Send<Pick<HoldemActions, Purchase>>;
    return send(what, { uid: this.table.selfUid });
  }

  /** Withdraws the offer a second before this time is over. Where no time is told, the one that runs goes on. */
  private withdrawWithin(seconds: number | undefined): void {
    if (seconds == null) return;
    this.stopWaiting();
    this.stopWaiting = this.handScope.after((seconds - 1) * 1000, () => this.withdraw());
  }

  private mark(seatId: SeatId | undefined, kind: 'ears' | 'showDown'): void {
    const seat = this.table.users[seatId ?? -1];
    if (!seat) return;
    const mark = markSeat(seat, kind);
    this.handScope.after(
      MARK_MS,
      this.handScope.add(() => mark.destroy({ children: true })),
    );
  }

  private isOwn(seatId: SeatId): boolean {
    return Number(seatId) === this.table.selfSeatId;
  }
}
