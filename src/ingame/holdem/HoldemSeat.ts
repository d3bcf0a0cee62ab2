import type { HandRank } from '../../wire/basics';
import { markOf } from '../table/Board';
import { CardSeat } from '../table/CardSeat';
import { type Hand, type HandSeat, isBetting } from './hand';

/** A seat with what its player holds, does and wins. */
export class HoldemSeat extends CardSeat {
  /** Draws what this seat has of the hand. `rank`: as far as the board is open. */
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
  }
}

/** Somebody else's cards, as long as there is something to win with them. */
function holdsHiddenCards(hand: Hand, seat: HandSeat): boolean {
  return hand.isDealt && isBetting(hand) && seat.isPlaying && !seat.isFold && !seat.cards.length;
}

/** What the player last did, as long as it still holds: who was raised has yet to answer. */
export function bubbleOf(hand: Hand, seat: HandSeat): HandSeat['move'] {
  if (!isBetting(hand)) return undefined;
  if (seat.isFold) return 'fold';
  const highest = Math.max(...hand.seats.map(({ bet }) => bet));
  return seat.isAllIn || seat.bet >= highest ? seat.move : undefined;
}
