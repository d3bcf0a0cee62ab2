import type { Amount, Id } from '../../wire/basics';
import type { ReplyOf, RequestOf } from '../../wire/http';
import type { MyClubsInfo } from '../../wire/http/lobby';

/** A mini-game while it runs, as its library hands it out. */
export interface MiniGame {
  /** It floats above the page, and opens the games. */
  ball: HTMLElement;
  headerText: string;
  closeButtonText: string;
}

export type GemPack = ReplyOf<'getIAPProductions.php'>['items'][number];

/** What few players ever meet. Most of it has no button in this edition. */
export interface Extras {
  /** The floating mini-game comes and goes with the club. `options` replace settings of its library. */
  toggleMiniGame(info: MyClubsInfo, options?: object): void;
  iniMiniGame(options?: object): Promise<MiniGame | false | undefined>;
  minigameInstance?: MiniGame | undefined;
  /** These three are there once a mini-game has been wanted. True: it has ended. */
  destroyMiniGame?(): boolean;
  updateMiniGameLanguage?(lang: string): void;
  minigamePositionAdjustment?(): void;

  /** As a table has last told it. */
  setMyGems(balance: number): void;
  getMyGems(): number;
  /** Gems for the credit of a club. */
  getGemsAPI(cid: Id): Promise<GemPack[] | undefined>;
  openStorePopup(table: { token: { ucid: Id } }): Promise<void>;
  buyGems(order: RequestOf<'setIAPTransaction.php'>): Promise<ReplyOf<'setIAPTransaction.php'> | undefined>;

  /** Gems from the store of the device. */
  getAllProducts(): Promise<unknown[] | undefined>;
  buyProduct(productId: string): Promise<boolean | undefined>;
  restorePurchase(): Promise<void>;

  /** The lobby opens each table and tournament in a window of its own. */
  toPopUp?: boolean;
  /** Those windows, by table id. */
  popUpGameTable: Record<Id, Window | undefined>;
  popUpNewGame(tableId: Id, gameId: Id, aof?: Id, more?: Id): Promise<void>;
  popUpLudo(id?: Id): Promise<void>;
  popUpTournament(tyid: Id, isCompleted: Id): Promise<void>;

  /** An upright slider at the edge of the canvas, hidden at first. */
  iniSlider(): Promise<void>;
  setUiStage(isShown: boolean): Promise<void>;
  setSlider(min: Amount, max: Amount, value: Amount): Promise<void>;
  /** What it shows. */
  raiseAmount?: Amount;
}
