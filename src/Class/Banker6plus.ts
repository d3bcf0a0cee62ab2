import type { Amount, Card } from '../wire/basics';
import type { BankerEvents } from '../wire/cardTable';
import { BankerPoker } from './BankerPoker';
import type { BetLimits } from './bets/amounts';

/** A strong hand wins or costs the bet up to five times: so much stays out of the side bets. */
const RESERVE = 4;

/** Banker 6+: hands of the short deck, and the better ones count several times. */
export class Banker6plus extends BankerPoker {
  override modeName = 'multiplier mode';
  private maxMultiplier = 1;

  /** Nobody stakes more than he could pay. */
  override limits(): BetLimits {
    const limits = super.limits();
    return { ...limits, max: Math.min(limits.max, Math.floor(limits.wallet / this.maxMultiplier)) };
  }

  override reserve(bet: Amount): Amount {
    return RESERVE * bet;
  }

  protected override register(): void {
    super.register();
    this.connection.listen<Pick<BankerEvents<Card>, 'gameInfo'>>({
      gameInfo: ({ maxMultiplier = 1 }) => {
        this.maxMultiplier = maxMultiplier;
      },
    });
  }
}
