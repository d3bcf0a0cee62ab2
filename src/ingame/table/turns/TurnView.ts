import type { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { isRefusal } from '../../../app/flags';
import { store } from '../../../app/store';
import type { SeatId } from '../../../wire/basics';
import type { BetCommand, BettingEvents, PollPlayer, PreviousControl } from '../../../wire/betting';
import { frameLoop } from '../../canvas/frameLoop';
import { g } from '../../canvas/g';
import { createBetting } from '../betting';
import type { Betting, BettingStyle } from '../betting/contract';
import type { CardSeat } from '../CardSeat';
import type { PieceView } from '../handLook';
import { PaidButtons } from '../paid/PaidButtons';
import type { SeatedTable } from '../SeatedTable';
import { winPotSkeleton } from '../SeatView';
import { createScenes, type Scene } from '../scenes';
import { TurnRing } from '../TurnRing';
import { DealerButton } from './DealerButton';
import { isBetting, type TurnHand } from './moves';
import { Spotlight } from './Spotlight';
import { collect, fold } from './scenes';
import { YouWin, youWinSkeleton } from './YouWin';

/** The animations that a table needs from its first hand on. */
export const turnFiles = [youWinSkeleton, winPotSkeleton];

/** A table at which players bet one after the other. */
export type TurnTable<H, Seat> = SeatedTable & {
  hand: H;
  users: Seat[];
  send(event: 'gameControl', command: BetCommand): boolean;
};

/** Draws a hand in which players bet one after the other: turns, bets and pots. The game adds what the players hold. */
export abstract class TurnView<H extends TurnHand, Seat extends CardSeat> {
  readonly betting: Betting;
  readonly paid: PaidButtons;
  /** The layer of cards or tiles that fly to the players, and away from those who fold. */
  readonly flying = g.group('flying');
  /** The layer in which the last hand's cards or tiles fly to the middle of the table. */
  private readonly leaving = g.group('leaving');
  /** The layer of things in the middle of the felt, such as the board. */
  protected readonly middle = g.group('middle');
  readonly youWin = new YouWin();
  private readonly spotlight: Spotlight;
  private readonly dButton: DealerButton;
  private readonly turnRing: TurnRing;
  private readonly scenes;

  constructor(
    protected readonly table: TurnTable<H, Seat>,
    frmTable: Container,
    style: BettingStyle,
  ) {
    const { scope, rules } = table;
    this.betting = createBetting(table, style, (command) => table.send('gameControl', command));
    this.spotlight = new Spotlight(scope);
    this.dButton = new DealerButton(rules);
    this.paid = new PaidButtons(table, style.layout, style.rules.mostExtensions);
    const hooks = { warn: () => this.warn(), timeUp: () => this.timeUp() };
    this.turnRing = new TurnRing(scope, hooks, style.rules.graceSeconds);
    this.scenes = createScenes(scope, () => this.payAndDraw());
    const { felt, controls } = this.betting;
    frmTable.addChild(
      this.spotlight,
      felt,
      this.middle,
      this.leaving,
      this.dButton,
      this.flying,
      this.youWin,
      this.paid,
      controls,
    );
  }

  /** Draws the hand as it is now. Wallets are paid first, but not during a show-down whose result is still to come. */
  private payAndDraw(): void {
    const { hand } = this.table;
    if (hand.state !== 'SHOWDOWN' || hand.isOver) this.pay();
    this.draw();
  }

  /** Draws what a player holds, what he last did, and what he wins. */
  protected abstract drawSeat(view: Seat, hand: H): void;

  /** Draws the hand as it is now, or as a scene still shows it. */
  draw(hand: H = this.table.hand): void {
    this.drawSeats(hand);
    this.dButton.show(this.seatView(hand.buttonSeat));
    // Before the cards ("JOIN") no bets are shown, even if a list of seats has some.
    this.betting.show(
      hand.state === 'JOIN' ? { ...hand, seats: hand.seats.map((seat) => ({ ...seat, bet: 0 })) } : hand,
    );
    if (isBetting(this.table.hand)) this.table.frmWaiting?.hide();
  }

  /**
   * Draws the seats. Their bets, folds and all-ins are also noted in the table's `SeatStore`, by which the photos are
   * drawn.
   */
  drawSeats(hand: H): void {
    const { table } = this;
    for (const [seatId, { uid, bet: amount, isFold, isAllIn }] of hand.seats.entries()) {
      if (uid !== undefined) table.seats.update(seatId, { amount, isFold, isAllIn });
      const view = this.seatView(seatId);
      if (view) this.drawSeat(view, hand);
    }
  }

  /** Shows the wallets that were owed, at all seats unless one is given: their chips have arrived. */
  pay(seatId?: SeatId): void {
    this.table.seats.pay(seatId);
  }

  /** Draws the hand as it is now, after a small change. While scenes are played, it shows after the last. */
  update(): void {
    this.scenes.update();
  }

  /** Ends all scenes, and draws the hand as it is now. */
  settle(): void {
    for (const cards of this.flying.removeChildren()) cards.destroy();
    this.scenes.settle();
  }

  /** Plays a scene after those that already wait. */
  play(scene: Scene): void {
    this.scenes.play(scene);
  }

  /** Clears the table for a new hand; the cards or tiles of the last one fly away. */
  reset(): void {
    if (frameLoop.isRunning) collect(this.leaving, this.piecesOnTable());
    this.endTurn();
    this.youWin.stop();
    this.betting.reset();
    this.paid.reset();
    this.settle();
  }

  /** Begins a turn: shows the `last` move before it, then whose turn it is and how much time is left. */
  beginTurn(turn: PollPlayer, last: PreviousControl | undefined): void {
    this.endTurn();
    this.settle();
    if (last) this.showMove(last);
    this.paid.setPrice(turn);
    // A turn that is told again may be over, and its grace time as well: its seconds are negative then.
    if (turn.countDownSeconds < -this.turnRing.graceSeconds) {
      this.betting.timeUp();
      return;
    }
    if (this.table.seated) this.youWin.prepare();
    this.showTurn(turn, turn.countDownSeconds);
    if (turn.countDownSeconds <= 0) this.paid.warn();
    // A turn without limits leaves the player nothing to choose.
    if (!turn.betLimit) return;
    if (turn.seatId === this.table.selfSeatId) callPlayer();
    this.betting.begin(turn);
  }

  /** Begins the running turn anew if it is the player's own: the server may tell his seat after the turn. */
  takeSeat(): void {
    const { hand, selfSeatId } = this.table;
    if (hand.turn && Number(hand.turn.seatId) === selfSeatId)
      this.beginTurn({ ...hand.turn, countDownSeconds: this.turnRing.secondsLeft }, undefined);
  }

  showMove(move: PreviousControl): void {
    this.betting.acted(move);
    const view = this.seatView(move.seatId);
    if (view && move.effectiveCommand === 'fold') fold(this.flying, view);
  }

  /** Adds time to the running turn, unless the server has refused it or means another seat. */
  extendTurn({ code, seatId, extendSeconds }: BettingEvents['extendPollPlayer'][0]): void {
    const { turn } = this.table.hand;
    if (!turn || isRefusal(code) || Number(seatId ?? turn.seatId) !== Number(turn.seatId)) return;
    const seconds = Number(extendSeconds);
    if (this.turnRing.isOn) this.turnRing.extend(seconds);
    else {
      // The time was already up on this device, but not at the server.
      this.betting.moreTime();
      this.showTurn(turn, seconds);
    }
  }

  /** Takes away the ring, the light and the clock button, which show whose turn it is. */
  endTurn(): void {
    this.turnRing.hide();
    this.paid.setFrmClock(false);
    this.spotlight.show();
    this.seatView(this.table.selfSeatId)?.coverPhoto(false);
  }

  /** Moves the light and the bets to their seats. Called when the seats have moved around the table. */
  moveSeat(): void {
    const { turn } = this.table.hand;
    const view = turn?.betLimit && this.seatView(turn.seatId);
    if (view) this.spotlight.show(view.seatPosition, view.seatId === this.table.selfSeatId);
    this.betting.align();
    this.update();
  }

  seatView(seatId: SeatId | undefined): Seat | undefined {
    return seatId === undefined ? undefined : this.table.users[seatId];
  }

  /** The cards or tiles on the table, face up or face down, which fly away before the next hand. */
  protected piecesOnTable(): PieceView<unknown>[] {
    const seats: Seat[] = this.table.users;
    return seats.flatMap(({ frmShowCard, showCard }) =>
      frmShowCard.visible ? showCard.filter(({ visible }) => visible) : [],
    );
  }

  private showTurn({ seatId, betLimit }: PollPlayer, seconds: number): void {
    const { table } = this;
    const view = this.seatView(seatId);
    if (!view) return;
    const isOwn = seatId === table.selfSeatId;
    // The raise button covers the player's own photo, but not where players only go all in or fold (`isAOF`).
    const isPhotoCovered = isOwn && !table.isAOF;
    if (isBetting(table.hand)) this.turnRing.start({ view, seconds, isOwn, isPhotoCovered });
    if (!betLimit) return;
    this.spotlight.show(view.seatPosition, isOwn);
    view.coverPhoto(isPhotoCovered);
    this.paid.setFrmClock(isOwn);
  }

  private warn(): void {
    $app.playSound('hurryBell');
    this.paid.warn();
  }

  private timeUp(): void {
    this.endTurn();
    this.betting.timeUp();
  }
}

/** Tells the player that his turn has begun: by a sound and, in the native app, if he likes, by a vibration. */
function callPlayer(): void {
  $app.playSound('onTurnBell');
  if (globalThis.nativeShell && store.get('preference')?.vibration) navigator.vibrate?.(100);
}
