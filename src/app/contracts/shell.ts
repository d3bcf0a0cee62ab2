import type { ApiReply, Flag, GameId, HandRank, Id, Numeric } from '../../wire/basics';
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

/** A launch by a partner, who has logged the player in. Logging out closes the window. */
export interface PartnerLaunch {
  /** The answer of the partner's login, with which the login page lets the player in at once. */
  reply: LoginReply & ApiReply;
  /** The game to begin with. */
  gid?: string | undefined;
  /** "1" to begin with the all-in-or-fold tables of the game. */
  aof?: string | undefined;
  /** True once the service has ended the session of the answer. */
  isOver?: boolean;
}

/** The ways to log in, and what the player gets and reads after it. */
export interface Login {
  /**
   * Logs in by what the player typed, or by the token that his last login left. True when he is in, and his first page
   * opens.
   */
  login(account: string, password: string, token?: string): Promise<boolean>;
  /**
   * Logs in as `login` does, but never sends the password as it was typed. A player whom a partner has sent is let in
   * as by `partnerLogin`, but only if he has a club to begin in. Nothing in this edition calls this function.
   */
  loginVXK(account: string, password: string, token?: string): Promise<boolean>;
  /** Logs in by the player's Facebook account, where the installation has an application there. */
  socialLogin(): Promise<boolean>;
  /**
   * Goes on from the answer of a partner's login. Once the player is in, the answer loses what shall not happen again.
   */
  partnerLogin(launch: PartnerLaunch): Promise<boolean>;
  partnerLaunch?: PartnerLaunch;
  /** True in an edition with tambola alone, which this one is not: the login leads to its lobby, or to its profile. */
  isOnlyTbl?: boolean;
  /** True when the login to an edition with tambola alone leads to the profile, since the player has none yet. */
  firstLogin?: boolean;
  /** The address to which the lobby of tambola leads back, outside the client. Nothing in this edition sets it. */
  returnUrl?: string;
  /** The tables to open once the first profile is made. */
  returnTables?: GameTableEntry[] | undefined;
  /** Shows the notice that comes with a login, and then offers the daily reward. */
  loginNotice(reply: LoginReply): void;
  /** Offers the daily reward of so many gems. */
  receiveGem(amount: number): void;
  /**
   * Deals with the codes of an outdated client, 168 and 169: a dialog leads to the new one. False for any other code.
   */
  offerUpdate(code: string, reply: ApiReply): boolean;
  /** Leads to the app's new version, wherever this device gets it. */
  updateApp(): Promise<void>;
}

/** The session with the service, its clock, and the player's photo and record. */
export interface Session {
  /** The id of the player's login; empty without one. */
  getSid(): string;
  /** The id of the server's session; null until it has given one. */
  getSessid(): string | null;
  /**
   * Makes a page ready, which calls it once it is drawn: translates it, lets the crosses in its fields empty them, and
   * ends the progress overlay. Unless guests may see the page, it also keeps the session alive.
   */
  loaded(): void;
  /** Tells the service once a minute that the player is still here. */
  extendSession(): void;
  clearExtendSession(): void;
  /** Whether the session is kept alive. */
  existSession(): boolean;
  /**
   * Logs out. `confirm` asks the player first, and then also forgets who he is. `pageLocation` tells the service where
   * it was asked for, and `param` why; the login page then says `farewell`, a text key.
   */
  logout(confirm: boolean, pageLocation: string, param?: object, farewell?: string): void;
  /** Logs out at once; `full` also forgets the player. */
  forceLogout(full: boolean, pageLocation: string): void;
  /** Tells the player that his account has been logged in on another device, and logs him out. */
  forceLogoutNotice(): void;

  setServerTime(ms: number): void;
  /** The time by the server's clock, in ms. */
  getCurrentTime(): number;
  /** Resolves once the server has told its time. */
  timeKnown(): Promise<void>;

  /**
   * The address of a photo or of a club's emblem. For an empty `head`, and for one on the API host that leads out of
   * `folder`, such as "/images/", it is that of the picture for players without a photo.
   */
  getHeadUrl(head: string | undefined, folder?: string): string;
  /** The address of a photo for the canvas, which never comes from the cache. */
  getIngameHeadUrl(head: string): string;
  /** Stores a new value in the record of the player, on this device. */
  updateProfile<Field extends keyof UserInfo>(field: Field, value: UserInfo[Field]): void;
  /**
   * Reports what the address `traceUrl` of the build settings tells about the player's connection. The client itself
   * measures nothing.
   */
  getUserNetworkLatency(uid: Id): void;
}

