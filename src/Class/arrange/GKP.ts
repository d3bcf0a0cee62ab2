import { stakePerPoint } from '../../ingame/arrange/stakePerPoint';
import type { StakeLines } from '../../ingame/table/infoLines';
import type { ArrangeEvents } from '../../wire/arrangeTable';
import type { Amount, Card } from '../../wire/basics';
import type { GameInfo } from '../../wire/tableSocket';
import type { Wager } from '../parts';
import type { RoundView } from '../RoundView';
import type { Round } from '../round';
import { openHands } from '../scenes';
import { seatOrderFrom } from '../showDown';
import { SEAGame } from './SEAGame';

/**
 * 5KP, where nobody bets: a player wins the table's stake from each opponent for every tier in which he is better, or
 * several times the stake for a special hand.
 */
export class GKP extends SEAGame {
  /** Leaves out the bets: this game has none, though the list of the seats may tell some. */
  protected override withoutExtras(round: Round<Card>): Round<Card> {
    return { ...round, seats: round.seats.map((seat) => ({ ...seat, bet: 0 })) };
  }

  protected override makeWager(view: RoundView): Wager {
    const result = ({ players }: ArrangeEvents['result'][0], atOnce: boolean) => {
      // `before` is the round as it was before this event.
      const { before, round } = this;
      // What each player has won shows only if the result comes in the state "SHOWDOWN", and not when it is told again
      // (`atOnce`).
      if (atOnce || round.state !== 'SHOWDOWN')
        this.round = { ...round, seats: round.seats.map((seat) => ({ ...seat, win: undefined })) };
      if (atOnce) return view.settle();
      view.play(async (steps) => {
        await openHands(view, steps, before, round, seatOrderFrom(players.map(({ seatId }) => Number(seatId))));
        if (steps.isOver) return;
        for (const [seatId, { win = 0 }] of this.round.seats.entries()) view.seatView(seatId)?.shine(win > 0);
      });
    };
    return {
      // There is no banker either: this says that no pot lies in the middle.
      kind: 'banker',
      sideStake: 0,
      isBankerSeat: () => false,
      listen: () => this.connection.listen<ArrangeEvents>({ result }),
    };
  }

  protected override stakes(info: GameInfo & { forcedBet?: { minBet?: Amount } }): StakeLines {
    const { variant } = super.stakes(info);
    return { ...stakePerPoint(info.forcedBet?.minBet, this.token), ...(variant && { variant }) };
  }
}
