import type { Container } from 'pixi.js';
import type {
  Amount,
  BarredDevices,
  GameId,
  Id,
  Player,
  SeatId,
  SeatInfo,
  SeatStatus,
  StoreItems,
  TourneyName,
} from '../../wire/basics';
import type { SeatSummary } from '../../wire/cardTable';
import type { HoldemGameInfo } from '../../wire/holdem';
import type { ClubTableItem } from '../../wire/http/lobby';
import type { PlayerInfo } from '../../wire/peerTable';
import type {
  BuyInRequest,
  GameInfo,
  JoinToken,
  Spectators,
  VideoClip,
  VoiceClip,
  WithdrawRequest,
} from '../../wire/tableSocket';
import type { BreakMode, PlayerMoved, TourneyType } from '../../wire/tourney';
import type { Scope, Stop } from '../scope';
import type { DlgCallbacks, DlgOptions } from './libraries';
import type { GameSetting } from './styles';

/** What every table has before `ini`. */
export interface SlotSetup {
  tableId: Id;
  /** The club under which the player is at the table; `token.ucid` is the same. */
  clubId: Id;
  selfUid: Id;
  /** The rules of the table. Those of a cash table stand here; a tournament has hardly any, and ludo only the club. */
  token: Partial<JoinToken> & { ucid: Id };
  /** The table's record as the lobby knows it; each kind of table fills what it has. */
  tableInfo: Partial<ClubTableItem>;
  /** 1 at a table where players only go all in or fold. */
  isAOF: 0 | 1;
  isTournament: 0 | 1;
  /** The emoji sets, card styles and table styles from which the player can choose. */
  gameSetting: GameSetting;
}

/** What a table with a server of its own is given besides: a cash table by the lobby, others by their tournament. */
export interface TableSetup extends SlotSetup {
  /** The name of the machine to which the table's socket leads. */
  machine: string;
  /** The number of decimals of amounts. */
  decimal: 0 | 2;
  /** The seconds for an action. */
  waitSec: number;
  /** True when the table has a jackpot, and this launch shows it. */
  isJackpotEnabled: boolean;
  /** The name of the mode that players read, such as "Classic Mode"; absent at tables that show none. */
  modeName?: string;
}

/** What a tournament's table is given besides. */
export interface TourneySetup {
  /** The id of the tournament. */
  tyid: Id;
  tourneyName: TourneyName;
  tourneyType: TourneyType;
  /** The announced start of the tournament; absent when the request for its details has failed. */
  tourneyTime?: string;
  /** What players pay before the cards come, one of `StakesMode`. */
  tournamentBlindsMode: number;
  /** True when an entry has several bullets, which are stacks of chips. */
  isBullet: boolean;
  /** The chips of one bullet. */
  tourneyChips: Amount;
  breakMode: BreakMode;
  /** The devices that are barred from the tournament; absent when the request for its details has failed. */
  blockedDevice?: BarredDevices;
  /**
   * The move that brought the player here; it is kept to open the table again. Its `isReEntry` becomes 0 once the
   * player is out, so that another re-entry at this table opens it anew.
   */
  playerMoved: PlayerMoved;
  /** Adds levels, breaks and bullets to a table that is drawn and has not joined yet. Cash tables never fetch it. */
  playTourney(table: TableWithSeats): TourneyPlay;
}

/** The part of a table that only tournaments have. */
export interface TourneyPlay {
  /**
   * The lines for the felt: the level, its clock, and the next one; until they are known, the stakes of the hand. One
   * that `isClear` is less faint than the others.
   */
  lines(stakes: { caption?: string; stakes: string }): { text: string; isClear?: boolean }[];
}

/** A table in its slot, whatever is played there: all that slots, layout and the menu need of it. */
export interface OpenTable extends SlotSetup, Partial<TourneySetup> {
  readonly gameId: GameId;
  /** The slot, and so the quadrant: top left, top right, bottom left, bottom right. */
  idx: number;
  /** The number that the client has given its "join" at ludo: by it, the answer finds this table. */
  id?: number;

  readonly scope: Scope;

  /**
   * Draws the table. One with a server of its own then asks to join, but doesn't wait for the answer, so that the next
   * table may open.
   */
  ini(): Promise<void>;
  destroy(): void;
  /**
   * Leaves the table. Unless forced, it may ask the player first. True when the table may be closed, false when the
   * player stays.
   */
  leaveTable(force?: boolean): Promise<boolean>;

