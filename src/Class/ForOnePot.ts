import type { Amount } from '../wire/basics';
import type { Piece, PotEvents } from '../wire/cardTable';
import type { Wager } from './parts';
import type { RoundTable } from './RoundTable';
import type { RoundView } from './RoundView';
import { payIntoPot, settlePot } from './scenes';
import { seatOrderFrom } from './showDown';

/** The wager of tables where everybody pays the same into one pot, and the best hand takes it. */
export class ForOnePot implements Wager {
  readonly kind = 'pot';
  readonly sideStake = 0;

  /**
   * `takesPot` tells by the win in the game's result whether a player has won the pot: in one game a winner may be told
   * a win of 0, in another a loser.
   */
  constructor(
    private readonly table: RoundTable,
    private readonly view: RoundView,
    private readonly takesPot: (win: Amount) => boolean,
  ) {}

  isBankerSeat(): boolean {
    return false;
  }

  listen(): void {
    const { table, view } = this;
    table.connection.listen<PotEvents<Piece>>({
      betInfo: ({ bet }) => {
        // Chips fly when the pot is first told, but not for a player who comes after the deal.
        if (table.round.state === 'PLACEBET' && !table.before.pot) view.play(payIntoPot(view, table.round, bet));
        else view.update();
      },

      result: ({ players }, atOnce) => {
        if (atOnce) {
          view.settle();
          return;
        }
        const seats = players.map(({ seatId }) => seatId);
        const winners = players.filter(({ win }) => this.takesPot(win)).map(({ seatId }) => seatId);
        view.play(settlePot(view, table.before, table.round, seatOrderFrom(seats, table.selfSeatId), winners));
      },
    });
  }
}
