import type { ApiReply, Flag, GameId, HandRank, Id } from '../../wire/basics';
import type { LoginReply, PreferenceChange } from '../../wire/http/session';
import type { InfoActions } from '../../wire/infoSocket';
import type { FromPages, ToPages } from '../../wire/pages';
import type {
  AutoReBuyParam,
  GameTableEntry,
  RaiseBtn,
  StoreStyle,
  UserInfo,
  UserPreferences,
} from '../../wire/records';
import type { Bytes } from '../../wire/tableSocket';
import type { Stop } from '../scope';
import type { GameSetting } from './styles';

/** A launch by a partner, who has logged the player in. Its session ends with the window. */
export interface PartnerLaunch {
  /** The answer of the partner's login: the home page goes on from it. */
  reply: LoginReply & ApiReply;
  /** The game to begin with. */
  gid?: string | undefined;
  aof?: string | undefined;
}

export interface Login {
  /** By what the player typed, or by the token that his last login left. True: he is in, and his first page opens. */
  login(account: string, password: string, token?: string): Promise<boolean>;
  /** The same for a portal: the password goes as a digest in every build, and a partner has to name the club. */
  loginVXK(account: string, password: string, token?: string): Promise<boolean>;
  /** By his Facebook account, where the installation has an application there. */
  socialLogin(): Promise<boolean>;
  /** Goes on from the partner's answer. */
  partnerLogin(launch: PartnerLaunch): Promise<boolean>;
  partnerLaunch?: PartnerLaunch;
  /** A portal for tambola alone: the login leads to its lobby, a first one to its profile; and the way back there. */
  isOnlyTbl?: boolean;
  firstLogin?: boolean;
  returnUrl?: string;
  /** Tables to open once the first profile is made. */
  returnTables?: GameTableEntry[] | undefined;
  /** The notice and the gems that come with a login. */
  loginNotice(reply: LoginReply): void;
  /** The gems alone. */
  receiveGem(amount: number): void;
  /** Deals with the codes of an outdated client, 168 and 169: a dialog leads to the new one. False: another code. */
  offerUpdate(code: string, reply: ApiReply): boolean;
  /** To the app's new version, wherever this device gets it. */
  updateApp(): Promise<void>;
}

export interface Session {
  getSid(): string;
  getSessid(): string | null;
  /** Every page calls it once it is drawn. */
  loaded(): void;
  extendSession(): void;
  clearExtendSession(): void;
  /** It runs. */
  existSession(): boolean;
  /** `pageLocation` tells the service where it was asked for. The login page then says `farewell`, a text key. */
  logout(confirm: boolean, pageLocation: string, param?: object, farewell?: string): void;
  /** At once; `full` also forgets the player. */
  forceLogout(full: boolean, pageLocation: string): void;
  /** "Your account has been logged in on another device." */
  forceLogoutNotice(): void;

  setServerTime(ms: number): void;
  /** By the server's clock, in ms. */
  getCurrentTime(): number;
  /** Resolves with the first server time. */
  timeKnown(): Promise<void>;

  /** `folder`, "/images/": there it lies, whatever its name says. */
  getHeadUrl(head: string | undefined, folder?: string): string;
  /** For the canvas: never from the cache. */
  getIngameHeadUrl(head: string): string;
  updateProfile<Field extends keyof UserInfo>(field: Field, value: UserInfo[Field]): void;
  getUserNetworkLatency(uid: Id): void;
}

export interface PreferenceEvents {
  setCardStyle: [];
  setBackgroundStyle: [];
  updateQuickBetButton: [];
  updateNickName: [{ uid: Id; newNick: string }];
}

export interface Preferences {
  nickNameList: Record<string, string>;
  /** 1 light, 0 dark. */
  themeColor: number;
  /** Tables follow the settings through it. */
  preferencesEvent: {
    on<E extends keyof PreferenceEvents>(event: E, handler: (...args: PreferenceEvents[E]) => void): Stop;
    emit<E extends keyof PreferenceEvents>(event: E, ...args: PreferenceEvents[E]): void;
  };

