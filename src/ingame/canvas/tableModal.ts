import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';

/** The classes that lay a dialog over one quadrant of the canvas, by slot. */
const CORNERS = ['minimizeTopLeft', 'minimizeTopRight', 'minimizeBottomLeft', 'minimizeBottomRight'];

/** Puts the insurance dialog of a table over that table. It is hidden while another table is enlarged. */
export function placeInsurance({ tableId, idx }: Pick<OpenTable, 'tableId' | 'idx'>): void {
  const dialog = document.getElementById(`game-table-modal-${tableId}`);
  if (!dialog) return;
  const { activeTableIdx } = $app;
  const isCollapsed = activeTableIdx === undefined;
  for (const [slot, corner] of CORNERS.entries()) dialog.classList.toggle(corner, isCollapsed && slot === idx);
  dialog.classList.toggle('isBehind', !isCollapsed && activeTableIdx !== idx);
}
