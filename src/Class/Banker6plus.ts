import { BankerPoker } from './BankerPoker';

/** Banker 6+: banker poker with the short deck, where the better hands win or cost the bet up to five times. */
export class Banker6plus extends BankerPoker {
  override modeName = 'multiplier mode';
  /**
   * The rules of the bank. A lost hand may cost four bets on top of the one that was made. There is no `seat`: while
   * nobody has the bank, no seat is marked as the banker's.
   */
  protected override readonly bank = { multiplies: true, reserve: 4 };
}