/** The changes of settings that tables hear of, by event. */
export interface PreferenceEvents {
  setCardStyle: [];
  setBackgroundStyle: [];
  /** The quick bets have changed, the way to confirm a raise, or the currencies in which amounts show. */
  updateQuickBetButton: [];
  /** The player has given somebody else another name. */
  updateNickName: [{ uid: Id; newNick: string }];
}

/** The player's settings, on this device and in his account. */
export interface Preferences {
  /** The names that the player gave others, by uid. */
  nickNameList: Record<string, string>;
  /** 1 for the light theme, 0 for the dark one. */
  themeColor: number;
  /** Tells the tables of changed settings. */
  preferencesEvent: {
    on<E extends keyof PreferenceEvents>(event: E, handler: (...args: PreferenceEvents[E]) => void): Stop;
    emit<E extends keyof PreferenceEvents>(event: E, ...args: PreferenceEvents[E]): void;
  };

  /** Switches on the settings of this device that have no value yet; none once `vibration` has one. */
  setUserPreferences(): void;
  /** Fetches the settings of the account, which are stored before it resolves. */
  getUserPreferencesSettings(): Promise<UserPreferences | undefined>;
  setUserPreferencesSettings(change: PreferenceChange): Promise<boolean>;
  /** Sets the quick bets of all games to 1/3, 1/2, 2/3 and 3/4 of the pot, and switches `autoConfirm` off. */
  setRaiseBtn(): Promise<boolean>;
  /** Sets the rule by which tables buy chips for the player. */
  setRebuySetting(setting: AutoReBuyParam): Promise<boolean>;
  /** Stores the quick bets on this device. */
  setQuickBetSetting(presets: RaiseBtn): void;
  setStoreCardStyle(style: StoreStyle & { gameId: GameId }): Promise<boolean>;
  /** Chooses a table style of the store for a game. */
  setStoreBackgroundStyle(style: StoreStyle & { gameId: GameId }): Promise<boolean>;
  /** Chooses a card style by its number, in a build without a store. */
  setCardStyle(style: { gameId: GameId; cardStyle: number }): Promise<boolean>;
  /** Chooses a table style by its number, in a build without a store. */
  setBackgroundStyle(style: { gameId: GameId; bgId: number }): Promise<boolean>;
  setThemeAPI(mode: 'light' | 'dark'): Promise<boolean>;
  /** Gives another player a name that only the giver reads; an empty name takes it back. */
  setNickNameList(name: { uid: Id; newNick: string }): Promise<boolean>;
}

/** A game of the catalogue, or its all-in-or-fold form. */
export interface GameEntry {
  /** The text key of the name. */
  name: string;
  /** The translated name, as dialogs, lists and messages show it. */
  nameCap: string;
  /** The translated name in capitals. */
  nameUpp: string;
  /** The translated name, short enough for the felt. */
  gameLabel: string;
  /** Tells by "card" or "domino" that the game is played with these. Nothing reads any other value. */
  cardType?: 'card' | 'domino' | 'scratchcard' | 'ticket' | '';
  /** The names of the modes, by the table's `mode`. */
  mode: Record<number, string>;
  /** What the modes mean, by the table's `mode`. */
  modeDetails?: Record<number, string>;
}

/** The games, hands and dominoes in the player's words. */
export interface Catalogue {
  /** The games by id, then 1 for all-in-or-fold. Read it anew each time: the language may change. */
  GamesEnum: Record<number, { 0: GameEntry; 1?: GameEntry }>;
  /** Writes the names of the games anew, in the language of now. */
  resetEnum(): void;
  /** Whether a game is played with dominoes; `aof` 1 asks for its all-in-or-fold form. */
  isDomino(gid: Id, aof: Numeric): boolean;
  /** The text key of a hand's rank. */
  getHandRankText(rank: HandRank | string): string;
  /** The translated news that somebody has won a jackpot. */
  getJackpotWinMessage(win: {
    winnerName: string;
    winAmt: string;
    winRank: HandRank;
    gameId?: GameId;
    isAOF?: Flag;
  }): string;
  /** A domino by its number; `alias`, "t0b0" to "t6b6", names its picture. */
  getDominoesList(id: Id): { id: number; alias: string; top: number; bottom: number } | undefined;
}

