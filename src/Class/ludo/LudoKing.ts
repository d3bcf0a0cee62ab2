import { $app } from '../../app/app';
import type { GameSetting } from '../../app/contracts/styles';
import type { TableWithPlayers } from '../../app/contracts/table';
import { showNotice } from '../../app/dialogs/notices';
import { GameType } from '../../app/GameType';
import { sameId } from '../../app/ids';
import { createScope, type Scope } from '../../app/scope';
import { store } from '../../app/store';
import { creditText } from '../../ctrl/balances';
import { g } from '../../ingame/canvas/g';
import { closeTable } from '../../ingame/slots';
import { hideSidePanels } from '../../ingame/table/sidePanels';
import type { Id } from '../../wire/basics';
import type { LudoArena } from '../../wire/http/lobby';
import type { LudoRefusal } from '../../wire/ludo';
import { register, sendEvent, setRunning } from './LudoKingEvents';
import type { Match, MatchMessage } from './match';
import { Play } from './Play';
import { type LudoTable, rejoin, rememberAsLeft } from './queue';
import { TEXTS } from './texts';
import { LudoView } from './view/LudoView';
import { showMatching } from './view/Matching';

/** The time in which a "join" may still be answered: another one would pay for a second seat. */
const JOIN_ANSWER_MS = 10_000;
/** The time after a new connection in which the server may still tell a match that an earlier "join" has found. */
const WELCOME_MS = 3000;

/** A ludo table in its slot. It shows its lobby, or the search for a seat, until it has a match, which it keeps. */
export class LudoKing implements TableWithPlayers, LudoTable {
  readonly gameId = GameType.LudoKing;
  /** 0, since ludo is no game of all-in-or-fold. */
  readonly isAOF = 0;
  readonly isTournament = 0;
  /** The names for the table's menu, which takes one or the other by edition. */
  readonly tableInfo = { clubName: 'LudoKing', name: 'LudoKing' };
  readonly token: { ucid: Id };
  readonly selfUid = store.get('gameUser')?.userID ?? 0;
  /** Always true, since nobody can only watch ludo. */
  readonly seated = true;
  /** The number of the slot in which the table stands. */
  idx = 0;
  frmTable: LudoView | undefined;

  readonly scope = createScope();
  /** The scope of the search for a seat, while it goes on. */
  private matching: Scope | undefined;
  /** The time (as `Date.now` tells it) from which another "join" may go out. */
  private mayJoinAt = 0;
  private play: Play | undefined;

  /**
   * Makes a table that shows its lobby. `id` is the number of the "join" whose answer belongs to this table; messages
   * call it `idx`.
   */
  constructor(
    public id: number,
    readonly clubId: Id,
    private readonly tableList: readonly LudoArena[],
    readonly gameSetting: GameSetting,
  ) {
    this.token = { ucid: clubId };
  }

  get match(): Match | undefined {
    return this.play?.match;
  }
  get hasScoreBoard(): boolean {
    return Boolean(this.play?.scoreBoard);
  }
  /** The id of the arena's table; empty while there is no match. */
  get tableId(): Id {
    return this.match?.tid ?? '';
  }
  /** The price of a thrown emoji, in gems. */
  get emojiGem(): number {
    return this.match?.emojiGem ?? 0;
  }

  async ini(): Promise<void> {
    const view = new LudoView(this.scope, this.tableList, {
      menu: () => $app.gameTableFunc.showGameMenu(this),
      exit: () => this.close(),
      maximize: () => $app.enlargeTable(this.idx),
      findTable: () => this.joinTable(view),
      cancel: () => this.showLobby(),
      rejoin: () => rejoin(this),
      emoji: () => this.play?.toggleEmojiPanel(this.gameSetting.EmojiList),
      surrender: () => void this.play?.surrender(),
      roll: () => this.play?.roll(),
      reroll: (reroll) => this.play?.reroll(reroll),
      autoPlay: () => this.play?.toggleAutoPlay(),
    });
    this.frmTable = g.tablePanel.addChild(view);
    this.scope.add(() => view.destroy({ children: true }));
    view.setStage('lobbyStage');
    this.scope.add(register(this));
    this.scope.add(
      $app.infoService.onConnect(() => {
        this.mayJoinAt = Math.max(this.mayJoinAt, Date.now() + WELCOME_MS);
      }),
    );
    this.scope.add($app.clubInfo.watch(() => this.updateLobbyInfo()));
    void $app.clubInfo.getMyClubInfoApi();
  }

  destroy(): void {
    this.scope.close();
    hideSidePanels();
    $app.stopAllSound();
  }

  /** Leaves the table without telling the server: a running match goes on there, and the player may come back to it. */
  async leaveTable(): Promise<boolean> {
    if (this.match) rememberAsLeft(this.match.rid);
    return true;
  }

  close(): void {
    void this.leaveTable();
    closeTable(this, `#/gamelist/${this.token.ucid}`);
  }

