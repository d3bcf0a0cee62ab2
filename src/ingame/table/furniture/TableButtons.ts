import { $app } from '../../../app/app';
import type { GameTable } from '../GameTable';
import { commonIcons, type Icon, type IconName, Icons } from './Icons';

interface ButtonedTable extends GameTable {
  collapsed: boolean;
  toggleNetworkMenu(): unknown;
  toggleEmojiPanel(): void;
}

const HAND_RANKS_TAB = 0;

const ICONS: Record<IconName, Icon<ButtonedTable>> = {
  ...commonIcons,
  standUpIcon: {
    picture: 'btns-standUp.png',
    isShown: ({ seated, isTournament }) => seated && !isTournament,
    press: (table) => $app.gameTableFunc.doStandUpBtn(table),
  },
  liveScoreIcon: {
    picture: 'btns-liveScore.png',
    isShown: ({ isTournament }) => isTournament === 1 || !$app.velkarmode,
    press(table) {
      // The live score lists the spectators, whom `spectatorInfo` names.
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
    press: ({ gameId }) => void $app.gameTableFunc.showGameInfo(gameId, HAND_RANKS_TAB),
  },
  handHistoryIcon: {
    picture: 'btns-handHistory.png',
    press: (table) => $app.gameTableFunc.showHandDetail(table),
  },
  emojiIcon: {
    picture: 'btns-emoji.png',
    isShown: ({ seated }) => seated,
    press: (table) => table.toggleEmojiPanel(),
  },
};

/** The time after a change of the server line until the player may change it again. */
const NETWORK_REST_MS = 10_000;

/** The round buttons of a table with seats. */
export class TableButtons extends Icons<ButtonedTable> {
  constructor(table: ButtonedTable) {
    super(table, ICONS);
  }

  /** Disables the network button for a while: every change of the server line connects all tables anew. */
  pauseNetworkButton(): void {
    const button = this.buttons.find(({ name }) => name === 'networkIcon')?.button;
    if (!button) return;
    button.enable = false;
    this.table.scope.after(NETWORK_REST_MS, () => {
      button.enable = true;
    });
  }
}
