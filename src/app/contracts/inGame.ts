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
  /** Four at most, without gaps. */
  gameTable: OpenTable[];
  /** The one from which the player opens a further table. */
  thisTable?: OpenTable | undefined;
  /** The enlarged one; absent while all stand in their quadrants. */
  activeTableIdx?: number | undefined;
  isMinimised: boolean;
  /** The table that is being opened; 0: none. One at a time, the others wait in `gameTableQue`. */
  addingTid: Id;
  gameTableQue: GameTableEntry[];
  /** Tournament tables that found no slot. */
  tournamentTableQueue: PlayerMoved[];
  /** Opens them one after the other. */
  addGameQue(): void;

  /** All tables in their quadrants, or one over the whole canvas. */
  collapseTables(): void;
  enlargeTable(slot: number): void;
  /** The same two, as a table that is a page asks for them. */
  switchAllTable(): void;
  switchTable(slot: number): void;
  canSwitchTable(): boolean;
  /** The slot of the table with this number in the lobby. */
  getTableIdx(id: Id): number | undefined;
  /** Puts everything in its place again when a table has been drawn or one of its dialogs has come or gone. */
  layoutTables(): void;

  /** Another server line, where there is one; `force` does not wait for the watchdog. */
  reconnectWSNetwork(force?: boolean): void;
  /** The player's own choice of a line, by its place in `lines`. */
  switchNetwork(idx: number): void;
  /** Every table connects anew. */
  resetWSNetwork(): void;
  /** When the player looked away from his tables, in ms; 0: he is here. */
  pauseAppTimer: number;
  /** He is back this very moment: the server may still take his old connection for another device. */
  hasResumed: boolean;
}

/** The canvas, which runs while tables are shown and rests meanwhile. */
export interface Stage {
  enterGame(): void;
  enterLobby(): void;
  /** The player looks at the stakes of this game: all that its table needs gets ready meanwhile. */
  prepare(gameId: GameId): void;
}

export interface GameTableFunc {
  /** Opens a cash table, now or when its turn comes. */
  addGameTable(tableId: Id, clubId: Id, gameId: GameId, password?: string): void;
  /** Gives a table its slot, draws it and lets it join. Undefined: it came to nothing, and the player knows why. */
  openTable(gameId: GameId, setup: TableSetup & Partial<TourneySetup>): Promise<ServedTable | undefined>;
  leaveGameTable(table: OpenTable, force?: boolean): Promise<void>;
  /** Closes a table without a word to its server. After the last one the player is on the page of its game. */
  dropTable(table: OpenTable): void;
  /** Draws a table anew in its slot; the server sends the running round again. With `other`, that table takes its place. */
  restartGameTable(table: ServedTable, other?: TableSetup & TourneySetup): Promise<void>;
  isTableFull(): boolean;
  checkMaxTable(clubId: Id, maxTables: number): boolean;
  /** Remembers the open tables for the next visit. */
  storeGameTable(): void;

  /** Side panels, by selector. What is opened in the scope ends when the panel goes. */
  showMenu(panel: string): Scope;
  hideMenu(panel: string): void;
  showGameMenu(table: OpenTable): void;
  showNewAddGame(): void;
  /** The same as a dialog of three steps: club, game, table. */
  doAddGame(): Promise<void>;
  showHandDetail(table: ServedTable): void;
  showLiveScore(table: TableWithSeats): void;
  showTourneyLiveScore(table: TableWithSeats): void;
  showPlayerProfile(uid: Id, table: TableWithPlayers): void;
  /** Resolves when it is closed. */
  showVideoPlayer(clip: VideoClip, title: string): Promise<void>;
  showGameSettings(table: OpenTable): void;
  /** Resolves when it is closed. `tab` 0 hand ranks, 1 rules, 2 insurance. */
  showGameInfo(gameId: GameId, tab: number): Promise<void>;
  showTableSettings(settings: TableSettings): void;
  fetchJackpotPayout(gid: GameId): Promise<ReplyOf<'getJackpotPayout.php'>['item'] | undefined>;

  doLeaveRoomBtn(table: OpenTable): void;
  doStandUpBtn(table: OpenTable): void;
  doSitOutBtn(table: OpenTable): void;

  /** The dialogs resolve with the order to send, or with undefined when the player thinks better of it. */
  buyIn(table: TableWithSeats, seatId: SeatId): Promise<BuyInRequest | undefined>;
  /** `demand`: the server wants him to buy some, for as long as it is open. Who closes the dialog then stands up. */
  reBuyin(table: TableWithSeats, seatId: SeatId, demand?: Scope): Promise<BuyInRequest | undefined>;
  /** `seconds`: so long the server waits. Undefined: the player gave no answer. */
  bankerBuyIn(table: TableWithSeats, limits: BuyInLimits, seconds: number): Promise<BankerTopUp | undefined>;
  withdraw(table: TableWithSeats, seatId: SeatId): Promise<WithdrawRequest | undefined>;

  /** Tournament tables entered in this run. */
  joinedTableList: Id[];

  /** Gives the running ludo matches their tables; `force` opens a new lobby where none waits. */
  moveLudoTable(force?: boolean): void;
  /** Resolves when the next table may open. `isHere`: the player still waits for this one. */
  addLudoTable(entry: LudoEntry, isHere: () => boolean): Promise<void>;
}

export interface TableSettings {
  gameId: GameId;
  tableId: Id;
  /** Per cent. */
  buyInTax: number;
  winnerTax: number;
  canWithdraw: Flag;
  buyOutCreditUnits: Amount;
  minReserveCredit: Amount;
}

export interface TournamentFunc {
  doPlayerMove(move: PlayerMoved): void;
  /** Opens the table, or lets it wait for a free slot. Resolves when the next table may open. */
  enterTable(move: PlayerMoved): Promise<void>;
  /** A slot is free. */
  checkTournamentTableQ(): void;
  removeJoinedTableListByTid(tid: Id): void;
  /** The session is over: somebody else may log in. */
  forgetSeats(): void;

  unsubscribeTournament(): void;
  updateRealTimeDetail(data: FullTourneyData): void;
  updateCurrentSubscriptionData(increment: IncrTourneyData): void;

  /** Also of one that is over. `cid`: the club of the table at which it is asked; `eliminated` when the player is out. */
  getEventDetailAPI(of: { tyid: Id; cid?: Id; eliminated?: 1 }): Promise<EventDetail | undefined>;
}

export interface LudoKingEvents {
  setLudoEvents(message: LudoMessage | LudoRefusal): void;
  /** False: there is no line, and it is lost. */
  sendEvent(command: LudoCommand): boolean;
  /** A slot is free: matches that found none may come. */
  checkLudoKingQ(): void;
}

/** The socket of automatic purchase. It is there once a tambola page has been open. */
export interface TambolaService {
  connect(): void;
  /** Also forgets the rooms that it bought in. */
  disconnect(): void;
  /** Each resolves with the server's answer, which the player has read. */
  subHousieAuto(order: { tid: Id; tickets: number; rounds: number }): Promise<boolean>;
  cancelHousieAuto(tid: Id): Promise<boolean>;
}
