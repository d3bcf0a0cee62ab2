import type { GameId } from '../../wire/basics';
import { isGame } from '../GameType';
import { store } from '../store';

/** What runs beside a page. */
export interface Screen {
  /** Notices scroll by. */
  news: boolean;
  /** The session's socket; "kept": as it was before. */
  info: 'on' | 'off' | 'kept';
  /** The canvas draws tables, rests, or is left as it is. */
  stage: 'game' | 'lobby' | 'untouched';
  /** Open to somebody who is not logged in. */
  guests: boolean;
}

const LOBBY: Screen = { news: true, info: 'on', stage: 'lobby', guests: false };
const DOOR: Screen = { news: false, info: 'off', stage: 'untouched', guests: true };

/** By the first word of the address, "#/gamelist/12". All others are pages of the lobby. */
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

/** To its games. */
export const lobbyRoute = () => `#/gamelist/${currentClub()}`;

/** To the stakes and tournaments of the game that he looked at last. Ludo has none: `otherwise` takes its place. */
export function gameRoute(otherwise: GameId = 1): string {
  const gid = store.get('gid');
  return `#/gamepage/${gid && !isGame(gid, 'LudoKing') ? gid : otherwise}/0`;
}

/** On the login page. */
export const atHome = () => ['', 'home'].includes(screenName());
