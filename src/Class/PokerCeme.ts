import type { Card } from '../wire/basics';
import type { PotEvents } from '../wire/cardTable';
import { Poker } from './Poker';
import { payIntoPot, settlePot } from './scenes';
import { roundFrom } from './showDown';

/** Poker pot: everybody pays the same into one pot, and the best hand takes it. */
export class PokerCeme extends Poker {
  protected override register(): void {
    super.register();
    const { view } = this;
    if (!view) return;
    this.connection.listen<PotEvents<Card>>({
      betInfo: ({ bet }) => {
        // It is told again to those who come back.
        if (this.round.state === 'PLACEBET' && !this.before.pot) view.play(payIntoPot(view, this.round, bet));
        else view.update();
      },

      result: ({ players }, atOnce) => {
        view.hasPeeked = true;
        if (atOnce) {
          view.settle();
          return;
        }
        const seats = players.map(({ seatId }) => seatId);
        const winners = players.filter(({ win }) => win >= 0).map(({ seatId }) => seatId);
        view.play(settlePot(view, this.before, this.round, roundFrom(seats, this.selfSeatId), winners));
      },
    });
  }
}