  /** Fills in what this device has not been told yet. */
  setUserPreferences(): void;
  /** From the account; stored before it resolves. */
  getUserPreferencesSettings(): Promise<UserPreferences | undefined>;
  setUserPreferencesSettings(change: PreferenceChange): Promise<boolean>;
  /** The quick bets of all games become what they were at first. */
  setRaiseBtn(): Promise<boolean>;
  setRebuySetting(setting: AutoReBuyParam): Promise<boolean>;
  setQuickBetSetting(presets: RaiseBtn): void;
  setStoreCardStyle(style: StoreStyle & { gameId: GameId }): Promise<boolean>;
  setStoreBackgroundStyle(style: StoreStyle & { gameId: GameId }): Promise<boolean>;
  /** The same by number, in a build without a store. */
  setCardStyle(style: { gameId: GameId; cardStyle: number }): Promise<boolean>;
  setBackgroundStyle(style: { gameId: GameId; bgId: number }): Promise<boolean>;
  setThemeAPI(mode: 'light' | 'dark'): Promise<boolean>;
  /** An empty name deletes it. */
  setNickNameList(name: { uid: Id; newNick: string }): Promise<boolean>;
}

export interface GameEntry {
  /** A text key, and the translated name: capitalised, upper case, and short for the felt. */
  name: string;
  nameCap: string;
  nameUpp: string;
  gameLabel: string;
  cardType?: 'card' | 'domino' | 'scratchcard' | 'ticket' | '';
  /** By the table's `mode`. */
  mode: Record<number, string>;
  modeDetails?: Record<number, string>;
}

export interface Catalogue {
  /** By game id, then 1 for all-in-or-fold. Read it anew each time: the language may change. */
  GamesEnum: Record<number, { 0: GameEntry; 1?: GameEntry }>;
  resetEnum(): void;
  isDomino(gid: Id, aof: Id): boolean;
  /** A text key. */
  getHandRankText(rank: HandRank | string): string;
  getJackpotWinMessage(win: {
    winnerName: string;
    winAmt: string;
    winRank: HandRank;
    gameId?: GameId;
    isAOF?: Flag;
  }): string;
  /** `alias` "t0b0" to "t6b6" names its picture. */
  getDominoesList(id: Id): { id: number; alias: string; top: number; bottom: number } | undefined;
}

/** From the codes of the store to numbers and files. */
export interface StoreItemMap {
  /** -1: no set that this client knows. */
  emoji(code?: string): number;
  avatarFrame(code?: string): string;
  nicknameFrame(code?: string): string;
  allinAnimate(code?: string): string;
  tableStyle(code?: string): number;
  cardStyle(code: string | undefined, isDomino: boolean): number;
  generateGameSetting(gameId: GameId): Promise<GameSetting | undefined>;
}

export interface Sounds {
  playSound(name: string, loop?: boolean): void;
  /** Resolves when the clip has ended or was stopped. */
  playVoice(clip: Bytes, until?: AbortSignal): Promise<void>;
  stopSound(name: string): void;
  stopAllSound(): void;
}

/** Recordings on the device of the app. */
export interface Media {
  /** While it is set, no sound plays into the clip. */
  voiceRecording?: boolean;
  /** Each resolves when it has ended or was stopped; a browser plays nothing this way. */
  playBlob(recording: Bytes): Promise<void>;
  /** A file that came with the app. */
  playAudioFile(path: string): Promise<void>;
  stopAllPlayMedia(): void;
}

export interface News {
  /** The lobby's notice line. Only the operator's own notices are shown with their markup. */
  showMarquee(text: string, markup?: boolean): void;
  hideMarquee(): void;
  startMarqueeInterval(): void;
  getBanners(): Promise<void>;
  iniAppLiveStream(): void;
}

export interface InfoService {
  connect(): void;
  disconnect(): void;
  /** Connects again when the connection is gone. */
  checkConnection(): void;
  /** Now, if there is a connection, and after each new one: the place for subscriptions. */
  onConnect(run: () => void): Stop;
  /** Whenever a connection is lost, not when it is given up: what was sent last may not have arrived. */
  onLost(run: () => void): Stop;
  /** Who hears of seats and matches is there from now on. */
  lobbyLoaded(): void;
  /** While the socket connects, it waits; without one it is lost. */
  send<E extends keyof InfoActions>(event: E, ...args: InfoActions[E]): void;
  /** Tells the service what went wrong here, and at which tables. */
  sendReport(data: unknown): void;
}

/**
 * Messages of the pages in our frames; none but theirs arrive. What means the same wherever it comes from (errors,
 * logout, a new name or photo, changed balances) is done here; `on` is for what only the page around the frame knows.
 */
export interface PageChannel {
  on<M extends keyof FromPages>(message: M, handler: (data: FromPages[M]) => void): Stop;
  add(frame: HTMLIFrameElement): {
    emit<M extends keyof ToPages>(message: M, data: ToPages[M]): void;
  };
}
