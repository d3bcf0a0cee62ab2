import { BankerGKP } from './BankerGKP';

/** Banker 4KP: like banker 5KP, but with four cards, so that none is left over. */
export class BankerSKP extends BankerGKP {
  override readonly arrangeCardQty = 4;
}
