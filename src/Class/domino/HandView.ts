import type { Container } from 'pixi.js';
import { type TurnTable, TurnView } from '../../ingame/table/turns/TurnView';
import { dominoQQBets } from './bets';
import type { DominoQQSeat } from './DominoQQSeat';
import type { Hand } from './hand';
import { dominoQQLayout } from './layout';

/** A hand of domino qq as the player sees it. */
export class HandView extends TurnView<Hand, DominoQQSeat> {
  constructor(table: TurnTable<Hand, DominoQQSeat>, frmTable: Container) {
    super(table, frmTable, { layout: dominoQQLayout(), rules: dominoQQBets });
  }

  protected override drawSeat(view: DominoQQSeat, hand: Hand): void {
    view.showHand(hand);
  }
}
