import { BankerPoker } from './BankerPoker';

/** Sakong: three cards against the banker's three, and no board. */
export class Sakong extends BankerPoker {
  override readonly userCardQty = 3;
}
