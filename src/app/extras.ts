import type { MyClubsInfo } from '../wire/http/lobby';
import { $app } from './app';
import type { Extras } from './contracts/extras';
import { MiniGameType } from './GameType';
import { listOf } from './lists';
import { onDemand } from './onDemand';
import { currentClub } from './pages/screens';
import { store } from './store';

/** Features that few players ever meet. Most of their code is fetched when it is first asked for. */
Object.assign($app, {
  toggleMiniGame,
  popUpGameTable: {},
  setMyGems: (balance) => store.set('myGems', balance),
  getMyGems: () => store.get('myGems') ?? 0,
  ...onDemand(['iniMiniGame'], () => import('./extras/miniGame')),
  ...onDemand(['getGemsAPI', 'openStorePopup', 'buyGems'], () => import('./extras/gemStore')),
  ...onDemand(['getAllProducts', 'buyProduct', 'restorePurchase'], () => import('./extras/deviceStore')),
  ...onDemand(['popUpNewGame', 'popUpLudo', 'popUpTournament'], () => import('./extras/popUpWindows')),
  ...onDemand(['iniSlider', 'setUiStage', 'setSlider'], () => import('../ingame/Class/UIComponent/verticalSlider')),
} satisfies Partial<Extras>);
Object.assign(
  $app.gameTableFunc,
  onDemand(['doAddGame'], () => import('./extras/addGamePopup')),
);

/** The session and the club for which the mini-game was last started. */
let playedFor = '';

/**
 * Starts the mini-game if `miniGame` is 1, unless the club offers none of its games; otherwise ends it. Without
 * `miniGame`, calls start and end it in turn.
 */
function toggleMiniGame({ miniGame }: MyClubsInfo, options?: object): void {
  const sessionAndClub = `${$app.getSid()} ${currentClub()}`;
  const supportedGames = BUILD_SETTINGS.miniGameSupportedGames ?? [
    MiniGameType.bigSmall,
    MiniGameType.oddEven,
    MiniGameType.highLow,
  ];
  const club = $app.clubInfo.getClubInfoById(currentClub());
  // The `permission` of a club lists the games that it offers.
  const isAllowed = !club || listOf(club.permission).some((gid) => supportedGames.includes(Number(gid)));
  const isWanted = Number(miniGame ?? !$app.minigameInstance) === 1 && isAllowed;
  if (!isWanted || playedFor !== sessionAndClub) $app.destroyMiniGame?.();
  // The launch can rule the mini-game out, with an `mg` of 0.
  if (!isWanted || $app.minigameInstance || !Number($app.mg)) return;
  playedFor = sessionAndClub;
  void $app.iniMiniGame(options);
}