  /** Says that ludo is unavailable, and closes the table. */
  showUM(): void {
    showNotice({ msg: TEXTS.unavailable, class: 'error' });
    this.close();
  }

  /* ---------- The line ---------- */

  /** Shows the match as it stands, when the line is lost or the player looks elsewhere. */
  setTablePause(): void {
    this.play?.settle();
  }

  /** Ends the search for a seat, when the line is lost or the player looks elsewhere. */
  disconnect(): void {
    if (this.matching) showNotice({ msg: 'LatencyErrorMsg', class: 'warn' });
    this.showLobby();
  }

  /** Closes the session's socket when another server line is in use: it connects anew by that one. */
  setNetworkSelected(): void {
    $app.infoService.disconnect();
  }

  /** Connects the session's socket if it is closed. The server then tells the player's matches anew. */
  reconnect(): void {
    $app.infoService.checkConnection();
  }

  /* ---------- The way to a match ---------- */

  private joinTable(view: LudoView): void {
    this.matching?.close();
    const matching = this.scope.child();
    this.matching = matching;
    // The "join" may be lost with the line. If it has arrived, the server tells the match when the player comes back.
    matching.add($app.infoService.onLost(() => this.disconnect()));
    view.setStage('matchingStage');
    showMatching(view.stages, matching);
    // The seat is paid for with the "join", which goes out after 2 seconds or more: until then, the player can cancel.
    const joinDelayMs = (2 + Math.floor(Math.random() * 3)) * 1000;
    matching.after(joinDelayMs, () => {
      const { tid } = view.lobby;
      if (tid === undefined) return this.showUM();
      $app.infoService.checkConnection();
      const asking = matching.child();
      const ask = () => {
        const waitMs = this.mayJoinAt - Date.now();
        if (waitMs > 0) asking.after(waitMs, ask);
        else if (this.sendJoin(tid)) asking.close();
      };
      asking.add($app.infoService.onConnect(ask));
    });
  }

  /**
   * Asks for a seat with a "join"; false when there is no line. The table takes its new number only when the "join" has
   * gone out: until then, the answer to an earlier one still finds it.
   */
  private sendJoin(tid: Id): boolean {
    const now = Date.now();
    if (!sendEvent({ cmd: 'join', tid, ucid: this.token.ucid, idx: now })) return false;
    this.id = now;
    this.mayJoinAt = now + JOIN_ANSWER_MS;
    // The number is stored, so that the answer finds this table after a reload, too.
    $app.gameTableFunc.storeGameTable();
    return true;
  }

  /** Ends the search when the server has answered "join", and there is no match: the next one may go out at once. */
  cancelMatching(): void {
    this.mayJoinAt = 0;
    this.showLobby();
  }

  /** Ends the search for a seat. If a "join" is still to be answered, its match comes to this table all the same. */
  private showLobby(): void {
    if (!this.matching) return;
    this.matching.close();
    this.matching = undefined;
    this.frmTable?.setStage('lobbyStage');
  }

  /** Takes the match that this table plays from now on, or the same match as it stands after a time without news. */
  setCurrentTable(match: Match): void {
    if (!this.frmTable) return;
    this.showLobby();
    this.id = match.idx || this.id;
    if (this.play) this.play.retell(match);
    else {
      const arena = this.tableList.find(({ id }) => sameId(id, match.tid));
      this.play = new Play(this, this.frmTable, this.scope, match, arena);
    }
    setRunning(match.rid, match.state !== 'SUMMARY');
    $app.gameTableFunc.storeGameTable();
    void $app.clubInfo.getMyClubInfoApi();
  }

  hear(message: MatchMessage): void {
    if (message.type === 'tableRefunded') this.showUM();
    else this.play?.hear(message);
  }

  refused(refusal: LudoRefusal): void {
    this.play?.refused(refusal);
  }

  sendThrowEmoji(emojiIdx: number, uid: Id, isAtAll: boolean): void {
    this.play?.throwEmoji(emojiIdx, uid, isAtAll);
  }

  /* ---------- What is shown around the match ---------- */

  setPlayerCount(counts: Record<string, number>): void {
    this.frmTable?.lobby.setPlayerCount(counts);
  }

  setLobbyRejoin(count: number): void {
    this.frmTable?.lobby.setLobbyRejoin(this.match ? 0 : count);
  }

  setCollapsed(collapsed: boolean): void {
    this.frmTable?.footer.setCollapsed(collapsed);
    this.updateLobbyInfo();
  }

  private updateLobbyInfo(): void {
    const club = $app.clubInfo.getClubInfoById(this.token.ucid);
    if (!club) return;
    const user = store.get('gameUser');
    this.frmTable?.header.setPlayer(user?.userName ?? '', user?.userInfo?.head ?? '', club.credit);
    if (($app.activeTableIdx ?? this.idx) === this.idx) g.clubCredit?.updateAmt(creditText(club.credit));
  }
}
