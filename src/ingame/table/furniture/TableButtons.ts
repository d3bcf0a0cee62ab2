import { Container, type PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import type { GameTableFunc } from '../../../app/contracts/inGame';
import { UIButton } from '../../Class/UIComponent/UIButton';
import { type TableLayout, tableLayout } from '../../Config/tableLayout';
import type { SeatedTable } from '../SeatedTable';

export type IconName = keyof (TableLayout['buttons'] & TableLayout['defaultButtons']);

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
    isShown: ({ isTournament }) => isTournament === 1 || !$app.velkarmode,
    press(table) {
      if (!table.joined || !table.spectatorInfo) return;
      if (table.isTournament) $app.gameTableFunc.showTourneyLiveScore(table);
      else $app.gameTableFunc.showLiveScore(table);
    },
  },
  networkIcon: {
    picture: 'btns-network.png',
    press: (table) => void table.toggleNetworkMenu(),
  },
  infoIcon: {
    picture: 'btns-info.png',
    opens: 'showGameInfo',
    press: ({ gameId }) => void $app.gameTableFunc.showGameInfo(gameId, 0),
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

/** Until the player may change the line again (ms). */
const NETWORK_REST = 10_000;

/** The buttons around the felt. */
export class TableButtons extends Container {
  private readonly buttons: { name: string; icon: Icon; button: UIButton }[] = [];

  constructor(private readonly table: SeatedTable) {
    super({ label: 'frmNavIcons' });
    const { buttons, defaultButtons, buttonScale } = tableLayout();
    const places: Partial<Record<IconName, PointData>> = $app.velkarmode ? buttons : defaultButtons;
    for (const [name, place] of Object.entries(places)) {
      const icon = ICONS[name as IconName];
      if (icon.opens && !$app.gameTableFunc[icon.opens]) continue;
      const button = new UIButton(icon.picture, {
        name,
        parent: this,
        click: () => $app.playSound(icon.sound ?? 'open'),
        confirm: () => icon.press(table),
      });
      button.setPosition(place.x, place.y);
      button.setScale(name === 'maximizeIcon' ? 2 * buttonScale : buttonScale);
      this.buttons.push({ name, icon, button });
    }
    this.refresh();
  }

  /** The player sat down or stood up, the table has grown or shrunk. */
  refresh(): void {
    for (const { icon, button } of this.buttons) button.visible = icon.isShown?.(this.table) ?? true;
  }

  /** Every change of line connects all tables anew: not too often. */
  restNetwork(): void {
    const button = this.buttons.find(({ name }) => name === 'networkIcon')?.button;
    if (!button) return;
    button.enable = false;
    this.table.scope.after(NETWORK_REST, () => {
      button.enable = true;
    });
  }
}
