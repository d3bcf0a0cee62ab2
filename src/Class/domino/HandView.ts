import type { Container } from 'pixi.js';
import { sameId } from '../../app/ids';
import { type TurnTable, TurnView } from '../../ingame/table/turns/TurnView';
import { dominoQQBets } from './bets';
import type { DominoQQSeat } from './DominoQQSeat';
import type { Hand } from './hand';
import { dominoQQLayout } from './layout';

/** Draws a hand of domino qq as the player sees it. */
export class HandView extends TurnView<Hand, DominoQQSeat> {
  constructor(table: TurnTable<Hand, DominoQQSeat>, frmTable: Container) {
    super(table, frmTable, { layout: dominoQQLayout(), rules: dominoQQBets });
  }

  protected override drawSeat(view: DominoQQSeat, hand: Hand): void {
    const handUid = hand.seats[view.seatId]?.uid;
    const seatedUid = this.table.seats.list[view.seatId]?.player?.uid;
    // A player who has left may still have a part in `hand`. Somebody who has taken his seat while a scene shows that
    // hand has none: the seat shows the present hand.
    view.showHand(seatedUid === undefined || sameId(handUid, seatedUid) ? hand : this.table.hand);
  }
}
