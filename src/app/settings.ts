import type { GameId } from '../wire/basics';
import type { LgParamSetting } from '../wire/settings';
import { $app } from './app';

declare module './app' {
  interface App {
    /** Keeps `con` talking. */
    debug: boolean;
    env: string;
    /** Logins go to the endpoint for apps. */
    appLogin: boolean;
    cacheVersion: string;
    traceUrl: string;
    /** Shown on the version page. */
    release_date: string;
    /** The application in the device's store. */
    id: string;
    /** For the legal pages. */
    entityName: string;
    entityLoc: string;
    entityRegNo: string;
    domainURL: string;
    policyDate: string;

    /** Where the client runs: "pwa" installed on the home screen, "browser", or the mode of the app around it. */
    appMode: string;
    /** A phone, a tablet, or a desktop browser. */
    deviceType: 'mobile' | 'realIpad' | 'browserIpad';
    /** "0": the launch does without the mini-game. */
    mg: string;

    /** Currency on the canvas, until the player's own is known. */
    currencyCode: string;
    /** Languages to choose from: code and name. */
    langs: Record<string, string>;
    /** After a login the lobby opens the club's games. */
    isClubMode: boolean;
    /** The login page leads to a forgotten password. */
    createAccount: boolean;
    /** Amounts are written with thousands separators, and with their decimals. */
    thousandSeparator: boolean;
    displayDecimal: boolean;
    throwEmojiType: 'spine' | 'sprite';
    /** The canvas keeps its size and the page scrolls. */
    actualSize: boolean;
    maxGameTable: number;

    userOnMobile: boolean;
    backgroundColor: number;
    /** Canvas text where nothing else is said. */
    fontStyle: typeof fontStyle;
    /** What the canvas loads before its first table. */
    resources: string[];

    rngGameIds: readonly GameId[];
    lotteryGameIds: readonly GameId[];
    trendingGames: readonly LobbyGameTile[];
    pokerGames: readonly LobbyGameTile[];
    bankerGames: readonly LobbyGameTile[];
    roundRobinGames: readonly LobbyGameTile[];
    specialGames: readonly LobbyGameTile[];
    /** Country whose flag stands for a currency. */
    currencyFlag: Readonly<Record<string, string>>;
  }
}

/** A game in the lobby. */
export interface LobbyGameTile {
  gid: GameId;
  /** A text key. */
  title: string;
  aof: 0 | 1;
  showArea: 'quick' | 'tourney';
  /** 0 cash tables; otherwise the kind of tournament. */
  tourneyType: 0 | 2 | 3;
  /** File name, behind the prefix of the language. */
  img: string;
  langPrefix: { id: string; en: string };
}

export interface Device {
  /** Empty until the native shell has told. */
  uuid: string;
  model: string;
  platform: 'iOS' | 'Android';
}

/** The device, as logins report it. */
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

/** A browser on a phone or tablet. */
export function isMobile(userAgent = navigator.userAgent): boolean {
  return /Android|webOS|iPhone|iPad|iPod|BlackBerry|Windows Phone/i.test(userAgent);
}

/** Whether the tables get the tablet's canvas. Desktop browsers do. */
export function isTablet({ platform, userAgent } = navigator): boolean {
  return ['iPhone', 'iPad', 'iPod', 'Mac OS', 'Android'].includes(platform)
    ? /iPad/i.test(userAgent)
    : !/iPhone|iPod|Android/i.test(userAgent);
}

/** Flags in the order of their digits: what they are without one, and the sets, "2" to "6", that turn them over. */
const LG_FLAGS: [keyof LgParamSetting, 0 | 1, string][] = [
  ['betChipSet', 0, '456'],
  ['topupRound', 0, '23'],
  ['showLeaderboard', 1, '23'],
  ['showDownload', 1, '23456'],
  ['showCashier', 1, '23456'],
  ['showStatementDW', 1, '23456'],
  ['showAOF', 1, '23456'],
  ['showTableTopup', 1, '236'],
  ['showJackpot', 1, '23'],
  ['showTutorialApp', 1, '456'],
  ['showStoreGems', 1, '23'],
  ['showStoreEventsNews', 1, '23456'],
  ['showTourney', 1, '26'],
  ['showXErates', 1, '26'],
];

