import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { sameId } from '../../app/ids';
import type { Id } from '../../wire/basics';
import { loading } from '../loading';
import { FRAME, TimeTween, type Tween } from '../TimeTween';
import { canvasBox } from './application';
import { g } from './g';
import { TableBase } from './tableBase';
import { followView, type View } from './view';

/** How up to four tables share the canvas: each in its quadrant, or one over all of it. */
Object.assign($app, { isMinimised: true, collapseTables, enlargeTable, layoutTables, canSwitchTable, getTableIdx });

function collapseTables(): void {
  $app.activeTableIdx = undefined;
  layoutTables();
}

function enlargeTable(slot: number): void {
  $app.activeTableIdx = slot;
  layoutTables();
}

/** No table covers the others. */
function canSwitchTable(): boolean {
  return $app.isMinimised;
}

function getTableIdx(id: Id): number | undefined {
  return $app.gameTable.findLast(({ tableInfo }) => sameId(tableInfo.id, id))?.idx;
}

let base: TableBase | undefined;

let view: View = { top: 0, bottom: $app.canvasHeight, clear: 0 };
followView(g.tablePanel, (next) => {
  view = next;
  for (const { frmTable, idx } of $app.gameTable) if (frmTable) moveToCorner(frmTable, idx);
});

function layoutTables(): void {
  const { gameTable, activeTableIdx } = $app;
  const collapsed = activeTableIdx === undefined;
  $app.isMinimised = collapsed;
  loading.hide();

  base ??= g.tablePanel.addChildAt(new TableBase(), 0);
  base.visible = collapsed && gameTable.length > 0;
  base.show(gameTable.length);

  gameTable.forEach((table, slot) => {
    const isShown = collapsed || slot === activeTableIdx;
    if (table.frmTable) placeFrame(table.frmTable, slot, isShown);
    if (table.panel) placePanel(table.panel, slot, isShown);
    placeInsurance(table, slot, isShown);
    table.setCollapsed(collapsed);
  });
}

/** Where each frame stands, and what is still to happen to it. */
const placed = new WeakMap<Container, { slot: number; tweens: Tween[] }>();

/** Whoever closes a table may tap twice (s): the second one must not close the table that takes its place. */
const DOUBLE_TAP = 0.5;

/** The frame shrinks towards the corner of its quadrant, and from there grows over the whole screen. */
function moveToCorner(frame: Container, slot: number): void {
  const corner = { x: slot % 2 ? $app.canvasWidth : 0, y: slot > 1 ? view.bottom : view.top };
  frame.position.copyFrom(corner);
  frame.pivot.copyFrom(corner);
}

function placeFrame(frame: Container, slot: number, isShown: boolean): void {
  const before = placed.get(frame);
  const isEnlarged = isShown && !$app.isMinimised;
  for (const tween of before?.tweens ?? []) tween.stop();
  moveToCorner(frame, slot);
  if (isShown) frame.visible = true;
  if (isEnlarged) g.tablePanel.addChild(frame);

  // A new table is there at once.
  const seconds = before ? 3 * FRAME : 0;
  const settle = () => {
    // What the enlarged table covers is drawn until then.
    frame.visible = isShown;
  };
  // A finger on its way meant the table that was there before.
  frame.interactiveChildren = false;
  const wake = () => {
    frame.interactiveChildren = isShown;
  };
  const tweens = TimeTween.instance;
  placed.set(frame, {
    slot,
    tweens: [
      tweens.to(frame, { scale: isEnlarged ? 1 : 0.5 }, seconds, { onComplete: settle }),
      tweens.wait(before && before.slot !== slot ? DOUBLE_TAP : seconds, wake),
    ],
  });
}

const ORIGINS = ['left top', 'right top', 'left bottom', 'right bottom'];

/** Tables that are pages lie over the canvas in the same way. */
function placePanel(panel: HTMLElement, slot: number, isShown: boolean): void {
  if (!panel.isConnected) canvasBox.append(panel);
  panel.hidden = !isShown;
  panel.style.transformOrigin = ORIGINS[slot] ?? '';
  panel.style.transform = $app.isMinimised ? 'scale(0.5)' : '';
}

const CORNERS = ['minimizeTopLeft', 'minimizeTopRight', 'minimizeBottomLeft', 'minimizeBottomRight'];

/** The insurance dialog of a table lies over its own table, in front of the canvas or, with it, behind. */
function placeInsurance(table: OpenTable, slot: number, isShown: boolean): void {
  const dialog = document.getElementById(`game-table-modal-${table.tableId}`);
  if (!dialog) return;
  dialog.classList.remove(...CORNERS);
  const corner = CORNERS[slot];
  if ($app.isMinimised && corner) dialog.classList.add(corner);
  dialog.style.zIndex = isShown ? '118' : '100';
}
