import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { store } from '../../app/store';
import type { HandRank, SeatId } from '../../wire/basics';
import type { PollPlayer, PreviousControl } from '../../wire/betting';
import type { Preference } from '../../wire/records';
import { frameLoop } from '../canvas/frameLoop';
import { g } from '../canvas/g';
import { Board } from '../table/Board';
import { type Betting, createBetting } from '../table/betting';
import { winPotSkeleton } from '../table/CardSeat';
import { createScenes, type Scene } from '../table/scenes';
import { GRACE, TurnRing } from '../table/TurnRing';
import { DealerButton } from './DealerButton';
import type { Holdem } from './Holdem';
import type { HoldemSeat } from './HoldemSeat';
import { bestCards, type Hand, isBetting } from './hand';
import { Spotlight, spotlightStrip } from './Spotlight';
import { collect, fold } from './scenes';
import { YouWin, youWinSkeleton } from './YouWin';

/** What the table can't do without from its first hand on. */
export const handFiles = [spotlightStrip, youWinSkeleton, winPotSkeleton];

/** The hand as the player sees it. */
export class HandView {
  readonly betting: Betting;
  readonly board: Board;
  /** Cards on their way to the players, and those of the last hand. */
  readonly flying = g.group('flying');
  private readonly leaving = g.group('leaving');
  readonly youWin = new YouWin();
  private readonly spotlight = new Spotlight();
  private readonly dButton: DealerButton;
  private readonly turnRing: TurnRing;
  /** What happens one after the other, while the hand goes on. */
  private readonly scenes;
  /** What the hands are worth, as far as the board is open. */
  private ranks: (HandRank | undefined)[] = [];

  constructor(
    readonly table: Holdem,
    frmTable: Container,
  ) {
    const { scope, gameId, rules } = table;
    this.betting = createBetting(table, (command) => table.send('gameControl', command));
    this.board = new Board(gameId, scope);
    this.dButton = new DealerButton(rules);
    this.turnRing = new TurnRing(scope, { warn: () => $app.playSound('hurryBell'), timeUp: () => this.timeUp() });
    this.scenes = createScenes(scope, () => {
      // Until the result has been seen, no wallet tells of it.
      if (table.hand.state !== 'SHOWDOWN' || table.hand.isOver) table.seats.pay();
      this.draw();
    });
    const { felt, controls } = this.betting;
    frmTable.addChild(this.spotlight, felt, this.board, this.leaving, this.dButton, this.flying, this.youWin, controls);
  }

  /** The hand as it is now, or as it was a moment ago; the board goes its own way. */
  draw(hand: Hand = this.table.hand): void {
    const { board, hits } = this.table.hand;
    this.board.show(board, hits);
    this.drawSeats(hand);
    this.dButton.show(this.seatView(hand.buttonSeat));
    // Between two hands no bets lie on the table, whatever a list says.
    this.betting.show(
      hand.state === 'JOIN' ? { ...hand, seats: hand.seats.map((seat) => ({ ...seat, bet: 0 })) } : hand,
    );
    if (isBetting(hand)) this.table.frmWaiting?.hide();
  }

  drawSeats(hand: Hand): void {
    const { table } = this;
    if (!this.board.isDealing) this.ranks = hand.seats.map(({ rank }) => rank);
    const best = bestCards(hand);
    this.board.mark(best);
    for (const view of table.users) {
      const seat = hand.seats[view.seatId];
      if (!seat) continue;
      const { bet: amount, isFold, isAllIn } = seat;
      if (seat.uid !== undefined) table.seats.update(view.seatId, { amount, isFold, isAllIn });
      view.showHand(hand, this.ranks[view.seatId], best);
    }
  }

  update(): void {
    this.scenes.update();
  }

  settle(): void {
    for (const cards of this.flying.removeChildren()) cards.destroy();
    this.scenes.settle();
  }

  play(scene: Scene): void {
    this.scenes.play(scene);
  }

  /** A new hand: nothing of the last one stays. */
  reset(): void {
    const hands = this.table.users.flatMap(({ frmShowCard, showCard }) => (frmShowCard.visible ? showCard : []));
    if (frameLoop.isRunning) collect(this.leaving, [...this.board.shown, ...hands]);
    this.endTurn();
    this.youWin.stop();
    this.betting.reset();
    this.settle();
  }

  beginTurn(turn: PollPlayer, last: PreviousControl | undefined): void {
    this.endTurn();
    this.settle();
    if (last) this.showMove(last);
    if (turn.countDownSeconds < -GRACE) {
      this.betting.timeUp();
      return;
    }
    this.showTurn(turn, turn.countDownSeconds);
    if (!turn.betLimit) return;
    if (turn.seatId === this.table.selfSeatId) callPlayer();
    this.betting.begin(turn);
  }

  private showTurn({ seatId, betLimit }: PollPlayer, seconds: number): void {
    const { table } = this;
    const view = this.seatView(seatId);
    if (!view) return;
    const isOwn = seatId === table.selfSeatId;
    const isWide = isOwn && !table.isAOF;
    if (isBetting(table.hand)) this.turnRing.start({ view, seconds, length: table.waitSec, isOwn, isWide });
    if (!betLimit) return;
    this.spotlight.show(view.seatPosition, isOwn);
    view.coverPhoto(isWide);
  }

  /** Somebody has moved just now. */
  showMove(move: PreviousControl): void {
    this.betting.acted(move);
    const view = this.seatView(move.seatId);
    if (view && move.effectiveCommand === 'fold' && move.seatId !== this.table.selfSeatId) fold(this, view);
  }

  async dealBoard({ board, state }: Hand): Promise<void> {
    if (!frameLoop.isRunning) {
      this.update();
      return;
    }
    // The last move is seen first.
    await this.board.deal(board, state === 'FLOP' ? 0.3 : 0.5);
    this.update();
  }

  extendTurn(seconds: number): void {
    const { turn } = this.table.hand;
    if (this.turnRing.isOn) this.turnRing.extend(seconds);
    else if (turn) {
      // The time was up here, but not at the server.
      this.betting.moreTime();
      this.showTurn(turn, seconds);
    }
  }

  endTurn(): void {
    this.turnRing.hide();
    this.spotlight.show();
    this.seatView(this.table.selfSeatId)?.coverPhoto(false);
  }

  /** The table has turned. */
  moveSeat(): void {
    const { turn } = this.table.hand;
    const view = turn?.betLimit && this.seatView(turn.seatId);
    if (view) this.spotlight.show(view.seatPosition, view.seatId === this.table.selfSeatId);
    this.update();
  }

  seatView(seatId: SeatId | undefined): HoldemSeat | undefined {
    return seatId === undefined ? undefined : this.table.users[seatId];
  }

  private timeUp(): void {
    this.endTurn();
    this.betting.timeUp();
  }
}

/** It is his turn, and he may be looking elsewhere. */
function callPlayer(): void {
  $app.playSound('onTurnBell');
  if (globalThis.nativeShell && store.get<Preference>('preference')?.vibration) navigator.vibrate?.(100);
}
