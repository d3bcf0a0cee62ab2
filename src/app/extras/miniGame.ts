import { safeAddress } from '../addresses';
import { $app } from '../app';
import type { MiniGame } from '../contracts/extras';
import { con } from '../log';
import { currentClub } from '../pages/screens';
import { isLoggedIn, sessionFields } from '../session/sessionIds';
import { store } from '../store';
import { getDefaultLanguage, translate } from '../texts/texts';
import './miniGame.css';

declare global {
  /** The library of the mini-game, once it has come. `destroy` tells whether it has closed the game. */
  var minigame_lib: { init(settings: object): MiniGame | undefined; destroy(): boolean } | undefined;
}

Object.assign($app, { destroyMiniGame, updateMiniGameLanguage, minigamePositionAdjustment });
window.addEventListener('resize', minigamePositionAdjustment);

/** Whether the mini-game is to run, which may change while its library is on the way. */
let isWanted = false;

/** Starts the mini-game, whose ball floats above the lobby, if the launch wants it (`mg`); false when none runs. */
export async function iniMiniGame(options: object = {}): Promise<MiniGame | false> {
  if (!Number($app.mg) || !isLoggedIn()) return false;
  isWanted = true;
  await loadLibrary();
  if (!isWanted || !globalThis.minigame_lib) return false;
  try {
    $app.minigameInstance ??= globalThis.minigame_lib.init(settings(options));
  } catch (error) {
    con('The mini-game does not start', error);
  }
  minigamePositionAdjustment();
  return $app.minigameInstance ?? false;
}

/** Ends the mini-game; false when none was running, or its library has not closed it. */
function destroyMiniGame(): boolean {
  isWanted = false;
  const isOver = Boolean($app.minigameInstance && globalThis.minigame_lib?.destroy());
  if (isOver) $app.minigameInstance = undefined;
  return isOver;
}

const DRAG_TO_MOVE = 'LB_03289';

const texts = () => ({ headerText: translate(DRAG_TO_MOVE, 'upper'), closeButtonText: translate('close', 'upper') });

/** Translates the texts around the mini-game. Its page keeps the language that it began with. */
function updateMiniGameLanguage(): void {
  if ($app.minigameInstance) Object.assign($app.minigameInstance, texts());
}

/**
 * What the library of the mini-game wants to know at the start. What "d" means as `uiType`, and 3 as `jumpAnimation`,
 * only the mini-game knows.
 */
function settings(options: { plugin?: object[] }): object {
  const { _sessid, sid } = sessionFields();
  const language = getDefaultLanguage();
  const query = new URLSearchParams({
    sessionId: _sessid,
    sid,
    uCId: String(currentClub()),
    uiType: 'd',
    uId: String(store.get('gameUser')?.userID),
    lang: language === 'tw' ? 'zh' : language,
  });
  const { miniGameURL, miniGameCanSelectClub, miniGameSupportedGames: filterClubs } = BUILD_SETTINGS;
  // The library calls the function `clubList` to read the clubs. `filterClubs` holds the numbers of the mini-games.
  const clubs = {
    mod: 'club',
    clubList: $app.clubInfo.getClubInfo,
    filterClubs,
    name: translate('clubs', 'capitalize'),
  };
  return {
    url: miniGameURL + query,
    ...{ bgcolor: 'transparent', jumpAnimation: 3, zIndex: 18040, diameter: 70 },
    ...texts(),
    ...options,
    plugin: [...(options.plugin ?? []), ...(miniGameCanSelectClub ? [clubs] : [])],
  };
}

let library: Promise<unknown> | undefined;

/**
 * Loads the library, which is code from elsewhere: only from a `safeAddress`, and only with the digest of the settings,
 * where they name one. After a failed download, the next call tries again.
 */
function loadLibrary(): Promise<unknown> {
  library ??= new Promise((resolve) => {
    const src = safeAddress(BUILD_SETTINGS.miniGameLibURL, location.href);
    if (!src) return resolve(undefined);
    const { miniGameLibDigest: integrity } = BUILD_SETTINGS;
    const script = Object.assign(document.createElement('script'), { src, onload: resolve });
    script.onerror = () => {
      library = undefined;
      script.remove();
      resolve(undefined);
    };
    if (integrity) Object.assign(script, { integrity, crossOrigin: 'anonymous' });
    document.head.append(script);
  });
  return library;
}

/** Puts the ball above the right end of the footer, or near the page's lower right corner where there is none. */
function minigamePositionAdjustment(): void {
  const ball = $app.minigameInstance?.ball;
  if (!ball) return;
  const { width, height } = ball.getBoundingClientRect();
  const body = document.body.getBoundingClientRect();
  const footer = document.querySelector('#mainNavFooter:not([hidden])')?.getBoundingClientRect();
  const left = footer ? footer.width - width - 35 : body.width - width - 70;
  const top = footer ? footer.top - height : body.height - height - 40;
  Object.assign(ball.style, { left: `${Math.max(left, 0)}px`, top: `${Math.max(top, 0)}px` });
}
