import { peerRules } from './rules';
import { SeatedTable } from './SeatedTable';

/** Hold'em and its kin. The hand and its buttons need room at the bottom. */
export abstract class PokerGame1 extends SeatedTable {
  override readonly rules = { ...peerRules, closeSides: true };
}

/** Games in which players arrange their cards. */
export abstract class PokerGame2 extends SeatedTable {}
