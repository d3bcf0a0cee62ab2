import type { Amount, SeatId } from '../../wire/basics';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import type { SeatedTable } from '../table/SeatedTable';
import { CENTER, SeatView } from '../table/SeatView';
import { WIN_ROOM, WinBox } from '../table/WinBox';

/** A seat with what the round has brought its player. */
export class MasukSeat extends SeatView {
  private readonly overallWin: WinBox;

  constructor(table: SeatedTable, seatId: SeatId, position: SeatPosition) {
    super(table, seatId, position);
    const chip = g.sprite('misc-betChip.png');
    chip.scale.set(0.7);
    this.overallWin = this.frmUser.addChild(new WinBox(table, chip));
    this.overallWin.position.set(CENTER.x, 25);
  }

  /** Shows what the round has brought the player; undefined when nothing is told. */
  showWin(winFinal: Amount | undefined): void {
    this.overallWin.show(winFinal, WIN_ROOM, this.table.collapsed);
    this.shine(winFinal !== undefined && winFinal > 0);
  }
}
