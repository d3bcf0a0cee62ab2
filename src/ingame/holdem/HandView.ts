import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { HandRank } from '../../wire/basics';
import { gameConfig } from '../Config/gameConfig';
import { frameLoop } from '../canvas/frameLoop';
import { Board } from '../table/Board';
import { holdemBets } from '../table/betting/choices';
import type { PieceView } from '../table/handLook';
import { type TurnTable, TurnView } from '../table/turns/TurnView';
import type { HoldemSeat } from './HoldemSeat';
import { bestCards, type Hand } from './hand';

/** Draws a hand of hold'em: its board, the seats, the bets and the player's buttons. */
export class HandView extends TurnView<Hand, HoldemSeat> {
  readonly board: Board;
  /** What each seat's hand is worth with the open cards of the board. */
  private ranks: (HandRank | undefined)[] = [];

  constructor(table: TurnTable<Hand, HoldemSeat>, frmTable: Container) {
    super(table, frmTable, { layout: gameConfig.p2pHoldemParam[$app.isIpad], rules: holdemBets });
    this.board = this.middle.addChild(new Board(table.gameId, table.scope));
  }

  override draw(hand?: Hand): void {
    this.drawBoard();
    super.draw(hand);
  }

  /** Draws the board as it is now, also while the seats still show an earlier moment. */
  drawBoard(): void {
    // `hits` tells whether the turn and the river card have made an insurance pay. `rabbit` is the whole board for a
    // player who has paid to see it, and is dimmed.
    const { hits, rabbit, board: dealt } = this.table.hand;
    const board = rabbit ?? dealt;
    this.board.show(board, hits);
    this.board.alpha = rabbit ? 0.6 : 1;
    this.table.coverEmblem(board.length > 0);
  }

  override drawSeats(hand: Hand): void {
    if (!this.board.isDealing) this.ranks = hand.seats.map(({ rank }) => rank);
    this.board.mark(bestCards(hand));
    super.drawSeats(hand);
  }

  /** Deals the new cards of the board, and then shows the hand as it is. */
  async dealBoard({ board, state }: Hand): Promise<void> {
    if (!frameLoop.isRunning) {
      this.update();
      return;
    }
    this.table.coverEmblem(true);
    await this.board.deal(board, state === 'FLOP' ? 0.3 : 0.5);
    this.update();
  }

  protected override drawSeat(view: HoldemSeat, hand: Hand): void {
    view.showHand(hand, this.ranks[view.seatId], bestCards(hand));
  }

  protected override piecesOnTable(): PieceView<unknown>[] {
    return [...this.board.shown, ...super.piecesOnTable()];
  }
}