  disconnect(): void;
  /** Connects again, so that the server tells what is being played. */
  reconnect(): void;
  /**
   * Stops what goes on, because the player looks elsewhere or the line is lost, until the server tells the round again.
   */
  setTablePause(): void;
  /** Ends what the player is saying into the microphone. The others hear it only if `send` is true. */
  stopRecord?(send: boolean): void;
  /** Tells the table that another server line is in use. */
  setNetworkSelected?(): void;
  /** Shows at the player's own seat how good the line is. */
  setNetworkLight?(colour: 'green' | 'yellow' | 'red'): void;
  /** True when the table's server answers at short intervals, so that silence means a dead line. Absent at ludo. */
  readonly hasHeartbeat?: boolean;

  /** All that is drawn of the table; absent until then. */
  frmTable?: Container | undefined;
  /** The part of the table that is a page, as at ggniu. */
  panel?: HTMLElement | undefined;
  /** Fits icons and panels to the table's size: in its quadrant, or over the whole canvas. */
  setCollapsed?(collapsed: boolean): void;
}

/** A table with a server of its own: all but ludo. */
export interface ServedTable extends OpenTable, TableSetup {
  /** Connects, and asks to join. */
  joinTable(): void;
}

/** A table where players sit down and buy chips: all but ludo and video poker. `hasSeats` tells it from the others. */
export interface TableWithSeats extends ServedTable {
  /** The state of the round, such as "SHOWDOWN", as the server names it. */
  status?: string | undefined;
  gameInfo?: (GameInfo & Partial<Pick<HoldemGameInfo, 'minReserveCredit' | 'buyOutCreditUnits'>>) | undefined;
  seats: SeatStore;
  spectatorInfo?: Spectators | undefined;
  /** The price of one thrown emoji in gems. */
  emojiGem: number;

  seated: boolean;
  selfSeatId?: SeatId | undefined;
  isFold: boolean;
  isSitOut: boolean;
  /** True when the player sits out after this hand. */
  willSitOut: boolean;
  /**
   * True while entries of the menu are disabled because the player has asked to stand up after this hand. Always
   * false with `velkarmode` and at the ceme games, whose menu stays the same.
   */
  willStandUp: boolean;
  /** True while the player waits to leave: for the end of his hand or, in a tournament, for an answer. */
  willLeaveTable: boolean;
  /** The player who is the banker at ggniu. */
  bankerSelected?: { uid: Id } | undefined;

  /** The player's own chips, at tables where they may be withdrawn. */
  mostUpdatedWallet?: Amount | undefined;
  /** True when a withdrawal waits for the end of the hand. */
  withdrawPending: boolean;

  /** Leaves without a question. True when the table may be closed, false when the player stays. */
  leaveSeat(): Promise<boolean>;
  /** Asks for the buy-in, then sits down. */
  takeSeat(seatId: SeatId): void;
  /** Sends an action of the player; false when there is no line, and he knows. */
  playerAction(command: 'standUp' | 'sitOut' | 'sitIn'): boolean;
  /** Sends the order that the buy-in dialog came to. */
  takeSeatEx(request: BuyInRequest): void;
  /** Sends the order that the withdraw dialog came to. */
  doWithdrawEx(request: WithdrawRequest): void;
  cancelWithdrawEx(): void;
  /** Asks for the bullets that are left in a tournament, then offers them. */
  getBulletRange(): void;

  showDlgBuyin(options: DlgOptions, callbacks?: DlgCallbacks): void;
  hideDlgBuyin(): void;
  showDlgWithdraw(options: DlgOptions, callbacks?: DlgCallbacks): void;
  hideDlgWithdraw(): void;

  /** Throws the thing with the number `idx` at a player, or at all others. */
  sendThrowEmoji(idx: number, uid: Id, isAtAll: boolean): void;
  /** Asks a player for a clip; false when there is no line, and the player knows. */
  requestPlayerVideo(uid: Id): boolean;
  /** Plays the last voice message of this player once more. */
  replayVoice(uid: Id): void;

  /** True when the tournament is over for the player: the table closes once the summary has been read. */
  closeTableAfterSummary?: boolean;
  /** Closes the table; called once the player has read the summary of his tournament. */
  afterSummaryHandler?: (() => void) | undefined;
}

