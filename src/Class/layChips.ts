import { inwards, mirroredToLeft } from '../ingame/Config/seatPositions';
import type { SeatBet } from '../ingame/table/betting/SeatBet';
import { CENTER, HALF_SEAT, type SeatView } from '../ingame/table/SeatView';
import { cardTableLayout } from './layout';

/**
 * The distance between two lines of chips: plain, and where the amount in the player's own money stands between them.
 */
const PITCH = { plain: 52, local: 78 };
/** The distance between the middles of two chips that lie side by side. */
const CHIP_DISTANCE = 48;
/** The width for a bet, and for a side bet, where the two lie in a row. */
const ROW_BET_WIDTH = 220;

/**
 * Lays a seat's bet between the seat and the middle of the felt, and the side bet below or beside it. Wide bets shrink,
 * to leave the middle to the board, the timer and the writing. A `collapsed` table shares the canvas with others, each
 * in its quadrant.
 */
export function layChips({ bet, side }: Record<'bet' | 'side', SeatBet>, seat: SeatView, collapsed: boolean): void {
  const { bets, collapsedBets } = cardTableLayout();
  const { scale, room, heights } = collapsed ? collapsedBets : bets;
  const { seatPosition: position, frmUserTop, chipsDown } = seat;
  const direction = inwards(position);
  const isAtBottom = position.id === 's1';
  const x = CENTER.x + direction * (HALF_SEAT + room / 2);
  const y = (heights[mirroredToLeft(position.id)] ?? heights[direction ? 'side' : 'top']) + frmUserTop.y + chipsDown;
  // With `all`, the amount also stands there in the player's own money.
  bet.words = collapsed ? 'amount' : 'all';
  // In front of the player, at the bottom, lie his stakes of all side bets, and he reads their sum. In front of each
  // opponent lies a single stake, which is the same for all.
  if (collapsed) side.words = isAtBottom ? 'amount' : 'none';
  else side.words = isAtBottom ? 'all' : 'amount';

  if (collapsed && !isAtBottom) {
    // Amounts of this size have room below their chips only. The side bet stands between the bet and the seat; in front
    // of seats at the top, to the right of the bet.
    bet.stand({ x, y }, scale, room);
    side.stand(
      { x: x + (bet.visible ? (-direction || 1) * CHIP_DISTANCE * bet.scale.x : 0), y },
      bet.visible ? bet.scale.x : scale,
    );
    return;
  }
  const areTwo = bet.visible && side.visible;
  if (areTwo && isAtBottom && frmUserTop.y + chipsDown === 0) {
    // Until cards move the photo or the chips up, only one line has room between the photo and the table's rail.
    bet.lieFlat({ x: x - ROW_BET_WIDTH / 2, y }, scale, ROW_BET_WIDTH - 20);
    side.lieFlat({ x: x + ROW_BET_WIDTH / 2, y }, scale, ROW_BET_WIDTH - 20);
    return;
  }
  const pitch = areTwo ? scale * PITCH[bet.hasLocalAmount ? 'local' : 'plain'] : 0;
  const top = isAtBottom ? y - pitch : y;
  // The seats at the top and at the bottom have more room for their chips than those at the sides.
  for (const [line, chips] of [bet, side].entries()) {
    chips.lieFlat({ x, y: top + line * pitch }, scale, direction ? room : 1.25 * room);
  }
}
