import { inwards } from '../../ingame/Config/seatPositions';
import { CENTER } from '../../ingame/table/SeatView';
import type { TileId } from '../../wire/basics';
import { PlayerSeat, pointsText, type SeatShow } from '../PlayerSeat';
import type { RoundSeat } from '../round';
import { tileScore } from './tiles';

/** From the middle of a seat to its edge, and a little more. */
const BESIDE = 116;
/** Above his tall tiles, the player's own chips would lie as high as those of his neighbours. */
const CHIP_SHIFT: Record<string, number> = { s1: 35, s3: -75, s13: -75 };

/** A seat with two tiles, whose pips are counted here: the deal tells no score. */
export class CemeSeat extends PlayerSeat<TileId> {
  override get chipShift(): number {
    return CHIP_SHIFT[this.seatPosition.id] ?? 0;
  }

  /** Further in lie the player's own chips. */
  override get stacksChips(): boolean {
    return true;
  }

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
