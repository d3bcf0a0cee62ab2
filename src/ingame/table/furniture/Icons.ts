import { Container, type PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import type { OpenTable } from '../../../app/contracts/table';
import { DOUBLE_TAP_MS } from '../../../app/doubleTap';
import { whenMeant } from '../../Class/UIComponent/press';
import { UIButton } from '../../Class/UIComponent/UIButton';
import { type TableLayout, tableLayout } from '../../Config/tableLayout';

export type IconName = keyof (TableLayout['buttons'] & TableLayout['defaultButtons']);

export interface Icon<Table> {
  picture: string;
  sound?: string;
  /**
   * True when another icon stands in this one's place while it is gone: the second tap of a double tap there doesn't
   * mean it.
   */
  sharesPlace?: true;
  isShown?(table: Table): boolean;
  press(table: Table): void;
}

/** The icons of every table on the canvas, whatever is played there. */
export const frameIcons = {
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

/** The round buttons in the corners of a table. */
export class Icons<Table> extends Container {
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
      button.setScale(name === 'maximizeIcon' ? 2 * buttonScale : buttonScale);
      this.buttons.push({ name, icon, button, renew });
    }
    this.refresh();
  }

  /** Shows the icons that fit the table as it is now: its player sits or stands, and it is large or small. */
  refresh(): void {
    for (const { icon, button, renew } of this.buttons) {
      const isShown = icon.isShown?.(this.table) ?? true;
      if (icon.sharesPlace && isShown && !button.visible) renew();
      button.visible = isShown;
    }
  }
}
