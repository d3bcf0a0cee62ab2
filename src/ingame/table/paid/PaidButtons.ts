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

/** The events that order more time, the rabbit and the compulsory show-down. */
type Purchase = 'extendPollPlayer' | 'buyRabbit' | 'compulsoryShowDown';

export interface PaidEvents
  extends Pick<BettingEvents, 'extendPollPlayer' | 'extendPollPlayerRes' | 'playerUsedRabbit'>,
    Pick<HoldemEvents, 'compulsoryShowDownRes' | 'countDown' | 'cancelCountDown'> {
  buyRabbitRes: [PaidAnswer];
  stateChange: [{ newState: string }];
  connect: [];
}

/** The prices in gems of what the player can look at after the hand. What is left out is not for sale. */
export interface Looks {
  /** The price of the rabbit: the cards, or at domino qq the tile, that would have come if the hand had gone on. */
  rabbit?: number | undefined;
  /** The price of the compulsory show-down: the cards that the other players have not shown. */
  showDown?: number | undefined;
}

/** The time for which a seat shows that its player has bought the rabbit or the compulsory show-down. */
const MARK_MS = 2000;

/**
 * The buttons for what is sold at tables where players bet in turn: more time, the rabbit (the cards or the tile that
 * would have come), and the compulsory show-down (the cards of the others).
 */
export class PaidButtons extends Container {
  private readonly frmClock: ClockButton;
  private readonly frmRabbit: RabbitButton;
  private readonly frmCompulsoryShowDown: ShowDownButton;
  private readonly frmExtendTime: AddedTime;
  private readonly timeOrders = oneAtATime();
  private readonly showDownOrders = oneAtATime();
  /** The number at the clock button: its price or, at a tournament, the time chips left. Undefined hides the button. */
  private clockCost: number | undefined;
  private isOwnTurn = false;
  /** The extensions of the running turn that count towards `mostExtensions`. */
  private extensions = 0;
  /** True when the player has ordered the rabbit in this hand. */
  private triggeredRabbit = false;
  /** True when somebody has bought the compulsory show-down in this hand. */
  private triggeredCSD = false;
  /** Cancels the wait after which rabbit and show-down are withdrawn. */
  private stopWaiting: Stop = () => {};
  /** Returns the prices of rabbit and show-down, from the result until their offer ends; undefined otherwise. */
  private looks: (() => Looks) | undefined;
  /** The scope of timers and marks that end with the hand. */
  private handScope: Scope;

  constructor(
    private readonly table: SeatedTable,
    layout: HoldemLayout,
    /** The number of times that a turn can be extended at a cash table. */
    private readonly mostExtensions = Number.POSITIVE_INFINITY,
  ) {
    super({ label: 'paidButtons' });
    this.handScope = table.scope.child();
    const buyTime = () => this.timeOrders.ask(() => this.buy('extendPollPlayer'));
    const buyShowDown = () => this.showDownOrders.ask(() => this.buy('compulsoryShowDown'));
    this.frmClock = new ClockButton(layout.clockIcon, table.isTournament === 1, buyTime);
    this.frmRabbit = new RabbitButton(layout.vxkRabbitIcon, () => this.buyRabbit());
    this.frmCompulsoryShowDown = new ShowDownButton(layout.compulsorySD, buyShowDown);
    this.frmExtendTime = new AddedTime(layout);
    this.addChild(this.frmClock, this.frmRabbit, this.frmCompulsoryShowDown, this.frmExtendTime);
  }

  /** Takes the number for the clock button from the event that begins a turn, and how often this turn was extended. */
  setPrice({ seatId, extendPollPlayerCost, extendPollPlayerCounter, balanceTimeChips }: PollPlayer): void {
    // A turn of another player ends the wait for an answer. The own one doesn't: it may be the same turn, told again.
    if (!this.isOwn(seatId)) this.timeOrders.free();
    if (this.table.seated) this.frmClock.prepare();
    if (this.table.seated && !this.table.isTournament) this.frmRabbit.prepare();
    this.extensions = extendPollPlayerCounter || 0;
    this.setClockCost(extendPollPlayerCost, balanceTimeChips);
  }

  /** Shows the clock button on the player's own turn, if he can still buy time, and hides it otherwise. */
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

  /** Offers rabbit and show-down after a result; with `seconds`, at most until a second before these are over. */
  offer(looks: () => Looks, seconds?: number): void {
    this.looks = looks;
    this.refresh();
    this.withdrawWithin(seconds);
  }

  /** Draws the offer anew. A player who comes back may be told his seat and his cards after the result. */
  refresh(): void {
    const { rabbit, showDown } = this.looks?.() ?? {};
    this.frmRabbit.offer(this.triggeredRabbit || this.table.isTournament ? undefined : rabbit);
    this.frmCompulsoryShowDown.offer(this.triggeredCSD ? undefined : showDown);
  }

  /** Takes back the offer of rabbit and show-down. */
  withdraw(): void {
    this.looks = undefined;
    this.refresh();
  }

  /** Takes away rabbit, show-down and marks for a new hand. */
  reset(): void {
    this.handScope.close();
    this.handScope = this.table.scope.child();
    this.triggeredRabbit = false;
    this.triggeredCSD = false;
    this.showDownOrders.free();
    this.frmRabbit.hide();
    this.withdraw();
  }

  readonly events: Handlers<PaidEvents> = {
    connect: () => {
      // An order may have been lost with the last line.
      this.timeOrders.free();
      this.showDownOrders.free();
    },
    stateChange: ({ newState }) => {
      this.timeOrders.free();
      if (newState !== 'SHOWDOWN') this.withdraw();
      // A countdown from before the result doesn't end the offer that comes with it.
      else if (!this.looks) this.stopWaiting();
    },
    countDown: ({ countDownSeconds }) => this.withdrawWithin(countDownSeconds),
    cancelCountDown: () => this.stopWaiting(),

    extendPollPlayerRes: (answer) => {
      // At a tournament, others may also get the answer to a player whose turn is extended: it doesn't count here. A
      // refusal for too few gems only goes to the player who has asked, whatever seat it names.
      if (answer.seatId != null && !this.isOwn(answer.seatId) && Number(answer.code) !== TOO_FEW_GEMS) return;
      this.timeOrders.free();
      if (!settlePurchase(answer)) return;
      this.setClockCost(answer.extendPollPlayerCost, answer.balanceTimeChips);
      this.setFrmClock(this.isOwnTurn);
    },
    extendPollPlayer: ({ code, msg = '', seatId, extendSeconds, disconnected }) => {
      const isOwn = seatId === undefined ? this.isOwnTurn : this.isOwn(seatId);
      if (isOwn) this.timeOrders.free();
      if (isRefusal(code)) {
        showNotice({ msg });
        return;
      }
      const seconds = Number(extendSeconds);
      const isOffLine = Number(disconnected) > 0;
      // With `velkarmode`, bought time only counts as an extension when the turn is told again, as it is to a player
      // who comes back.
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
      if (!isOthers) this.showDownOrders.free();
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

  /** Buys the rabbit. That is possible once in a hand, whatever the answer is. */
  private buyRabbit(): void {
    this.triggeredRabbit = this.buy('buyRabbit');
    if (this.triggeredRabbit) this.frmRabbit.offer(undefined);
  }

  private buy(purchase: Purchase): boolean {
    const send = this.table.send as Send<Pick<HoldemActions, Purchase>>;
    return send(purchase, { uid: this.table.selfUid });
  }

  /** Withdraws the offer a second before this time is over. Without a time, a countdown that runs goes on. */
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
