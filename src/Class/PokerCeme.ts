import { ForOnePot } from './ForOnePot';
import { Poker } from './Poker';
import type { Wager } from './parts';
import type { RoundView } from './RoundView';

/** Poker pot. Its server tells every loser a win below 0: whoever is told 0 or more has won. */
export class PokerCeme extends Poker {
  protected override makeWager(view: RoundView): Wager {
    return new ForOnePot(this, view, (win) => win >= 0);
  }
}
