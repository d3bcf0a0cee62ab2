import type { GameId } from '../../wire/basics';
import { GameType, isGame, USUAL_FORM } from '../GameType';
import { MAIN_CLUB } from '../ids';
import { store } from '../store';

/** What runs beside a page, and who may see it. */
export interface Screen {
  /** True where the operator's notices scroll by, and the web store's page of events is fetched ahead. */
  hasNotices: boolean;
  /** Whether the session's socket is open; "kept" leaves it as it was. */
  info: 'on' | 'off' | 'kept';
  /** What the canvas does: it draws tables, rests, or is left as it is. */
  stage: 'game' | 'lobby' | 'untouched';
  /** True for a page that is open to somebody who is not logged in. */
  isForGuests: boolean;
}

const LOBBY: Screen = { hasNotices: true, info: 'on', stage: 'lobby', isForGuests: false };
const BEFORE_LOGIN: Screen = { hasNotices: false, info: 'off', stage: 'untouched', isForGuests: true };

/** The screens by the first word of the address, "#/gamelist/12". All others are pages of the lobby. */
const SCREENS: Record<string, Screen> = {
  '': BEFORE_LOGIN,
  home: BEFORE_LOGIN,
  // A new player chooses his photo and name after the login, but before the session's socket opens.
  init_profile: { ...BEFORE_LOGIN, isForGuests: false },
  gametable: { hasNotices: true, info: 'kept', stage: 'game', isForGuests: false },
  // The session's socket is open at the PIN pad if the player has logged in. Guests may see the pad too.
  lb_verifypin: { hasNotices: false, info: 'on', stage: 'untouched', isForGuests: true },
  regist: BEFORE_LOGIN,
  reset_pswd: BEFORE_LOGIN,
  lb_verifycode: BEFORE_LOGIN,
  lb_resetpw_setnew: BEFORE_LOGIN,
  terms_service: { ...LOBBY, isForGuests: true },
  privacy_policy: { ...LOBBY, isForGuests: true },
};

/** The first word of the address; on the login page empty, or "home". */
export function screenName(): string {
  return location.hash.split('?')[0]?.split('/')[1] ?? '';
}

/** What runs beside the page that is shown. */
export function screenOf(): Screen {
  const name = screenName();
  return (Object.hasOwn(SCREENS, name) && SCREENS[name]) || LOBBY;
}

export const currentClub = () => store.get('cid') ?? MAIN_CLUB;

export const lobbyRoute = () => `#/gamelist/${currentClub()}`;

/**
 * The address of the page with the stakes or tournaments of the game that the player looked at last. `otherwise` takes
 * the place of ludo, which has no such page, and counts for a player who has not looked at any game yet.
 */
export function gameRoute(otherwise: GameId = GameType.Holdem1): string {
  const gid = store.get('gid');
  return `#/gamepage/${gid && !isGame(gid, 'LudoKing') ? gid : otherwise}/${USUAL_FORM}`;
}

export const isAtLogin = () => ['', 'home'].includes(screenName());
