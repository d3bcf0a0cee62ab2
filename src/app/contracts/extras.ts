import type { Amount, Id } from '../../wire/basics';
import type { ReplyOf, RequestOf } from '../../wire/http';
import type { MyClubsInfo } from '../../wire/http/lobby';

/** A mini-game while it runs, as its library hands it out. */
export interface MiniGame {
  /** The ball that floats above the page and opens the games. */
  ball: HTMLElement;
  headerText: string;
  closeButtonText: string;
}

export type GemPack = ReplyOf<'getIAPProductions.php'>['items'][number];

/** What few players ever meet. Most of it has no button in this edition. */
export interface Extras {
  /** Shows or hides the floating mini-game, as the club wants it. `options` replace settings of its library. */
  toggleMiniGame(info: MyClubsInfo, options?: object): void;
  iniMiniGame(options?: object): Promise<MiniGame | false | undefined>;
  minigameInstance?: MiniGame | undefined;
  /** Ends the mini-game, and tells whether it has ended. Undefined until one was wanted. */
  destroyMiniGame?(): boolean;
  /** Translates the texts around the mini-game. Undefined until one was wanted. */
  updateMiniGameLanguage?(lang: string): void;
  /** Puts the ball of the mini-game in its place. Undefined until one was wanted. */
  minigamePositionAdjustment?(): void;

  /** Stores how many gems the player has, as a table has last told. */
  setMyGems(balance: number): void;
  getMyGems(): number;
  /** The packs of gems that a club's credit can buy. */
  getGemsAPI(cid: Id): Promise<GemPack[] | undefined>;
  openStorePopup(table: { token: { ucid: Id } }): Promise<void>;
  buyGems(order: RequestOf<'setIAPTransaction.php'>): Promise<ReplyOf<'setIAPTransaction.php'> | undefined>;

  /** The packs of gems in the store of the device. */
  getAllProducts(): Promise<unknown[] | undefined>;
  buyProduct(productId: string): Promise<boolean | undefined>;
  restorePurchase(): Promise<void>;

  /** True when the lobby opens each table and tournament in a window of its own. */
  toPopUp?: boolean;
  /** The windows of tables, by table id. */
  popUpGameTable: Record<Id, Window | undefined>;
  /** Opens a table in a window of its own. `aof` is not used; `more` goes into the address. */
  popUpNewGame(tableId: Id, gameId: Id, aof?: Id, more?: Id): Promise<void>;
  popUpLudo(id?: Id): Promise<void>;
  popUpTournament(tyid: Id, isCompleted: Id): Promise<void>;

  /** Makes an upright slider at the edge of the canvas, hidden at first. */
  iniSlider(): Promise<void>;
  setUiStage(isShown: boolean): Promise<void>;
  setSlider(min: Amount, max: Amount, value: Amount): Promise<void>;
  /** The amount that the slider shows. */
  raiseAmount?: Amount;
}
