import { BankerGKP } from './BankerGKP';

/** Banker 4KP: no card is left over. */
export class BankerSKP extends BankerGKP {
  override readonly arrangeCardQty = 4;
}
