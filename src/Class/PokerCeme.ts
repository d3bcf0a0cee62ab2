import { ForOnePot } from './ForOnePot';
import { Poker } from './Poker';
import type { Wager } from './parts';
import type { RoundView } from './RoundView';

/** Poker pot: only those who lose are told a win below 0. */
export class PokerCeme extends Poker {
  protected override makeWager(view: RoundView): Wager {
    return new ForOnePot(this, view, (win) => win >= 0);
  }
}
