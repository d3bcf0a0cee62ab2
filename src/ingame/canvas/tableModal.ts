import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';

const CORNERS = ['minimizeTopLeft', 'minimizeTopRight', 'minimizeBottomLeft', 'minimizeBottomRight'];

/** The insurance dialog of a table lies over its own table, and with it behind the one that is enlarged. */
export function placeInsurance({ tableId, idx }: Pick<OpenTable, 'tableId' | 'idx'>): void {
  const dialog = document.getElementById(`game-table-modal-${tableId}`);
  if (!dialog) return;
  const { activeTableIdx } = $app;
  const isCollapsed = activeTableIdx === undefined;
  for (const [slot, corner] of CORNERS.entries()) dialog.classList.toggle(corner, isCollapsed && slot === idx);
  dialog.classList.toggle('isBehind', !isCollapsed && activeTableIdx !== idx);
}
