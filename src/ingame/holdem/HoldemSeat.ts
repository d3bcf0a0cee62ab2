import type { Container } from 'pixi.js';
import type { Card, HandRank, SeatId } from '../../wire/basics';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { markOf } from '../table/Board';
import { CardSeat } from '../table/CardSeat';
import type { CardView } from '../table/CardView';
import { cardLook } from '../table/handLook';
import { onTap } from '../table/tap';
import { bubbleOf, isBetting } from '../table/turns/moves';
import type { HoldemTable } from './HoldemTable';
import type { Hand, HandSeat } from './hand';

/** A seat that also shows its player's cards, his last move and what he has won. */
export class HoldemSeat extends CardSeat<Card, CardView> {
  declare protected readonly table: HoldemTable;
  /** An eye on each card, visible on those of his own that the player lets the others see when the hand is over. */
  private readonly eyes = this.showCard.map((view) => this.addEye(view));

  constructor(table: HoldemTable, seatId: SeatId, position: SeatPosition) {
    super(table, seatId, position, cardLook);
  }

  /**
   * Draws what the player of this seat has and does in the hand. `rank` is what his cards are worth with the open cards
   * of the board; `best` has the aliases of the cards that won the pot. Without it, no card is marked.
   */
  showHand(hand: Hand, rank: HandRank | undefined, best?: ReadonlySet<number>): void {
    const seat = hand.seats[this.seatId];
    if (!seat) return;
    const { isOwn } = this;
    this.showFrontCard(holdsHiddenCards(hand, seat) && !isOwn);
    this.showCards(seat.cards);
    this.frmShowCard.alpha = isOwn && seat.isFold ? 0.4 : 1;
    for (const view of this.showCard) view.mark(best && markOf(seat.isFold ? new Set() : best, view.card));
    this.showRank(seat.cards.length && !(seat.isFold && !isOwn) ? rank : undefined);
    this.setActDialog(bubbleOf(hand, seat));
    this.showWin(seat.win);
    // A tap on another player's cards goes through to his photo.
    this.frmShowCard.eventMode = isOwn ? 'passive' : 'none';
    if (!seat.cards.length) for (const eye of this.eyes) eye.visible = false;
  }

  /** Adds the eye to one of the player's cards, and lets a tap on the card set it or take it away. */
  private addEye(view: CardView): Container {
    const eye = view.addChild(g.sprite('misc-eyeIcon.png'));
    eye.scale.set(0.6);
    eye.position.set(4, -84);
    eye.visible = false;
    onTap(view, () => this.markCard(view.card, eye));
    return eye;
  }

  /**
   * Lets the others see a card of the player's when the hand is over, or not. Once it is shown, that can't be undone.
   */
  private markCard(card: Card | undefined, eye: Container): void {
    if (!card || (eye.visible && this.table.hand.state === 'SHOWDOWN')) return;
    const reveal = eye.visible ? 0 : 1;
    if (this.table.send('gameControl', { command: 'revealCard', card, reveal })) eye.visible = reveal === 1;
  }
}

/** Whether this seat plays on with cards that the player can't see. Once the bets are over, it is false. */
function holdsHiddenCards(hand: Hand, seat: HandSeat): boolean {
  return hand.isDealt && isBetting(hand) && seat.isPlaying && !seat.isFold && !seat.cards.length;
}
