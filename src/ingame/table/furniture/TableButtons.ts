import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import type { GameTableFunc } from '../../../app/contracts/inGame';
import { UIButton } from '../../Class/UIComponent/UIButton';
import { type TableLayout, tableLayout } from '../../Config/tableLayout';
import type { SeatedTable } from '../SeatedTable';

export type IconName = keyof TableLayout['buttons'];

interface Icon {
  picture: string;
  sound?: string;
  /** What it opens; where this edition has none, there is no button. */
  opens?: keyof GameTableFunc;
  isShown?(table: SeatedTable): boolean;
  press(table: SeatedTable): void;
}

const ICONS: Record<IconName, Icon> = {
  leaveTableIcon: {
    picture: 'btns-leaveRoom.png',
    opens: 'doLeaveRoomBtn',
    isShown: ({ joined, isTournament }) => joined && !isTournament,
    press(table) {
      $app.thisTable = table;
      $app.gameTableFunc.doLeaveRoomBtn();
    },
  },
  standUpIcon: {
    picture: 'btns-standUp.png',
    opens: 'doStandUpBtn',
    isShown: ({ seated, isTournament }) => seated && !isTournament,
    press(table) {
      $app.thisTable = table;
      $app.gameTableFunc.doStandUpBtn();
    },
  },
  liveScoreIcon: {
    picture: 'btns-liveScore.png',
    opens: 'showTourneyLiveScore',
    isShown: ({ isTournament }) => isTournament === 1,
    press(table) {
      if (table.joined && table.spectatorInfo) $app.gameTableFunc.showTourneyLiveScore(table);
    },
  },
  menuIcon: {
    picture: 'btns-menu.png',
    opens: 'showGameMenu',
    press: (table) => $app.gameTableFunc.showGameMenu(table),
  },
  handHistoryIcon: {
    picture: 'btns-handHistory.png',
    opens: 'showHandDetail',
    press: (table) => $app.gameTableFunc.showHandDetail(table),
  },
  emojiIcon: {
    picture: 'btns-emoji.png',
    isShown: ({ seated }) => seated,
    press: (table) => table.toggleEmojiPanel(),
  },
  minimizeIcon: {
    picture: 'btns-minimize.png',
    sound: 'minimizeSound',
    isShown: ({ collapsed }) => !collapsed,
    press: () => $app.collapseTables(),
  },
  maximizeIcon: {
    picture: 'btns-maximize.png',
    sound: 'maximizeSound',
    isShown: ({ collapsed }) => collapsed,
    press: ({ idx }) => $app.enlargeTable(idx),
  },
};

/** The buttons around the felt. */
export class TableButtons extends Container {
  private readonly buttons: { icon: Icon; button: UIButton }[] = [];

  constructor(private readonly table: SeatedTable) {
    super({ label: 'frmNavIcons' });
    const { buttons, buttonScale } = tableLayout();
    for (const name of Object.keys(ICONS) as IconName[]) {
      const icon = ICONS[name];
      if (icon.opens && !$app.gameTableFunc[icon.opens]) continue;
      const button = new UIButton(icon.picture, {
        name,
        parent: this,
        click: () => $app.playSound(icon.sound ?? 'open'),
        confirm: () => icon.press(table),
      });
      button.setPosition(buttons[name].x, buttons[name].y);
      button.setScale(name === 'maximizeIcon' ? 2 * buttonScale : buttonScale);
      this.buttons.push({ icon, button });
    }
    this.refresh();
  }

  /** The player sat down or stood up, the table has grown or shrunk. */
  refresh(): void {
    for (const { icon, button } of this.buttons) button.visible = icon.isShown?.(this.table) ?? true;
  }
}
