import type { GameId, Id } from '../../wire/basics';
import type { ReplyOf, RequestOf } from '../../wire/http';
import type {
  ClubRecord,
  ClubTableItem,
  LeaderBoard,
  LudoArena,
  MyClubsInfo,
  QuickJoinStake,
} from '../../wire/http/lobby';
import type { Registration } from '../../wire/http/tourney';
import type { Tourney, TourneyDetails } from '../../wire/tourney';
import type { Scope, Stop } from '../scope';
import type { RequestOptions } from './libraries';

/** The pages by handler; each takes the parts of its address as texts. */
export interface Routes {
  /** The login page. */
  home(): Promise<void>;
  regist(): void;
  /** The choice of a name, for a player from Facebook who has none. */
  fbregist(): void;
  /** The choice of a photo and a name, for a player who has no photo yet. */
  init_profile(): void;
  /** The request for a new password. */
  reset_pswd(): void;
  /** The entry of the code that was sent to the player's phone. */
  lb_verifycode(): void;
  /** The choice of a new password, with the code that was sent. */
  lb_resetpw_setnew(): void;
  /** The entry of a PIN, a service that is not available yet. */
  lb_verifypin(): void;
  /** The guide to the web app on the home screen. */
  pwa(): void;

  gamelist(cid: string): void;
  /** A game with its stakes. An `aof` of "1" asks for its all-in-or-fold tables. */
  gamepage(gid: string, aof: string): void;
  gametable(): void;
  jackpot(): void;
  leaderboard(): void;
  tutorials(): void;
  tournament_home(cid: string): void;
  /** The page of a tournament. Nothing reads its `isCompleted`. */
  tournament_event(cid: string, tyid: string, isCompleted: string): void;
  lobby_tourneyJoined(cid: string): void;

  profile(): void;
  update_profile(): void;
  /** The upload of a photo of the player's own. */
  update_head(): void;
  /** The choice of a picture from the web store, or from those that everybody has. */
  display_photo(): void;
  updatepwd(): void;
  preferences(): void;
  feedback(): void;
  inboxmsg(cid: string): void;
  terms_service(): void;
  privacy_policy(): void;
  version_info(): void;
  /** The page with the web store. */
  store(): void;
  lb_cashier(): void;
  /** The statement of a club by days and games. Nothing reads its `week`. */
  club_statement(cid: string, week: string): void;
  /** The statement of one day. `week` is only a part of the address to which the page leads back. */
  club_statement_detail(cid: string, date: string, week: string): void;
  create_club(): void;
  manage_club(cid: string): void;
  manage_players(cid: string): void;
  /** The names that the player gave others. */
  manage_nick(): void;

  /** The lobby of tambola, for which "tbl" stands in names. */
  lb_tblLobby(cid: string): void;
  lb_tblStatement(cid: string): void;
  lb_tblCreateProfile(cid: string): void;
  tambola_gametable(tid: string): void;
}

/** The player's clubs and balances, kept up to date for all who show them. */
export interface ClubInfo {
  /** Asks the service for the clubs and balances. All who watch hear of them too. */
  getMyClubInfoApi(): Promise<MyClubsInfo | undefined>;
  /** The clubs and balances as last heard. */
  getClubInfo(): MyClubsInfo | undefined;
  getClubInfoById(cid: Id): ClubRecord | undefined;
  /** Runs something with what is known, and again with each answer. */
  watch(run: (info: MyClubsInfo) => void): Stop;
  /** Asks at once, and then every five seconds, in the lobby and at the tables: one timer for all who watch. */
  startClubInfoInterval(): void;
  /** Stops the timer, and forgets the clubs and balances but for their stored record, "myClubsInfo". */
  clearClubInfoInterval(): void;
}

/** The lobby's requests for stakes, tables and tournaments, and the way into a table; in spite of its name, no list. */
export interface GameList {
  /** Asks for a table's record; without `table` in the answer it has ended. */
  getTableInfo(request: RequestOf<'getTableInfo.php'>): Promise<ReplyOf<'getTableInfo.php'> | undefined>;
  /** Asks for the tables of a club; without `cid`, of the current one. */
  getClubTablesApi(cid?: Id): Promise<ReplyOf<'getClubTables.php'> | undefined>;
  /** The tables of a club as last heard. */
  getClubTables(): ReplyOf<'getClubTables.php'> | undefined;
  getClubTableByTableId(tableId: Id, cid: Id): Promise<ClubTableItem | undefined>;
  getClubTablesByGid(gid: Id, cid: Id, options?: RequestOptions): Promise<ClubTableItem[] | undefined>;
  /** Asks for the arenas of ludo, the game 51. */
  getTableByGid(gid: 51, cid: Id): Promise<LudoArena[] | undefined>;
  /** Asks for the stakes of a game at which the player can be seated without choosing a table. */
  getQSTableApi(
    request: RequestOf<'getQJoinList.php'>,
    options?: RequestOptions,
  ): Promise<QuickJoinStake[] | undefined>;
  /** The id of a table with this stake. */
  quickJoinTableAPI(request: RequestOf<'getQJoinTableID.php'>): Promise<Id | undefined>;
  enterQuickJoinTable(table: { tid: Id; cid: Id; gid: Id }): Promise<void>;
  /** Opens a table, and asks for the password where one is needed. */
  enterTable(table: ClubTableItem): Promise<void>;
  /** Whether the player has this table open. */
  checkIsTableAdded(tableId: Id): boolean;

