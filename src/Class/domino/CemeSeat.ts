import type { TileId } from '../../wire/basics';
import { PlayerSeat, pointsText } from '../PlayerSeat';
import type { RoundSeat } from '../round';
import { tileScore } from './tiles';

/** A seat with two tiles, whose pips are counted here: the server tells the score only with the result. */
export class CemeSeat extends PlayerSeat<TileId> {
  protected override showWorth({ cards, score }: RoundSeat<TileId>): void {
    const points = tileScore(cards) ?? score;
    const text = points === undefined ? '' : pointsText(points);
    this.showHandText(this.isOwn ? text.toUpperCase() : text);
  }
}