/**
 * Finds what tables show for the items of the store, by their codes. An item that this client doesn't know shows as the
 * first of its kind, unless it is an emoji set.
 */
export interface StoreItemMap {
  /** The number of an emoji set; -1 for one that this client doesn't know. */
  emoji(code?: string): number;
  /** The picture of a frame around photos. */
  avatarFrame(code?: string): string;
  /** The picture of a frame around names. */
  nicknameFrame(code?: string): string;
  /** The file of the animation that shows when a player is all in. */
  allinAnimate(code?: string): string;
  tableStyle(code?: string): number;
  cardStyle(code: string | undefined, isDomino: boolean): number;
  /** Asks which emojis and styles the player has for a game; undefined when that has failed. */
  generateGameSetting(gameId: GameId): Promise<GameSetting | undefined>;
}

export interface Sounds {
  /** True while the player records a voice message, so that no sound plays into it. */
  voiceRecording?: boolean;
  /** Plays a sound of the client by its name; with `loop`, until it is stopped. */
  playSound(name: string, loop?: boolean): void;
  /** Plays a voice message, and resolves when it has ended or was stopped. */
  playVoice(clip: Bytes, until?: AbortSignal): Promise<void>;
  stopSound(name: string): void;
  stopAllSound(): void;
}

/** Plays recordings and sound files in the app; in a browser they are not heard. */
export interface Media {
  /**
   * Plays a recording in the app, and resolves when it has ended or was stopped. Nothing in this edition calls it:
   * voice messages are played by `playVoice`.
   */
  playBlob(recording: Bytes): Promise<void>;
  /** Plays a file that came with the app. Nothing in this edition calls it. */
  playAudioFile(path: string): Promise<void>;
  /** Stops what `playBlob` and `playAudioFile` play. */
  stopAllPlayMedia(): void;
}

/** The operator's notices, banners and live stream. */
export interface News {
  /** Shows a text in the lobby's notice line. With `hasMarkup` it may have colours, as the operator's notices do. */
  showMarquee(text: string, hasMarkup?: boolean): void;
  hideMarquee(): void;
  /** Asks for the notices now, and then every minute. */
  startMarqueeInterval(): void;
  /** Loads the banners of the game list, once. */
  getBanners(): Promise<void>;
  /** Adds the button of the live stream, once, where there is one. */
  iniAppLiveStream(): void;
}

/** The session's own socket, beside those of the tables. */
export interface InfoService {
  /** Connects a player who is logged in, unless there is a connection already. */
  connect(): void;
  disconnect(): void;
  /** Another name of `connect`. */
  checkConnection(): void;
  /** Runs something now, if there is a connection, and after each new one. */
  onConnect(run: () => void): Stop;
  /** Runs something whenever a connection is lost, not when it is given up: what was sent last may not have arrived. */
  onLost(run: () => void): Stop;
  /**
   * Tells that the lobby's code is there. Until then, the news of the player's seats in tournaments and of his ludo
   * matches waits for it.
   */
  lobbyLoaded(): void;
  /** Sends an event. While the socket connects, it waits; without one it is lost. */
  send<E extends keyof InfoActions>(event: E, ...args: InfoActions[E]): void;
  /** Tells the service what went wrong here, and which tables are open. */
  sendReport(data: unknown): void;
}

/**
 * Messages of the pages in our frames; none but theirs arrive. What means the same wherever it comes from (errors,
 * logout, a new name or photo, changed balances) is done here; `on` is for what only the page around the frame knows.
 */
export interface PageChannel {
  on<M extends keyof FromPages>(message: M, handler: (data: FromPages[M]) => void): Stop;
  /** Hears the messages of a frame from now on, and returns the way to send it some. */
  add(frame: HTMLIFrameElement): {
    emit<M extends keyof ToPages>(message: M, data: ToPages[M]): void;
  };
}
