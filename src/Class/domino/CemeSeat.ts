import { inwards } from '../../ingame/Config/seatPositions';
import { CENTER } from '../../ingame/table/SeatView';
import type { TileId } from '../../wire/basics';
import { PlayerSeat, pointsText, type SeatShow } from '../PlayerSeat';
import type { RoundSeat } from '../round';
import { tileScore } from './tiles';

/** From the middle of a seat to its edge, and a little more. */
const BESIDE = 116;

/** A seat with two tiles, whose pips are counted here: the deal tells no score. */
export class CemeSeat extends PlayerSeat<TileId> {
  /** Tiles leave no room between the seats at the sides: what these have won stands where their bets did. */
  override show(seat: RoundSeat<TileId>, shown: SeatShow<TileId>): void {
    super.show(seat, shown);
    const way = inwards(this.seatPosition);
    if (!way) return;
    for (const box of [this.winBox, this.sideWinBox]) box.x = CENTER.x + way * (BESIDE + box.width / 2);
    this.winBox.y = CENTER.y + 10;
    this.sideWinBox.y = this.winBox.y + this.sideWinBox.height + 4;
  }

  protected override showWorth({ cards, score }: RoundSeat<TileId>): void {
    const points = tileScore(cards) ?? score;
    const text = points === undefined ? '' : pointsText(points);
    this.showHandText(this.isOwn ? text.toUpperCase() : text);
  }
}
