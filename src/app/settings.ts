import type { GameId } from '../wire/basics';
import { $app, type App, AppType } from './app';
import { ALL_IN_OR_FOLD, GameType, gamesOf, TourneyKind, USUAL_FORM } from './GameType';
import { lgParamSetting } from './start/launchFlags';

declare module './app' {
  interface App {
    /** True when the client's log (`con`) writes to the console, and the canvas has its tools for developers. */
    debug: boolean;
    /** "prod", or "loc" for a service on the own machine. */
    env: string;
    /** True when logins go to the endpoint for apps, if `env` is "prod". */
    appLogin: boolean;
    /** The date that the version page shows. */
    release_date: string;
    /** The id of the app in the device's app store. */
    id: string;
    /** The operator's name on the legal pages. */
    entityName: string;
    /** The operator's country on the legal pages. */
    entityLoc: string;
    /** The number of the operator's registration on the legal pages. */
    entityRegNo: string;
    /** The service's web domain on the legal pages. */
    domainURL: string;
    /** The date of the privacy policy and of the terms. */
    policyDate: string;

    /** Where the client runs: "pwa" installed on the home screen, "browser", or the mode of the app around it. */
    appMode: string;
    /** The kind of device: a phone or any device with Android, an iPad, or a computer. */
    deviceType: 'mobile' | 'realIpad' | 'browserIpad';
    /** "0" when this launch goes without the mini-game. */
    mg: string;

    /** The currency on the canvas, until the player's own is known. */
    currencyCode: string;
    /** The languages to choose from: code and name. */
    langs: Record<string, string>;
    /** True in editions with clubs, whose lists write the number of a table without a "#". */
    isClubMode: boolean;
    /** In spite of its name, true when the login page has a link for players who have forgotten their password. */
    createAccount: boolean;

    /** The style of the amount beside the slider of `iniSlider`. */
    fontStyle: typeof fontStyle;

    /** The tiles of the lobby's first group, "Top Trending Games". */
    trendingGames: readonly LobbyGameTile[];
    pokerGames: readonly LobbyGameTile[];
    bankerGames: readonly LobbyGameTile[];
    /** The tiles of 13 cards and of the games for one pot, which players know as "round robin". */
    roundRobinGames: readonly LobbyGameTile[];
    /** The tiles of ludo, and of the tournaments of domino qq. */
    specialGames: readonly LobbyGameTile[];
    /** The code of the flag that stands for a currency. */
    currencyFlag: Readonly<Record<string, string>>;
  }
}

/** A tile by which the player chooses a game, or its tournaments. */
export interface LobbyGameTile {
  gid: GameId;
  /** The text key of the title. */
  title: string;
  /** 1 when the tile leads to the all-in-or-fold tables of the game. */
  aof: 0 | 1;
  /** What the tile leads to: stakes for a quick seat, or tournaments. */
  showArea: 'quick' | 'tourney';
  /** The kind of tournament that the tile leads to, by the numbers of `TourneyKind`; 0 for cash tables. */
  tourneyType: 0 | 2 | 3;
  /** The name of the picture's file, behind the prefix of the language. */
  img: string;
  /** The prefixes of the picture's file: for Indonesian, and for all other languages. */
  langPrefix: { id: string; en: string };
}

export interface Device {
  /** The device's id; empty until the native shell has told it. */
  uuid: string;
  model: string;
  platform: 'iOS' | 'Android';
}

/** The device, as the native shell has told it. */
export const device: Device = { uuid: '', model: '', platform: 'iOS' };

const fontStyle = {
  fontFamily: 'Arial',
  fontSize: 24,
  fontStyle: 'italic',
  fontWeight: 'bold',
  fill: '#F7EDCA',
  stroke: { color: '#4a1850', width: 5 },
  dropShadow: { color: '#000000', angle: Math.PI / 6, distance: 6 },
} as const;

/**
 * Whether tables have the larger canvas: on iPads and in desktop browsers, but not on phones and Android's tablets. A
 * Mac counts as a desktop, since its browsers name the platform "MacIntel".
 */
export function isTablet({ platform, userAgent } = navigator): boolean {
  return ['iPhone', 'iPad', 'iPod', 'Mac OS', 'Android'].includes(platform)
    ? /iPad/i.test(userAgent)
    : !/iPhone|iPod|Android/i.test(userAgent);
}

const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];

/** The names of the cards by number: each suit begins a new hundred, in which the ace is 1 and the king 13. */
function cards(suits: readonly string[], nameOf: (suit: string, rank: string, place: number) => string) {
  return Object.fromEntries(
    suits.flatMap((suit, s) => RANKS.map((rank, r) => [s * 100 + r + 1, nameOf(suit, rank, s * 13 + r + 1)])),
  );
}

/** Makes a tile of the lobby; `LobbyGameTile` explains its fields. */
function tile(gid: GameId, title: string, aof: 0 | 1 = USUAL_FORM, tourneyType: 0 | 2 | 3 = 0): LobbyGameTile {
  return {
    gid,
    title: `lobbyGameTitle${title}`,
    aof,
    showArea: tourneyType ? 'tourney' : 'quick',
    tourneyType,
    img: `g${gid}-${aof}-${tourneyType}.png`,
    langPrefix: { id: 'id_', en: 'intl_' },
  };
}

