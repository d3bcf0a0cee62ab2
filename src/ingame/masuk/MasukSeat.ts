import type { Amount, SeatId } from '../../wire/basics';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import type { SeatedTable } from '../table/SeatedTable';
import { CENTER, SeatView } from '../table/SeatView';
import { MAX_WIN_WIDTH, WinBox } from '../table/WinBox';

/** A seat that also shows how many chips its player has won or lost in the round. */
export class MasukSeat extends SeatView {
  private readonly overallWin: WinBox;

  constructor(table: SeatedTable, seatId: SeatId, position: SeatPosition) {
    super(table, seatId, position);
    const chip = g.sprite('misc-betChip.png');
    chip.scale.set(0.7);
    this.overallWin = this.frmUser.addChild(new WinBox(table, chip));
    this.overallWin.position.set(CENTER.x, 25);
  }

  /** Shows how many chips the player has won or lost in the round; undefined takes the amount away. */
  showWin(winFinal: Amount | undefined): void {
    this.overallWin.show(winFinal, MAX_WIN_WIDTH, this.table.collapsed);
    this.shine(winFinal !== undefined && winFinal > 0);
  }
}
