import type { GameId } from '../../wire/basics';
import { isGame } from '../GameType';
import { store } from '../store';

/** What runs beside a page. */
export interface Screen {
  /** True where notices scroll by. */
  news: boolean;
  /** Whether the session's socket is open; "kept" leaves it as it was. */
  info: 'on' | 'off' | 'kept';
  /** What the canvas does: it draws tables, rests, or is left as it is. */
  stage: 'game' | 'lobby' | 'untouched';
  /** True for a page that is open to somebody who is not logged in. */
  guests: boolean;
}

const LOBBY: Screen = { news: true, info: 'on', stage: 'lobby', guests: false };
const DOOR: Screen = { news: false, info: 'off', stage: 'untouched', guests: true };

/** The screens by the first word of the address, "#/gamelist/12". All others are pages of the lobby. */
const SCREENS: Record<string, Screen> = {
  '': DOOR,
  home: DOOR,
  init_profile: { ...DOOR, guests: false },
  gametable: { news: true, info: 'kept', stage: 'game', guests: false },
  lb_verifypin: { news: false, info: 'on', stage: 'untouched', guests: true },
  regist: DOOR,
  reset_pswd: DOOR,
  lb_verifycode: DOOR,
  lb_resetpw_setnew: DOOR,
  terms_service: { ...LOBBY, guests: true },
  privacy_policy: { ...LOBBY, guests: true },
};

/** The first word of the address; empty on the login page. */
export function screenName(): string {
  return location.hash.split('?')[0]?.split('/')[1] ?? '';
}

export function screenOf(): Screen {
  const name = screenName();
  return (Object.hasOwn(SCREENS, name) && SCREENS[name]) || LOBBY;
}

/** The club that the player is in. */
export const currentClub = () => store.get('cid') ?? 1;

/** The address of the games of the current club. */
export const lobbyRoute = () => `#/gamelist/${currentClub()}`;

/**
 * The address of the stakes and tournaments of the game that the player looked at last. Ludo has none: `otherwise`
 * takes its place.
 */
export function gameRoute(otherwise: GameId = 1): string {
  const gid = store.get('gid');
  return `#/gamepage/${gid && !isGame(gid, 'LudoKing') ? gid : otherwise}/0`;
}

/** Whether the login page is shown. */
export const atHome = () => ['', 'home'].includes(screenName());
