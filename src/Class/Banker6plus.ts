import { BankerPoker } from './BankerPoker';

/** Banker 6+: hands of the short deck, and the better ones win or cost the bet up to five times. */
export class Banker6plus extends BankerPoker {
  override modeName = 'multiplier mode';
  /** Nobody is marked as the banker until somebody is one. */
  protected override readonly bank = { multiplies: true, reserve: 4 };
}