  getTournamentsByGID(request: RequestOf<'getTourneyByGID.php'>): Promise<Tourney[] | undefined>;
  /** Asks for the tournaments of the current club that were over on a day, "YYYY-MM-DD". */
  getTourneyByDate(date: string): Promise<Tourney[] | undefined>;
  /**
   * Asks for a tournament. One that is over comes from the archive. A refusal can lead a player in the lobby to the
   * list of tournaments.
   */
  getTourneyDetail(tyid: Id): Promise<TourneyDetails | undefined>;
  getCompletedTourney(tyid: Id): Promise<TourneyDetails | undefined>;
  registerTourneyAPI(entry: Registration): Promise<ReplyOf<'tourney/registerTourney.php'> | undefined>;
  unRegisterTourneyAPI(entry: Registration): Promise<boolean>;

  /** The single tables of a game, for a page or panel that offers them, kept fresh until the scope ends. */
  makeTableList(gid: GameId, aof: 0 | 1, scope: Scope): Promise<HTMLElement>;
  /** Shows what the marks in a list of tables mean: "#pokerLegend" or "#othersLegend", where the page has them. */
  setLegend(gid: GameId): void;

  /**
   * Asks for leader boards. A `type` of 1 to 4 stands for one kind of games, as "getLeaderBoard.php" has them: its
   * boards come with the newest first. 5 stands for the best ten of the newest month in each kind.
   */
  getLeaderBoardApi(type: number): Promise<LeaderBoard[] | undefined>;
}

/** The frame of the lobby pages; `openPage` sets it up for each of them. */
export interface NavMenu {
  /** Makes header and footer, once. */
  makeHeaderAndFooter(): Promise<void>;
  showAllNavMenu(withFooter?: boolean): void;
  hideAllNavMenu(): void;
  /** Hides all pages. */
  hideAllMainAreaTag(): void;
  showTagById(id: string): void;
  hideTagById(id: string): void;
  /** Shows a page, or an element within one, by its id. */
  showMainAreaPage(id: string): void;
  /** Shows "#lobbyOverlay", the shade behind the sub-menus of a header. The header of this edition has neither. */
  showMenuOverlay(): void;
  /** Hides "#lobbyOverlay", and the sub-menus of "#royalMenuUL" with it, where a header has them. */
  hideMenuOverlay(): void;
  /** Lets a tap on "#lobbyOverlay" close the sub-menus of a header that has them. */
  setMenuOverlay(): void;

  /** Writes a plain title in the header; without one, it has the player's photo and balances. */
  setPageTitle(title?: string): void;
  /** Writes the name of the current club as the header's title. */
  setClubTitle(): void;
  /**
   * Sets how much room stays free above the pages, where header and notices are, in a phone's pixels; 64 when no number
   * is given.
   */
  setMainContentPadding(pixels?: number): void;
  /** Leads the arrow in the header to a route, or "back" to the page before; without one there is no arrow. */
  setBackRedirect(route?: string): void;
  /** Marks a tab: 1 lobby, 2 cashier or tutorials, 3 store, 4 settings, 5 events. */
  setMenu(tab: number): void;
  /** Shows the greeting for Halloween, once in a run of the client. */
  makePopupHalloween(): Promise<void>;
  /** Fetches the page of events out of sight, before the player opens it. */
  makePopupIframe(): Promise<unknown>;
}

/** A picker of tables. It fills the lists "#qsBlinds", "#qsPlayers" and "#qsSpeed" of whatever page has them. */
export interface QuickSeat {
  /** Begins with the stakes of the game that the player looked at last. */
  setQuickSeat(): Promise<void>;
  /** Takes the chosen stake, and offers its numbers of players. */
  setQuickSeatPlayer(stake: string): void;
  /** Takes the chosen number of players, and offers its speeds. */
  setQuickSeatSpeed(players: string): void;
  /** The stakes to choose from, each with its numbers of players and their speeds. */
  currentQSTables?: ReplyOf<'getQSTables.php'>['tables'];
  /** The name of the chosen stake. */
  currentQSName?: string;
  /** The chosen number of players. */
  currentQSPlayer?: string;
  currentQSSpeed?: string;
}

/** The side panel that opens a further table. */
export interface AddGameFunc {
  /** Opens the panel. */
  ini(): void;
}
