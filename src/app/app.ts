import type { GameId } from '../wire/basics';
import type { BuildSettings, LgParamSetting, LineHosts } from '../wire/settings';

/**
 * `$app`, through which the parts of the client reach one another. Here stands what is known before any of them runs.
 * Each service adds its own and fills it when it loads:
 *
 *     declare module './app' {
 *       interface App { infoService: InfoService }
 *     }
 *     $app.infoService = { connect, disconnect, checkConnection };
 */
export interface App {
  version: string;
  forceUpdateVersion: string;
  /** The name that players read. */
  appModelName: string;
  /** The edition, 6, and its family of layouts, true: where a rule asks for them. */
  appType: number;
  velkarmode: boolean;
  /** Features that a launch may switch. */
  lgParamSetting: LgParamSetting;
  /** Clubs offer nothing but the poker games. */
  isPokerOnly: boolean;
  /** The tutorials are those that come with the client, not those of the tutorial site. */
  internalTutorial?: boolean;
  /** Decimals of amounts in the lobby. */
  lobbyDecimal: number;

  /** 1: the tablet canvas, which desktop browsers get too. */
  isIpad: 0 | 1;
  canvasWidth: number;
  canvasHeight: number;
  /** Frames a second. */
  fps: number;
  /** The canvas is not fitted to the window. */
  actualSize: boolean;
  /** Text colour on the canvas. */
  mainColor: string;

  /** All server lines, and the one in use. */
  lines: ServerLine[];
  currentNetwork: ServerLine;
  /** Made from the line in use: sockets; files of the API host; its requests; the client's own files. */
  gameServerUrl: string;
  gameApiServer: string;
  gameApiUrl: string;
  gameHtmlPath: string;

  /** Games by kind. */
  pokerGameIds: readonly GameId[];
  cemeGameIds: readonly GameId[];
  tableGameIds: readonly GameId[];
  /** Pictures of the cards by alias: styled, and classic. */
  cardAlias: Readonly<Record<number, string>>;
  normalCardAlias: Readonly<Record<number, string>>;
}

export interface ServerLine {
  /** Its place in the list. */
  idx: number;
  url: LineHosts;
  /** Last answer time; null: none yet. */
  ms: number | null;
  /** Last round trip of a table's socket. */
  ws?: number;
}

declare global {
  /** Set by the script beside the entry page. */
  var BUILD_SETTINGS: BuildSettings;
}

/** These are filled by several modules each, in any order: `Object.assign($app.gameTableFunc, { … })`. */
const shared = { routes: {}, gameTableFunc: {} };

export const $app = shared as App;