/** A table where players look at one another's profiles and throw things: those with seats, and ludo. */
export type TableWithPlayers = OpenTable & Pick<TableWithSeats, 'seated' | 'emojiGem' | 'sendThrowEmoji'>;

/** A class of tables. A new table gets its `TableSetup` before `ini` is called. */
export type TableClass = new (idx: number, gameId: GameId) => ServedTable;

/** Destroys the table, frees its slot and lays out the others. `route` is for a player who has no table any more. */
export type CloseTable = (table: OpenTable, route: string) => void;

/** A seat and the player on it, whichever event told of them. */
export interface Seat extends StoreItems {
  readonly seatId: SeatId;
  status: SeatStatus;
  /** The player; absent on an empty seat. */
  player?: Player | undefined;
  /** The player's chips at the table. They are kept here alone. */
  wallet: Amount;
  /** The wallet that the player has once the chips have arrived that are still on their way. */
  walletDue?: Amount | undefined;
  /** The chips in front of the seat. */
  amount: Amount;
  /** What the player has bet against the banker in this hand; 0 at games without one. */
  bankerAmount: Amount;
  isBanker: boolean;
  isFold: boolean;
  isAllIn: boolean;
  isSitOut: boolean;
  /** The time chips that the player has left in a tournament: each buys more time. */
  balanceTimeChips?: number;
  /** The bullets, stacks of chips, that the player has not taken yet in a tournament. */
  balanceBullets?: number;
  lastVoice?: VoiceClip | undefined;
  /** The player's video clip that waits to be watched. */
  video?: VideoClip | undefined;
}

/**
 * What the events tell of a seat, each in its own form. A free seat is null, has the status "empty" or none, or is left
 * out of the list.
 */
export type SeatEntry = SeatInfo | PlayerInfo | SeatSummary | null;

/** The time at which a list of seats is told, which decides whether its wallets show. */
export interface ListTime {
  isShowDown: boolean;
  /** Whether the result has told this player's wallet, so that the list may be older. */
  isSettled?(uid: Id): boolean;
}

/** The seats of a table. Events feed it, the views draw from it. */
export interface SeatStore {
  /** The seats by their number. */
  readonly list: readonly Seat[];
  byUid(uid: Id | undefined): Seat | undefined;

  /**
   * Takes a list of all seats. What an entry does not tell stays as it was, as long as the same player sits there; but
   * `isSitOut`, `isBanker` and `bankerAmount` are left out when they are false or 0. During a show-down the wallets of
   * those who play are only noted as due: they would tell how it ends. One that the result has told stays due as it is.
   */
  set(entries: readonly SeatEntry[], time?: ListTime): void;
  update(seatId: SeatId, change: Partial<Omit<Seat, 'seatId'>>): void;

  /** Notes the wallet that the player will have. He sees it when it is paid. */
  owe(seatId: SeatId, wallet: Amount): void;
  /** Shows the wallets that were owed, at this seat or at all. */
  pay(seatId?: SeatId): void;

  onChange(redraw: (seat: Seat) => void): Stop;
  /** Draws all seats anew: they are the same but look different now. */
  redraw(): void;
}

/**
 * Where tables with seats differ, for the parts that they share: mostly the peer tables (hold'em, masuk, ggniu) from
 * the card and domino tables.
 */
export interface FamilyRules {
  /** True when the first "gameInfo" clears the table like any new round. */
  firstGameInfoResets: boolean;
  /** True when six seats and more stand closer together along the sides: chips, cards and buttons need room below. */
  tightSides: boolean;
  /** The place of the dealer's button from the seat, by the direction in which its chips lie. */
  dealerButton: Record<'u' | 'd' | 'l' | 'r', { x: number; y: number }>;
  /** True when the table closes as another device takes the session. */
  closesWithSession: boolean;
  /**
   * True when the player and the server are told that a video clip came from somebody without a seat, or that the app
   * may no longer use the camera at a VIP table. Where it is false, neither is told; but a browser that fails to take a
   * live photo then explains in a dialog that the table needs the camera.
   */
  reportsMediaFaults: boolean;
  /** True when only the first "jackpotBought" of a round counts; else any that comes before its show-down does. */
  jackpotOnceARound: boolean;
}
