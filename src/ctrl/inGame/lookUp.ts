import { $app } from '../../app/app';
import type { GameTableFunc } from '../../app/contracts/inGame';
import { fetchPart, onDemand } from '../../app/onDemand';

/** What a player looks up or sets at a table. The code for each is fetched when he first asks for it. */
Object.assign($app.gameTableFunc, {
  showHandDetail: async (table) => (await fetchPart(import('./history/handDetail')))?.showHandDetail(table),
  showLiveScore: async (table) => (await fetchPart(import('./score/liveScore')))?.showLiveScore(table),
  showGameInfo: async (gameId, tab) => (await fetchPart(import('./info/gameInfo')))?.showGameInfo(gameId, tab),
  showTableSettings: async (settings) => (await fetchPart(import('./info/tableSettings')))?.showTableSettings(settings),
  showGameSettings: async (table) => (await fetchPart(import('../settings/gameSettings')))?.showGameSettings(table),
  showVideoPlayer: async (clip, title) =>
    (await fetchPart(import('./profile/videoPlayer')))?.showVideoPlayer(clip, title),
  // A profile comes without the progress overlay that the others show.
  ...onDemand(['showPlayerProfile'], () => import('./profile/playerProfile')),
} satisfies Partial<GameTableFunc>);
