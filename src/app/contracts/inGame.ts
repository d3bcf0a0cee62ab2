import type { Amount, Flag, GameId, Id, SeatId } from '../../wire/basics';
import type { BankerTopUp } from '../../wire/ggniu';
import type { ReplyOf } from '../../wire/http';
import type { BuyInLimits } from '../../wire/http/inGame';
import type { LudoCommand, LudoMessage, LudoRefusal } from '../../wire/ludo';
import type { GameTableEntry, LudoEntry } from '../../wire/records';
import type { BuyInRequest, VideoClip, WithdrawRequest } from '../../wire/tableSocket';
import type { EventDetail, FullTourneyData, IncrTourneyData, PlayerMoved } from '../../wire/tourney';
import type { Scope } from '../scope';
import type { OpenTable, ServedTable, TableSetup, TableWithPlayers, TableWithSeats, TourneySetup } from './table';

/** The slots, and how their tables share the canvas. */
export interface TableSlots {
  /** The open tables by slot, four at most, without gaps. */
  gameTable: OpenTable[];
  /** The table whose menu was opened last, or the first table when the player adds one in a free quadrant. */
  thisTable?: OpenTable | undefined;
  /** The slot of the enlarged table; absent while all stand in their quadrants. */
  activeTableIdx?: number | undefined;
  /** True while all tables stand in their quadrants, and none is enlarged. */
  isMinimised: boolean;
  /** The id of the table that is being opened; 0 when there is none. Tables are opened one at a time. */
  addingTid: Id;
  /** The tables that wait to be opened, with the one that is being opened. */
  gameTableQue: GameTableEntry[];
  /** The tournament tables that found no slot. */
  tournamentTableQueue: PlayerMoved[];
  /** Opens the tables of the queue one after the other. */
  addGameQue(): void;

  /** Shows all tables in their quadrants. */
  collapseTables(): void;
  /** Shows one table over the whole canvas. */
  enlargeTable(slot: number): void;
  /** Like `collapseTables`, by the name that tables which are pages call. */
  switchAllTable(): void;
  /** Like `enlargeTable`, by the name that tables which are pages call. */
  switchTable(slot: number): void;
  /** Whether the player can enlarge a table, because none covers the others. */
  canSwitchTable(): boolean;
  /** The slot of the cash table with this id; undefined when it is not open. Nothing in this edition calls it. */
  getTableIdx(tableId: Id): number | undefined;
  /** Puts all tables in their places again, after one has been drawn anew. */
  layoutTables(): void;

  /** Changes to another server line; without `force`, only when no table was heard for long. */
  reconnectWSNetwork(force?: boolean): void;
  /** Takes the line that the player has chosen, by its place in `lines`. */
  switchNetwork(idx: number): void;
  /** Connects every table anew. */
  resetWSNetwork(): void;
  /** When the player looked away from his tables, in ms; 0 while he is here. */
  pauseAppTimer: number;
  /** True for a moment after the player has come back to his tables. */
  hasResumed: boolean;
}

/** The canvas, which runs while tables are shown, and rests otherwise. */
export interface Stage {
  enterGame(): void;
  enterLobby(): void;
  /** Gets ready what a table of this game needs, while the player looks at its stakes. */
  prepare(gameId: GameId): void;
}

/** What can be done with tables: open and close them, and show the menus and dialogs that belong to them. */
export interface GameTableFunc {
  /** Opens a cash table, now or when its turn comes. */
  addGameTable(tableId: Id, clubId: Id, gameId: GameId, password?: string): void;
  /** Gives a table its slot, draws it and lets it join; undefined when it came to nothing, and the player knows why. */
  openTable(gameId: GameId, setup: TableSetup & Partial<TourneySetup>): Promise<ServedTable | undefined>;
  /** Leaves a table, and closes it once the player may go. With `force` it closes without asking anybody. */
  leaveGameTable(table: OpenTable, force?: boolean): Promise<void>;
  /** Closes a table without a word to its server. After the last one the player is back in the lobby. */
  dropTable(table: OpenTable): void;
  /**
   * Draws a table anew in its slot; the server sends the running round again. With `other`, that table takes its place.
   */
  restartGameTable(table: ServedTable, other?: TableSetup & TourneySetup): Promise<void>;
  /** Whether all slots are taken. */
  isTableFull(): boolean;
  /** Whether the player can open no more tables of a club, which allows `maxTables` at once. */
  checkMaxTable(clubId: Id, maxTables: number): boolean;
  /** Remembers the tables that are open or wait to be opened, for a reload or the next visit. */
  storeGameTable(): void;

  /** Shows a side panel, by its selector. What is opened in the scope ends when the panel goes. */
  showMenu(panel: string): Scope;
  hideMenu(panel: string): void;
  showGameMenu(table: OpenTable): void;
  /** Lets the player open one more table in the side panel for it. */
  showNewAddGame(): void;
  /** Lets the player open one more table in a dialog of three steps: club, game, table. */
  doAddGame(): Promise<void>;
  /** Shows the finished rounds of a table. */
  showHandDetail(table: ServedTable): void;
  /** Shows who has won and lost how much at a cash table, and who looks on. */
  showLiveScore(table: TableWithSeats): void;
  /** Shows where the player stands in his tournament, the facts of it, and who looks on. */
  showTourneyLiveScore(table: TableWithSeats): void;
  showPlayerProfile(uid: Id, table: TableWithPlayers): void;
  /** Shows a clip, and resolves when it is closed. */
  showVideoPlayer(clip: VideoClip, title: string): Promise<void>;
  /** Shows the player's settings for the game of a table, such as its sounds and styles. */
  showGameSettings(table: OpenTable): void;
  /**
   * Explains a game, and resolves when the dialog is closed. `tab` 0 has the hand ranks, 1 the rules, 2 insurance or
   * modes.
   */
  showGameInfo(gameId: GameId, tab: number): Promise<void>;
  /** Tells the player the taxes of a table, and its rules for withdrawals. */
  showTableSettings(settings: TableSettings): void;
  /** Asks what each hand wins of a game's jackpot. */
  fetchJackpotPayout(gid: GameId): Promise<ReplyOf<'getJackpotPayout.php'>['item'] | undefined>;