/** The currencies whose flag is that of the country they are named after. Cuba's peso is "CU" here, not "CUP". */
const CURRENCIES =
  'USD DZD AOA ARS AMD AWG AZM BSD BHD BDT BBD BYR BZD BMD BTN BOB BAM BWP BRL BND BIF KHR CAD CVE KYD CLP COP CDF ' +
  'NZD CRC CU CZK DJF DOP EGP ERN ETB FJD GMD GEL GHS GIP GTQ GNF GYD HTG HNL HKD HUF ISK INR IDR ILS JMD JPY JOD ' +
  'KZT KES KRW KWD KGS LAK LBP LSL LRD LYD CHF MOP MGA MWK MYR MVR MRO MUR MXN MDL MNT MAD MZM NAD NPR NIO NGN NOK ' +
  'OMR PKR PAB PGK PYG PEN PHP PLN QAR ROL RUB RWF WST STD SAR SCR SLL SGD SBD ZAR LKR SRG SZL SEK TWD TJS TZS THB ' +
  'TOP TTD TND TRY TMT UGX UAH AED UYU UZS VUV VEB VND YER ZMK ZWD';

/**
 * The codes of the flags by currency. Some pictures show another flag than their code says: "VA" that of the European
 * Union, "UI" Antigua's, "TV" Australia's, "GL" Denmark's, "WL" the British one, "WF" French Polynesia's, "E2" that of
 * Curaçao.
 */
const currencyFlag = {
  ...Object.fromEntries(CURRENCIES.split(' ').map((code) => [code, code.slice(0, 2)])),
  EUR: 'VA',
  XCD: 'UI',
  AUD: 'TV',
  XOF: 'TG',
  XAF: 'GA',
  RMB: 'CN',
  DKK: 'GL',
  GBP: 'WL',
  XPF: 'WF',
  NID: 'IQ',
  ANG: 'E2',
};

/**
 * Copies the settings of this installation to `$app`. It runs again when the chosen server line brings settings of its
 * own.
 */
export function applyBuildSettings(): void {
  Object.assign($app, {
    debug: BUILD_SETTINGS.debug,
    env: BUILD_SETTINGS.env,
    appLogin: BUILD_SETTINGS.isAppLogin,
    version: BUILD_SETTINGS.clientVersion,
    forceUpdateVersion: BUILD_SETTINGS.forceUpdateVersion,
    domainURL: BUILD_SETTINGS.domainURL || location.hostname,
  } satisfies Partial<App>);
}

const isIpad = isTablet();

applyBuildSettings();
Object.assign($app, {
  release_date: '16 Jan 2024',
  id: 'velkar.app',
  appType: AppType.club,
  appModelName: 'Orvanta',
  currencyCode: 'IDR',
  entityName: '',
  entityLoc: '',
  entityRegNo: '',
  policyDate: '19 Jan 2021',
  langs: { en: 'English (U.S.)', id: 'Bahasa Indonesia' },

  velkarmode: true,
  isClubMode: true,
  lobbyDecimal: 0,
  createAccount: true,
  isPokerOnly: false,
  lgParamSetting: lgParamSetting(new URLSearchParams(location.search).get('lg') ?? '0'),

  isIpad: isIpad ? 1 : 0,
  canvasWidth: isIpad ? 2048 : 1080,
  canvasHeight: isIpad ? 2732 : 1920,
  fps: 30,
  actualSize: false,
  mainColor: '0x06abeb',
  fontStyle,

  pokerGameIds: gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10', 'BankerPoker', 'PokerCeme'),
  cemeGameIds: gamesOf('PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ'),
  tableGameIds: gamesOf(
    'Masuk2',
    'ggniu',
    'Masuk5',
    'Masuk7',
    'Masuk8',
    'Masuk9',
    'Masuk11',
    'PotCeme',
    'RotatingBankerCeme',
    'FixedBankerCeme',
    'DominoQQ',
    'BankerPoker',
    'PokerCeme',
  ),

  trendingGames: [
    tile(GameType.Holdem1, 'Holdem'),
    tile(GameType.DominoQQ, 'DominoQQ'),
    tile(GameType.RotatingBankerCeme, 'CemeBankerTurn'),
    tile(GameType.FixedBankerCeme, 'CemeBanker'),
  ],
  pokerGames: [
    tile(GameType.Holdem1, 'HoldemAoF', ALL_IN_OR_FOLD),
    tile(GameType.Holdem6, '6Plus'),
    tile(GameType.Holdem3, 'Omaha'),
    tile(GameType.Holdem6, '6PlusAoF', ALL_IN_OR_FOLD),
    tile(GameType.Holdem1, 'HoldemMTT', USUAL_FORM, TourneyKind.mtt),
    // Players read "XPnG" for an "spng".
    tile(GameType.Holdem1, 'HoldemXpng', USUAL_FORM, TourneyKind.spng),
  ],
  bankerGames: [tile(GameType.BankerPoker, 'PokerBanker')],
  roundRobinGames: [
    tile(GameType.Masuk11, 'Cards13'),
    tile(GameType.PotCeme, 'Ceme'),
    tile(GameType.PokerCeme, 'PokerPot'),
  ],
  specialGames: [
    tile(GameType.LudoKing, 'LudoKing'),
    tile(GameType.DominoQQ, 'DqqMTT', USUAL_FORM, TourneyKind.mtt),
    tile(GameType.DominoQQ, 'DqqXPNG', USUAL_FORM, TourneyKind.spng),
  ],

  cardAlias: {
    ...cards(['AceSpade', 'heart', 'clubs', 'diamond'], (suit, rank) => `${suit}_${rank}`),
    401: 'joker_black',
    402: 'joker_red',
  },
  // The pictures of the classic cards have numbers from 1 to 52, with the diamonds first and the spades last.
  normalCardAlias: cards(['spade', 'heart', 'club', 'diamond'], (suit, rank, place) => {
    const number = ((place - 1) % 13) + 1 + ['diamond', 'club', 'heart', 'spade'].indexOf(suit) * 13;
    return `${number}${suit}${rank}`;
  }),
  currencyFlag,

  mg: '1',
  lines: [],
  gameHtmlPath: '',
} satisfies Partial<App>);
