import { Container, type PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import type { OpenTable } from '../../../app/contracts/table';
import { DOUBLE_TAP_MS } from '../../../app/doubleTap';
import { whenMeant } from '../../Class/UIComponent/press';
import { UIButton } from '../../Class/UIComponent/UIButton';
import { type TableLayout, tableLayout } from '../../Config/tableLayout';

export type IconName = keyof (TableLayout['buttons'] & TableLayout['defaultButtons']);

/** A round button in a corner of a table: its picture, and what it does. */
export interface Icon<Table> {
  picture: string;
  /** The sound of a tap, if it is not the usual one. */
  sound?: string;
  /**
   * True for an icon that takes turns with another one in the same place. For a moment after it appears it ignores
   * taps: they may be the second half of a double tap on the other icon.
   */
  sharesPlace?: true;
  /** Whether the icon fits the table as it is now. An icon without this function always shows. */
  isShown?(table: Table): boolean;
  press(table: Table): void;
}

/** The icons that the tables of card games and domino share with video poker. */
export const commonIcons = {
  leaveTableIcon: {
    picture: 'btns-leaveRoom.png',
    isShown: ({ joined, isTournament }) => joined && !isTournament,
    press: (table) => $app.gameTableFunc.doLeaveRoomBtn(table),
  },
  menuIcon: {
    picture: 'btns-menu.png',
    press: (table) => $app.gameTableFunc.showGameMenu(table),
  },
  minimizeIcon: {
    picture: 'btns-minimize.png',
    sound: 'minimizeSound',
    sharesPlace: true,
    isShown: ({ collapsed }) => !collapsed,
    press: () => $app.collapseTables(),
  },
  maximizeIcon: {
    picture: 'btns-maximize.png',
    sound: 'maximizeSound',
    sharesPlace: true,
    isShown: ({ collapsed }) => collapsed,
    press: ({ idx }) => $app.enlargeTable(idx),
  },
} satisfies Record<string, Icon<OpenTable & { joined: boolean; collapsed: boolean }>>;

export class Icons<Table> extends Container {
  /** The icons with their buttons. `renew` makes a button that has just appeared ignore taps for a moment. */
  protected readonly buttons: { name: string; icon: Icon<Table>; button: UIButton; renew(): void }[] = [];

  constructor(
    protected readonly table: Table,
    icons: { [Name in IconName]?: Icon<Table> },
  ) {
    super({ label: 'frmNavIcons' });
    const { buttons, defaultButtons, buttonScale } = tableLayout();
    const places: Partial<Record<IconName, PointData>> = $app.velkarmode ? buttons : defaultButtons;
    for (const [name, place] of Object.entries(places)) {
      const icon = icons[name as IconName];
      if (!icon) continue;
      const { renew, click, confirm } = whenMeant(() => icon.press(table), DOUBLE_TAP_MS);
      const button = new UIButton(icon.picture, {
        name,
        parent: this,
        click() {
          $app.playSound(icon.sound ?? 'open');
          click();
        },
        confirm,
      });
      button.setPosition(place.x, place.y);
      // The icon that enlarges a table shows only while the table is drawn at half its size.
      button.setScale(name === 'maximizeIcon' ? 2 * buttonScale : buttonScale);
      this.buttons.push({ name, icon, button, renew });
    }
    this.refresh();
  }

  refresh(): void {
    for (const { icon, button, renew } of this.buttons) {
      const isShown = icon.isShown?.(this.table) ?? true;
      if (icon.sharesPlace && isShown && !button.visible) renew();
      button.visible = isShown;
    }
  }
}
