import { Container } from 'pixi.js';
import { $app, type ServerLine } from '../../../app/app';
import type { Scope } from '../../../app/scope';
import { getbandwidth } from '../../../app/start/lines';
import { translate } from '../../../app/texts/texts';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';
import { shrink } from '../../canvas/writing';
import { onTap } from '../tap';

/** The longest answer time with which a line is called good. */
const GOOD_MS = 250;

/** The size of a row in the menu; `step` is the distance from one row to the next. */
const ROW = { width: 440, height: 100, step: 108 };

/** The time for which the menu stays open after a change of line, so that the player sees the tick at the new one. */
const CHOSEN_MS = 200;

/**
 * Makes a table's menu of server lines: the addresses by which the client reaches the game servers. It is drawn when it
 * is first opened.
 */
export function createNetworkMenu(table: { scope: Scope; isDestroyed: boolean; frmTable?: Container | undefined }) {
  let menu: NetworkMenu | undefined;
  return {
    /** Opens or closes the menu. Before it opens, the answer time of each line is measured. */
    async toggle(): Promise<void> {
      if (menu?.visible) return menu.hide();
      await getbandwidth();
      if (table.isDestroyed) return;
      menu ??= new NetworkMenu();
      table.frmTable?.addChild(menu).show();
    },
    /** Shows which line is in use now; the menu closes soon after. */
    setSelected(): void {
      menu?.setSelected();
      table.scope.after(CHOSEN_MS, () => menu?.hide());
    },
  };
}

/** The menu itself: a row for each server line that has answered, with its quality. A tap on a row changes to it. */
class NetworkMenu extends Container {
  private readonly rows = new Container();

  constructor() {
    super({ label: 'frmNetworkMenu', visible: false });
    const { x, y, scale } = tableLayout().networkMenu;
    this.rows.position.set(x, y);
    this.rows.scale.set(scale);
    const backdrop = g.backdrop(0.25);
    onTap(backdrop, () => this.hide());
    this.addChild(backdrop, this.rows);
  }

  show(): void {
    this.visible = true;
    this.setSelected();
  }

  hide(): void {
    this.visible = false;
  }

  /** Draws the rows anew, with a tick at the line in use. Lines that never answered are left out. */
  setSelected(): void {
    for (const row of this.rows.removeChildren()) row.destroy({ children: true });
    const answering = $app.lines.filter(({ ms }) => ms !== null);
    for (const [index, line] of answering.entries()) {
      const row = this.rows.addChild(makeRow(line));
      row.y = ROW.step * index;
      onTap(row, () => line !== $app.currentNetwork && $app.switchNetwork(line.idx));
    }
  }
}

function makeRow(line: ServerLine): Container {
  const isUsed = line === $app.currentNetwork;
  const isGood = Number(line.ms) <= GOOD_MS;
  const icon = g.sprite('misc-network.png');
  icon.scale.set(0.5);
  icon.position.set(20, 25);
  const label = g.text(`${translate('network-line', 'upper')} ${line.idx + 1}`, 36);
  label.anchor.y = 0.5;
  label.position.set(85, ROW.height / 2);
  shrink(label, 135);
  for (const part of [icon, label]) part.alpha = isUsed ? 1 : 0.5;
  const quality = g.text(
    translate(isGood ? 'network-good' : 'network-normal', 'capitalize'),
    28,
    isGood ? 0x42a828 : 0xffaa00,
  );
  quality.anchor.y = 0.5;
  quality.position.set(235, ROW.height / 2);
  shrink(quality, 115);
  const greenTick = g.sprite('misc-greenTick.png');
  greenTick.scale.set(0.5);
  greenTick.position.set(360, 25);
  greenTick.visible = isUsed;
  const row = new Container();
  row.addChild(g.rectangle(ROW.width, ROW.height, 'black', 1, 10), icon, label, quality, greenTick);
  return row;
}
