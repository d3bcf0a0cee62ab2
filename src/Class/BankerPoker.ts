import { BANK_SEAT } from '../ingame/Config/bankSeat';
import { AgainstBanker, type BankRules } from './AgainstBanker';
import { Poker } from './Poker';
import type { Wager } from './parts';
import type { RoundView } from './RoundView';

/** Banker poker: whoever sits on the first seat has the bank. */
export class BankerPoker extends Poker {
  protected readonly bank: BankRules = { seat: BANK_SEAT };

  protected override makeWager(view: RoundView): Wager {
    return new AgainstBanker(this, view, this.bank);
  }
}
