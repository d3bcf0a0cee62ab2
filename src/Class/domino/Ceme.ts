import { BANK_SEAT } from '../../ingame/Config/bankSeat';
import type { SeatPosition } from '../../ingame/Config/seatPositions';
import type { SeatId, TileId } from '../../wire/basics';
import { AgainstBanker } from '../AgainstBanker';
import { ForOnePot } from '../ForOnePot';
import type { Reveal, Wager } from '../parts';
import { RoundTable } from '../RoundTable';
import type { RoundView } from '../RoundView';
import { Peek } from '../squeeze/Peek';
import { CemeSeat } from './CemeSeat';
import { cemeLook } from './looks';
import { TileSqueeze } from './TileSqueeze';
import { tileAtlas } from './tiles';

/** A table where rounds are played with two tiles, and the player slides their cover off. */
abstract class Ceme extends RoundTable<TileId> {
  protected override atlas(): string {
    return tileAtlas(this.gameId);
  }

  protected override makeSeat(seatId: SeatId, position: SeatPosition): CemeSeat {
    return new CemeSeat(this, seatId, position, cemeLook);
  }

  protected override makeReveal(): Reveal<TileId> {
    const sound = 'domino-Reveal';
    return new Peek(this, new TileSqueeze(this.scope, this.gameId), sound);
  }
}

/** Ceme pot. Its server may tell a loser a win of 0: only a player who is told more has won. */
export class PotCeme extends Ceme {
  protected override makeWager(view: RoundView): Wager {
    return new ForOnePot(this, view, (win) => win > 0);
  }
}

/** Ceme turn: the bank goes round. */
export class RotatingBankerCeme extends Ceme {
  protected override makeWager(view: RoundView): Wager {
    return new AgainstBanker(this, view, {});
  }
}

/** Ceme fixed: whoever sits on the first seat has the bank. */
export class FixedBankerCeme extends Ceme {
  protected override makeWager(view: RoundView): Wager {
    return new AgainstBanker(this, view, { seat: BANK_SEAT });
  }
}
