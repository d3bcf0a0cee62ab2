import type { GameId } from '../wire/basics';
import type { BuildSettings, LgParamSetting, LineHosts } from '../wire/settings';

/** The editions of the client by name. This one is `club`; the rules of the others stand beside its own. */
export const AppType = {
  /** The edition in the app stores. */
  store: 1,
  /** The edition in which a player's profile doesn't tell his name. */
  anonymous: 4,
  club: 6,
} as const;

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
  /** A second version number: the service can demand a newer one. */
  forceUpdateVersion: string;
  /** The client's name, as players read it. */
  appModelName: string;
  /** The edition that runs, one of `AppType`. */
  appType: number;
  /** True in the editions with the layouts and rules of this client; false in the older family of editions. */
  velkarmode: boolean;
  /** The features that a launch may switch. */
  lgParamSetting: LgParamSetting;
  /** True when clubs offer nothing but the hold'em family and banker poker. */
  isPokerOnly: boolean;
  /** True when the tutorials are those that come with the client, not those of the tutorial site. */
  internalTutorial?: boolean;
  /**
   * The number of decimals with which the lobby writes credits, and to which it cuts stakes. With 0, stakes keep the
   * decimals that they have.
   */
  lobbyDecimal: number;

  /** 1 for the tablet canvas, which desktop browsers get too. */
  isIpad: 0 | 1;
  canvasWidth: number;
  canvasHeight: number;
  fps: number;
  /** True when the canvas is not fitted to the window. */
  actualSize: boolean;
  /** The colour of the texts on the canvas that stand out, such as the one that tells what a table waits for. */
  mainColor: string;

  lines: ServerLine[];
  currentNetwork: ServerLine;
  /** The address to which sockets connect, on the line in use. */
  gameServerUrl: string;
  /** The address of the API host and its files, on the line in use. */
  gameApiServer: string;
  /** The address of most requests to the API host, on the line in use. */
  gameApiUrl: string;
  /** The address of the client's own files; empty when they lie beside the entry page. */
  gameHtmlPath: string;

  /** The games that count as poker: the hold'em family, banker poker and poker pot. */
  pokerGameIds: readonly GameId[];
  /** The games that are played with dominoes. */
  cemeGameIds: readonly GameId[];
  /**
   * The masuk family, ggniu, the games with dominoes, banker poker and poker pot: the dialog for buying chips writes
   * their `forcedBet` in a short form.
   */
  tableGameIds: readonly GameId[];
  /** The names of the cards' pictures in the styled decks, by the card's number. */
  cardAlias: Readonly<Record<number, string>>;
  /** The names of the cards' pictures in the classic deck, by the card's number. */
  normalCardAlias: Readonly<Record<number, string>>;
}

/** A pair of hosts through which the client reaches the service. */
export interface ServerLine {
  idx: number;
  url: LineHosts;
  /** The milliseconds that the API host took in the last speed test; null until it has answered one. */
  ms: number | null;
  /** The milliseconds that the last round trip on a table's socket took. */
  ws?: number;
}

declare global {
  /** The settings of this installation, from `build_settings.js`. */
  var BUILD_SETTINGS: BuildSettings;
}

/**
 * The parts of `$app` that are there from the start, since several modules fill each of them, in any order:
 * `Object.assign($app.gameTableFunc, { … })`.
 */
const shared = { routes: {}, gameTableFunc: {} };

export const $app = shared as App;
