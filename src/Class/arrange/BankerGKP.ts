import { BANK_SEAT } from '../../ingame/Config/bankSeat';
import { AgainstBanker } from '../AgainstBanker';
import type { Wager } from '../parts';
import type { RoundView } from '../RoundView';
import { SEAGame } from './SEAGame';

/**
 * Banker 5KP: each player lays two levels out of his five cards, against whoever sits on the first seat. A lost hand
 * may cost several bets (`multiplies`).
 */
export class BankerGKP extends SEAGame {
  protected override makeWager(view: RoundView): Wager {
    return new AgainstBanker(this, view, { seat: BANK_SEAT, multiplies: true });
  }
}
