import type { Amount, Id, Numeric } from '../../wire/basics';
import type { ReplyOf, RequestOf } from '../../wire/http';
import type { MyClubsInfo } from '../../wire/http/lobby';

/** A mini-game while it runs, as its library hands it out. */
export interface MiniGame {
  /** The ball that floats above the page and opens the mini-game. */
  ball: HTMLElement;
  /** The text above the game, which tells how to move it. */
  headerText: string;
  closeButtonText: string;
}

export type GemPack = ReplyOf<'getIAPProductions.php'>['items'][number];

/**
 * Features that few players ever meet. Most of them have no button in this edition. What returns a promise is fetched
 * with its first use, and resolves with undefined when that fails.
 */
export interface Extras {
  /**
   * Starts the mini-game if `info` wants it and the club offers it, and ends it otherwise. Where `info` says nothing,
   * calls start and end it in turn. `options` replace settings of its library.
   */
  toggleMiniGame(info: MyClubsInfo, options?: object): void;
  /** Starts the mini-game; false when there is none. */
  iniMiniGame(options?: object): Promise<MiniGame | false | undefined>;
  minigameInstance?: MiniGame | undefined;
  /** Ends the mini-game; false when none was running, or it goes on. Undefined until one was wanted. */
  destroyMiniGame?(): boolean;
  /** Translates the texts around the mini-game; nothing reads `lang`. Undefined until one was wanted. */
  updateMiniGameLanguage?(lang: string): void;
  /** Puts the ball of the mini-game in its place. Undefined until one was wanted. */
  minigamePositionAdjustment?(): void;

  /** Stores how many gems the player has, as a table has last told. */
  setMyGems(balance: number): void;
  getMyGems(): number;
  /** The packs of gems that a club's credit can buy. */
  getGemsAPI(cid: Id): Promise<GemPack[] | undefined>;
  /** Shows the packs of gems that the credit of the table's club can buy. */
  openStorePopup(table: { token: { ucid: Id } }): Promise<void>;
  /** Buys a pack of gems; undefined when it failed, and the player knows, or while another purchase runs. */
  buyGems(order: RequestOf<'setIAPTransaction.php'>): Promise<ReplyOf<'setIAPTransaction.php'> | undefined>;

  /** The packs of gems in the store of the device; undefined when it has none to tell, and the player knows. */
  getAllProducts(): Promise<unknown[] | undefined>;
  /** Buys a pack of gems in the store of the device; true when they are the player's. */
  buyProduct(productId: string): Promise<boolean | undefined>;
  /** Leaves it to the app to restore purchases that were paid and not delivered, and then opens the lobby. */
  restorePurchase(): Promise<void>;

  /** True when the lobby opens tables and tournaments in windows of their own. */
  toPopUp?: boolean;
  /** The windows of tables, by table id; those of ludo by the `id` that `popUpLudo` was given. */
  popUpGameTable: Record<Id, Window | undefined>;
  /**
   * Opens a table in a window of its own. Nothing reads `aof` and `unused`, though the latter goes into the address.
   */
  popUpNewGame(tableId: Id, gameId: Id, aof?: Numeric, unused?: Id): Promise<void>;
  /** Opens ludo in a window of its own; `id` tells it from others. */
  popUpLudo(id?: Id): Promise<void>;
  /** Opens a tournament in a window of its own. Nothing reads `isCompleted`, though it goes into the address. */
  popUpTournament(tyid: Id, isCompleted: Numeric): Promise<void>;

  /** Makes an upright slider at the right edge of the canvas, hidden at first. No table uses it. */
  iniSlider(): Promise<void>;
  /** Shows or hides the upright slider. */
  setUiStage(isShown: boolean): Promise<void>;
  setSlider(min: Amount, max: Amount, value: Amount): Promise<void>;
  /** The amount that the upright slider shows. */
  raiseAmount?: Amount;
}