/** Features by the `lg` of the address: one digit names a set, several are a flag each. */
export function lgParamSetting(lg: string): LgParamSetting {
  const flag = (place: number, usual: 0 | 1, turned: string) => {
    if (lg.length === 1) return turned.includes(lg) ? 1 - usual : usual;
    const digit = lg[place];
    if (digit === undefined) return usual;
    // Anything but a digit is off.
    return /\d/.test(digit) ? Number(digit) : 0;
  };
  return Object.fromEntries(
    LG_FLAGS.map(([name, usual, turned], place) => [name, flag(place, usual, turned)]),
  ) as unknown as LgParamSetting;
}

const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];

function cards(suits: readonly string[], name: (suit: string, rank: string, place: number) => string) {
  return Object.fromEntries(
    suits.flatMap((suit, s) => RANKS.map((rank, r) => [s * 100 + r + 1, name(suit, rank, s * 13 + r + 1)])),
  );
}

const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i);

function tile(gid: GameId, title: string, aof: 0 | 1 = 0, tourneyType: 0 | 2 | 3 = 0): LobbyGameTile {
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

const images = (folder: string, ...names: string[]) => names.map((name) => `dist/images/${folder}/${name}`);

/** The canvas shows the first of them while the others load. */
export function loadingBackground(isIpad: boolean): string {
  return `dist/images/variation-img/app_images/loadingBG${isIpad ? 'Ipad' : ''}.png`;
}

function canvasResources(isIpad: boolean): string[] {
  const spine = 'variation-img/game_spine';
  const decks = ['', '-crack', '-dark'].flatMap((form) =>
    range(1, 7).map((style) => `v${style}-pokerCards${form}.json`),
  );
  return [
    ...images('variation-img/app_images', 'mainClubLogo.png', 'tablelogo.png'),
    ...images('variation-img', 'sprite.json', 'spng/spritesheet.json', 'store-sprite.json'),
    ...images('game_sprites', ...decks),
    ...images(spine, 'spine_headwin.json'),
    ...images('game_sprites', 'classicCards.json', 'classicCardsBiPai.json', 'UISprites.json'),
    ...images(
      'game_sprites',
      ...['waitanimation', 'recordvoice', 'audio', 'timerbling', 'spotlight'].map((name) => `sprite-${name}.png`),
      'sprite-coin.json',
    ),
    ...images(spine, 'spine_jackpot.json'),
    ...images('game_spine', 'spine_bipaiDomino.json', 'spine_bipaiCard.json'),
    ...images(spine, 'spine_jackpoticon.json', ...range(1, 3).map((n) => `spine_headAllIn-aa${n}.json`)),
    'dist/images/noPhoto.png',
    'dist/images/game_images/redDot.png',

    loadingBackground(isIpad),
    ...images('variation-img/game_gametables', ...range(1, 8).map((n) => `table${n}${isIpad ? '-ipad' : ''}.jpg`)),

    ...[1, 4, 5, 6].flatMap((set) =>
      range(0, 9).flatMap((emoji) => {
        const name = `spine_selfEmoji-s${set}e${emoji}`;
        return images(`${spine}/self_emoji/Set${set}`, `${name}/${name}.json`);
      }),
    ),
    ...images(`${spine}/throw_emoji`, ...range(0, 15).map((n) => `spine_throwEmoji${n}.json`)),
  ];
}

/** Currencies whose flag is that of the country they are named after. */
const CURRENCIES =
  'USD DZD AOA ARS AMD AWG AZM BSD BHD BDT BBD BYR BZD BMD BTN BOB BAM BWP BRL BND BIF KHR CAD CVE KYD CLP COP CDF ' +
  'NZD CRC CU CZK DJF DOP EGP ERN ETB FJD GMD GEL GHS GIP GTQ GNF GYD HTG HNL HKD HUF ISK INR IDR ILS JMD JPY JOD ' +
  'KZT KES KRW KWD KGS LAK LBP LSL LRD LYD CHF MOP MGA MWK MYR MVR MRO MUR MXN MDL MNT MAD MZM NAD NPR NIO NGN NOK ' +
  'OMR PKR PAB PGK PYG PEN PHP PLN QAR ROL RUB RWF WST STD SAR SCR SLL SGD SBD ZAR LKR SRG SZL SEK TWD TJS TZS THB ' +
  'TOP TTD TND TRY TMT UGX UAH AED UYU UZS VUV VEB VND YER ZMK ZWD';

const currencyFlag = {
  ...Object.fromEntries(CURRENCIES.split(' ').map((code) => [code, code.slice(0, 2)])),
  ...{ EUR: 'VA', XCD: 'UI', AUD: 'TV', XOF: 'TG', XAF: 'GA', RMB: 'CN', DKK: 'GL', GBP: 'WL', XPF: 'WF', NID: 'IQ' },
  ANG: 'E2',
};

/** What this installation sets. Again when the chosen line brings settings of its own. */
export function applyBuildSettings(): void {
  Object.assign($app, {
    debug: BUILD_SETTINGS.debug,
    env: BUILD_SETTINGS.env,
    appLogin: BUILD_SETTINGS.isAppLogin,
    version: BUILD_SETTINGS.clientVersion,
    forceUpdateVersion: BUILD_SETTINGS.forceUpdateVersion,
    cacheVersion: BUILD_SETTINGS.cacheVersion,
    traceUrl: BUILD_SETTINGS.traceUrl,
  });
}

const isIpad = isTablet();

applyBuildSettings();
Object.assign($app, {
  release_date: '16 Jan 2024',
  id: 'velkar.app',
  appType: 6,
  appModelName: 'Orvanta',
  currencyCode: 'IDR',
  entityName: '',
  entityLoc: '',
  entityRegNo: '',
  domainURL: location.hostname,
  policyDate: '19 Jan 2021',
  langs: { en: 'English (U.S.)', id: 'Bahasa Indonesia' },

  velkarmode: true,
  isClubMode: true,
  thousandSeparator: true,
  displayDecimal: true,
  lobbyDecimal: 0,
  throwEmojiType: 'spine',
  createAccount: true,
  isPokerOnly: false,
  enableTourney: true,
  actualSize: false,
  maxGameTable: 4,
  lgParamSetting: lgParamSetting(new URLSearchParams(location.search).get('lg') ?? '0'),

  isIpad: isIpad ? 1 : 0,
  canvasWidth: isIpad ? 2048 : 1080,
  canvasHeight: isIpad ? 2732 : 1920,
  userOnMobile: isMobile(),
  fps: 30,
  backgroundColor: 0,
  mainColor: '0x06abeb',
  fontStyle,
  resources: canvasResources(isIpad),

  TOURNEY_GID_LIST: [1, 3, 6, 15],
  pokerGameIds: [1, 3, 6, 10, 16, 20],
  cemeGameIds: [12, 13, 14, 15],
  tableGameIds: [2, 4, 5, 7, 8, 9, 11, 12, 13, 14, 15, 16, 20],
  rngGameIds: [31],
  lotteryGameIds: [32],

  trendingGames: [tile(1, 'Holdem'), tile(15, 'DominoQQ'), tile(13, 'CemeBankerTurn'), tile(14, 'CemeBanker')],
  pokerGames: [
    tile(1, 'HoldemAoF', 1),
    tile(6, '6Plus'),
    tile(3, 'Omaha'),
    tile(6, '6PlusAoF', 1),
    tile(1, 'HoldemMTT', 0, 2),
    tile(1, 'HoldemXpng', 0, 3),
  ],
  bankerGames: [tile(16, 'PokerBanker')],
  roundRobinGames: [tile(11, 'Cards13'), tile(12, 'Ceme'), tile(20, 'PokerPot')],
  specialGames: [tile(51, 'LudoKing'), tile(15, 'DqqMTT', 0, 2), tile(15, 'DqqXPNG', 0, 3)],

  cardAlias: {
    ...cards(['AceSpade', 'heart', 'clubs', 'diamond'], (suit, rank) => `${suit}_${rank}`),
    401: 'joker_black',
    402: 'joker_red',
  },
  // Their files count from the diamonds up.
  normalCardAlias: cards(['spade', 'heart', 'club', 'diamond'], (suit, rank, place) => {
    const fromBelow = ((place - 1) % 13) + 1 + ['diamond', 'club', 'heart', 'spade'].indexOf(suit) * 13;
    return `${fromBelow}${suit}${rank}`;
  }),
  currencyFlag,

  mg: '1',
  lines: [],
  gameHtmlPath: '',
});
