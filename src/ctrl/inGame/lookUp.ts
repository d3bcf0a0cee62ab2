import { $app } from '../../app/app';
import type { GameTableFunc } from '../../app/contracts/inGame';
import { showNotice } from '../../app/dialogs/notices';
import { withProgress } from '../../app/dialogs/progress';
import { onDemand } from '../../app/onDemand';

/** What a player looks up or sets at a table. Each is fetched when he first asks for it. */
Object.assign($app.gameTableFunc, {
  showHandDetail: async (table) => (await fetched(import('./history/handDetail')))?.showHandDetail(table),
  showLiveScore: async (table) => (await fetched(import('./score/liveScore')))?.showLiveScore(table),
  showGameInfo: async (gameId, tab) => (await fetched(import('./info/gameInfo')))?.showGameInfo(gameId, tab),
  showTableSettings: async (told) => (await fetched(import('./info/tableSettings')))?.showTableSettings(told),
  showGameSettings: async (table) => (await fetched(import('../settings/gameSettings')))?.showGameSettings(table),
  showVideoPlayer: async (clip, title) =>
    (await fetched(import('./profile/videoPlayer')))?.showVideoPlayer(clip, title),
  ...onDemand(['showPlayerProfile'], () => import('./profile/playerProfile')),
} satisfies Partial<GameTableFunc>);

const fetched = <Module>(module: Promise<Module>) =>
  withProgress(module).catch(() => showNotice({ msg: 'Network unstable', class: 'warn' }) as undefined);