  doLeaveRoomBtn(table: OpenTable): void;
  doStandUpBtn(table: OpenTable): void;
  /** Lets the player keep his seat and play no hands, as he asks. */
  doSitOutBtn(table: OpenTable): void;

  /**
   * Asks how many chips the player buys for a seat. Resolves with the order to send, or with undefined when he buys
   * none.
   */
  buyIn(table: TableWithSeats, seatId: SeatId): Promise<BuyInRequest | undefined>;
  /**
   * Asks how many chips the player adds. Resolves with the order to send, or with undefined when he adds none. `demand`
   * is open for as long as the server waits for more chips: a player who closes the dialog then stands up.
   */
  reBuyin(table: TableWithSeats, seatId: SeatId, demand?: Scope): Promise<BuyInRequest | undefined>;
  /**
   * Asks the banker how many chips he adds to the bank. The server waits for so many `seconds`; undefined when he gave
   * no answer.
   */
  bankerBuyIn(table: TableWithSeats, limits: BuyInLimits, seconds: number): Promise<BankerTopUp | undefined>;
  /**
   * Asks how many chips the player takes off the table. Resolves with the order to send, or with undefined when he
   * takes none.
   */
  withdraw(table: TableWithSeats, seatId: SeatId): Promise<WithdrawRequest | undefined>;

  /** The tournament tables that were opened for the player's seat. The same move told again opens none of them anew. */
  joinedTableList: Id[];

  /**
   * Gives the running ludo matches their tables. When none waits, `force` opens a table on which the player chooses
   * an arena.
   */
  moveLudoTable(force?: boolean): void;
  /**
   * Opens a table of ludo, and resolves when the next table may open. `isHere` tells whether the player still waits for
   * this one.
   */
  addLudoTable(entry: LudoEntry, isHere: () => boolean): Promise<void>;
}

/** The taxes and withdrawal rules of a table. */
export interface TableSettings {
  gameId: GameId;
  tableId: Id;
  /** The tax on a buy-in in per cent: the player pays it besides the chips. */
  buyInTax: number;
  /** The tax on a player's profit in per cent, taken when the table closes. */
  winnerTax: number;
  canWithdraw: Flag;
  /** Withdrawals are whole multiples of this. */
  buyOutCreditUnits: Amount;
  /** The chips that have to stay at the table. */
  minReserveCredit: Amount;
}

/** What tournaments offer: the way to their tables, and their live data. */
export interface TournamentFunc {
  /** Brings the player to the table at which a tournament has seated him. */
  doPlayerMove(move: PlayerMoved): void;
  /**
   * Opens the table, or lets it wait for a free slot. Resolves when the next table may open. `isHere` tells whether the
   * player still waits for this one.
   */
  enterTable(move: PlayerMoved, isHere: () => boolean): Promise<void>;
  /** Opens the tournament table that has waited longest. Has to be called when a slot has become free. */
  checkTournamentTableQ(): void;
  removeJoinedTableListByTid(tid: Id): void;
  /**
   * Takes the player's last table in a tournament out of `joinedTableList`. Has to be called before he enters once more,
   * since his new seat may be at that very table. Returns what puts it back, for an entry that is refused.
   */
  unjoinLastTable(tyid: Id): () => void;
  /** Forgets all seats when the session is over: somebody else may log in. */
  forgetSeats(): void;

  /** Ends the live data of a tournament. */
  unsubscribeTournament(): void;
  /** Passes the live data of a tournament on to the views and tables that show it. */
  updateRealTimeDetail(data: FullTourneyData): void;
  /** Brings the live data up to date with what has changed. Nothing in this edition calls it. */
  updateCurrentSubscriptionData(increment: IncrTourneyData): void;

  /**
   * Asks for the detail of a tournament, also of one that is over. `cid` is the club for which the player looks at it,
   * the current one if left out; `eliminated` tells that he is out.
   */
  getEventDetailAPI(request: { tyid: Id; cid?: Id; eliminated?: 1 }): Promise<EventDetail | undefined>;
}

/** The messages that go between the client and the ludo server. */
export interface LudoKingEvents {
  /** Takes a message of the ludo server, and passes it on to the tables that it concerns. */
  setLudoEvents(message: LudoMessage | LudoRefusal): void;
  /** Sends a command; false when there is no line, and it is lost. */
  sendEvent(command: LudoCommand): boolean;
  /** Asks the server anew for matches that found no slot. Has to be called when a slot has become free. */
  checkLudoKingQ(): void;
}

/** Automatic purchase of tambola tickets. It is there once the lobby or a room of tambola has been open. */
export interface TambolaService {
  connect(): void;
  /** Closes the connection, and forgets all orders. */
  disconnect(): void;
  /** Orders automatic purchase. Resolves with whether the server agreed, which the player has read. */
  subHousieAuto(order: { tid: Id; tickets: number; rounds: number }): Promise<boolean>;
  /** Cancels automatic purchase. Resolves with whether the server agreed, which the player has read. */
  cancelHousieAuto(tid: Id): Promise<boolean>;
}
