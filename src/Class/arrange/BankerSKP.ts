import { BankerGKP } from './BankerGKP';

/** Banker 4KP: like banker 5KP, but with four cards. The two levels, of two cards each, take them all. */
export class BankerSKP extends BankerGKP {
  override readonly arrangeCardQty = 4;
}
