import { BankerPoker } from './BankerPoker';

/**
 * Banker 6+: banker poker with the short deck, where any seat may have the bank, and the better hands win or cost the
 * bet up to five times.
 */
export class Banker6plus extends BankerPoker {
  override modeName = 'multiplier mode';
  /** The rules of the bank, which any seat may have. A lost hand may cost four bets on top of the one that was made. */
  protected override readonly bank = { multiplies: true, reserve: 4 };
}
