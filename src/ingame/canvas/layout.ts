import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { DOUBLE_TAP_MS } from '../../app/doubleTap';
import { sameId } from '../../app/ids';
import type { Id } from '../../wire/basics';
import { loading } from '../loading';
import { FRAME_SECONDS, TimeTween, type Tween } from '../TimeTween';
import { canvasBox } from './application';
import { g } from './g';
import { TableBase } from './tableBase';
import { placeInsurance } from './tableModal';
import { followView, type View } from './view';

/** Offers the operations by which up to four tables share the canvas: each in its quadrant, or one over all of it. */
Object.assign($app, { isMinimised: true, collapseTables, enlargeTable, layoutTables, canSwitchTable, getTableIdx });
// Tables that are pages call the same operations by these names.
Object.assign($app, { switchTable: enlargeTable, switchAllTable: collapseTables });

/** Shows all tables, each in its quadrant. */
function collapseTables(): void {
  $app.activeTableIdx = undefined;
  layoutTables();
}

function enlargeTable(slot: number): void {
  $app.activeTableIdx = slot;
  layoutTables();
}

/** True while no table covers the others. */
function canSwitchTable(): boolean {
  return $app.isMinimised;
}

/** The slot of the cash table with this id; undefined when it is not open. Nothing in this edition calls it. */
function getTableIdx(tableId: Id): number | undefined {
  // Only cash tables have an id in their `tableInfo`.
  return $app.gameTable.findLast(({ tableInfo }) => sameId(tableInfo.id, tableId))?.idx;
}

let base: TableBase | undefined;

/** The number of tables when they were last laid out. */
let laidOutCount = 0;

let view: View = { top: 0, bottom: $app.canvasHeight, clearTop: 0 };
followView(g.tablePanel, (next) => {
  view = next;
  for (const { frmTable, idx } of $app.gameTable) if (frmTable) moveToCorner(frmTable, idx);
});

/** Puts every table into its quadrant, or enlarges the active one over the others. */
function layoutTables(): void {
  const { gameTable, activeTableIdx } = $app;
  const collapsed = activeTableIdx === undefined;
  $app.isMinimised = collapsed;
  // The picture of the loading canvas gives way to the first table.
  loading.hide();

  base ??= g.tablePanel.addChildAt(new TableBase(), 0);
  base.visible = collapsed && gameTable.length > 0;
  base.show(gameTable.length);

  // When a table has opened or closed, others may have moved. For a moment they take no taps, which may be meant for
  // the table that was there before.
  const noTapSeconds = gameTable.length === laidOutCount ? 0 : DOUBLE_TAP_MS / 1000;
  laidOutCount = gameTable.length;
  gameTable.forEach((table, slot) => {
    const isShown = collapsed || slot === activeTableIdx;
    if (table.frmTable) placeTable(table.frmTable, slot, isShown, noTapSeconds);
    if (table.panel) placePanel(table.panel, slot, isShown);
    placeInsurance(table);
    table.setCollapsed?.(collapsed);
  });
}

/** The latest tweens of each table: its change of size, and the wait until it takes taps. A new table has none. */
const moving = new WeakMap<Container, Tween[]>();

/** Fixes a table at the screen's corner in its quadrant, towards which it shrinks, and from which it grows. */
function moveToCorner(frmTable: Container, slot: number): void {
  const corner = { x: slot % 2 ? $app.canvasWidth : 0, y: slot > 1 ? view.bottom : view.top };
  frmTable.position.copyFrom(corner);
  frmTable.pivot.copyFrom(corner);
}

/** Enlarges, shrinks or hides a table on the canvas. Unless it is new, it takes no taps for `noTapSeconds`. */
function placeTable(frmTable: Container, slot: number, isShown: boolean, noTapSeconds: number): void {
  const oldTweens = moving.get(frmTable);
  for (const tween of oldTweens ?? []) tween.stop();
  moveToCorner(frmTable, slot);
  frmTable.interactiveChildren = false;
  const isEnlarged = isShown && !$app.isMinimised;
  if (isShown) frmTable.visible = true;
  if (isEnlarged) g.tablePanel.addChild(frmTable);

  const settle = () => {
    // A covered table is drawn until the enlarged one lies over it.
    frmTable.visible = isShown;
  };
  const wake = () => {
    frmTable.interactiveChildren = isShown;
  };
  const tweens = TimeTween.instance;
  // A new table gets its size at once.
  const seconds = oldTweens ? 3 * FRAME_SECONDS : 0;
  moving.set(frmTable, [
    tweens.to(frmTable, { scale: isEnlarged ? 1 : 0.5 }, seconds, { onComplete: settle }),
    tweens.wait(oldTweens ? Math.max(seconds, noTapSeconds) : 0, wake),
  ]);
}

/** The corner towards which a table that is a page shrinks into its quadrant, by slot. */
const ORIGINS = ['left top', 'right top', 'left bottom', 'right bottom'];

/** Lays out a table that is a page, in the same way as those on the canvas. */
function placePanel(panel: HTMLElement, slot: number, isShown: boolean): void {
  if (!panel.isConnected) canvasBox.append(panel);
  panel.hidden = !isShown;
  panel.style.transformOrigin = ORIGINS[slot] ?? '';
  panel.style.transform = $app.isMinimised ? 'scale(0.5)' : '';
}
