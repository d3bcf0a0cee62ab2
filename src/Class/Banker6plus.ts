import { BankerPoker } from './BankerPoker';

/** Banker 6+: banker poker with the short deck, where the better hands win or cost the bet up to five times. */
export class Banker6plus extends BankerPoker {
  override modeName = 'multiplier mode';
  /**
   * The rules of the bank. It has no seat of its own: nobody is marked as the banker until somebody is one. A lost hand
   * may cost four bets more.
   */
  protected override readonly bank = { multiplies: true, reserve: 4 };
}
