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

/** A seat with what its player holds, does and wins. */
export class HoldemSeat extends CardSeat<Card, CardView> {
  declare protected readonly table: HoldemTable;
  /** The marks on the player's own cards that the others will see when the hand is over. */
  private readonly eyes = this.showCard.map((view) => this.addEye(view));

  constructor(table: HoldemTable, seatId: SeatId, position: SeatPosition) {
    super(table, seatId, position, cardLook);
  }

  /** Draws what this seat has of the hand. `rank` is what it is worth as far as the board is open. */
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
    // Through others' cards the photo can be tapped.
    this.frmShowCard.eventMode = isOwn ? 'passive' : 'none';
    if (!seat.cards.length) for (const eye of this.eyes) eye.visible = false;
  }

  private addEye(view: CardView): Container {
    const eye = view.addChild(g.sprite('misc-eyeIcon.png'));
    eye.scale.set(0.6);
    eye.position.set(4, -84);
    eye.visible = false;
    onTap(view, () => this.markCard(view.card, eye));
    return eye;
  }

  /** Lets the others see a card of the player's, or not. What they have seen, they have seen. */
  private markCard(card: Card | undefined, eye: Container): void {
    if (!card || (eye.visible && this.table.hand.state === 'SHOWDOWN')) return;
    const reveal = eye.visible ? 0 : 1;
    if (this.table.send('gameControl', { command: 'revealCard', card, reveal })) eye.visible = reveal === 1;
  }
}

/** Whether this seat has cards that the player can't see, and can still win with them. */
function holdsHiddenCards(hand: Hand, seat: HandSeat): boolean {
  return hand.isDealt && isBetting(hand) && seat.isPlaying && !seat.isFold && !seat.cards.length;
}
