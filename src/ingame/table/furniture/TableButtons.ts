import { $app } from '../../../app/app';
import type { SeatedTable } from '../SeatedTable';
import { frameIcons, type Icon, type IconName, Icons } from './Icons';

const ICONS: Record<IconName, Icon<SeatedTable>> = {
  ...frameIcons,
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
};

/** Until the player may change the line again (ms). */
const NETWORK_REST = 10_000;

/** The buttons around the felt. */
export class TableButtons extends Icons<SeatedTable> {
  constructor(table: SeatedTable) {
    super(table, ICONS);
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
