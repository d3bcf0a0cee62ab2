import { isSet } from '../../app/flags';
import type { SeatPosition } from '../../ingame/Config/seatPositions';
import { cardAtlas } from '../../ingame/table/CardView';
import type { Send } from '../../ingame/table/connection';
import type { StakeLines } from '../../ingame/table/infoLines';
import { mayRefuseMove } from '../../ingame/table/refusals';
import type { ArrangeActions, ArrangeEvents } from '../../wire/arrangeTable';
import type { Card, SeatId } from '../../wire/basics';
import type { GameInfo } from '../../wire/tableSocket';
import { RoundTable } from '../RoundTable';
import { Arranging } from './Arranging';
import { LevelsSeat } from './LevelsSeat';

/** What 5KP and its banker games share: the player lays four of his cards into two levels. */
export abstract class SEAGame extends RoundTable<Card> {
  declare readonly send: Send<ArrangeActions>;
  /** The number of cards that a seat shows: those that lie in the two levels. */
  override readonly userCardQty = 4;
  /** The number of cards that each player is dealt. */
  readonly arrangeCardQty: number = 5;
  private arranging: Arranging | undefined;

  protected override atlas(): string {
    return cardAtlas(this.gameId);
  }

  protected override makeSeat(seatId: SeatId, position: SeatPosition): LevelsSeat {
    return new LevelsSeat(this, seatId, position);
  }

  protected override makeReveal(): Arranging {
    this.arranging = new Arranging(this);
    return this.arranging;
  }

  protected override register(): void {
    // These handlers run before those of the round: `arranging` has the cards by the time that the player may lay them.
    this.connection.listen<ArrangeEvents>({
      deal: (deal) => this.arranging?.doDeal(deal),
      arrangeRes: (answer) => this.arranging?.arrangeRes(answer),
      gameControlError: (refusal) => mayRefuseMove(refusal) && this.arranging?.allowConfirm(),
      // At the show-down the hands lie over the writing on the felt, which is hidden then.
      stateChange: ({ newState }) => this.coverInfo(newState === 'SHOWDOWN'),
    });
    super.register();
  }

  /** Adds to the stakes the "82 mode" of some tables, in which two eights and two twos are a special hand. */
  protected override stakes(info: GameInfo): StakeLines {
    return { ...super.stakes(info), ...(isSet(this.tableInfo.is82) && { variant: '82 mode' }) };
  }
}
