import { $app } from '../../app/app';
import type { DlgCallbacks, DlgOptions } from '../../app/contracts/libraries';
import type { FamilyRules, Seat, SeatEntry, SeatStore, TableWithSeats, TourneySetup } from '../../app/contracts/table';
import { hideDlgOther, yesnoBox } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { showProgress } from '../../app/dialogs/progress';
import { sameId } from '../../app/ids';
import type { Scope } from '../../app/scope';
import { roundTo } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import type { Amount, BarredDevices, Id, SeatId, TourneyName } from '../../wire/basics';
import type { BettingActions } from '../../wire/betting';
import type { PeerTableActions, SeatAssigned } from '../../wire/peerTable';
import type {
  BuyInRequest,
  EmojiChoice,
  GameInfo,
  Spectators,
  VoiceClip,
  WithdrawRequest,
} from '../../wire/tableSocket';
import type { BreakMode, PlayerMoved, TourneyType } from '../../wire/tourney';
import type { Send } from './connection';
import { createLeaving } from './leaving';
import { camera } from './media/camera';
import type { Throw } from './media/events';
import { isLiveVideoTable, isVIP } from './media/MediaTable';
import { createVoices } from './media/voices';
import { createOrders, type Orders } from './orders';
import { peerRules } from './rules';
import { createSeatStore, isTaken } from './SeatStore';
import { SocketTable } from './SocketTable';
import { createTableDialog } from './tableDialog';

/**
 * A table at which players sit down and buy chips: keeps the seats, and passes on what the player wants with his own.
 * What is drawn, on the canvas or as a page, is the business of the classes that extend it.
 */
export abstract class GameTable extends SocketTable implements TableWithSeats {
  // A tournament gives its tables these fields before `ini`. `TourneySetup` explains them.
  declare tyid?: Id;
  declare tourneyName?: TourneyName;
  declare tourneyType?: TourneyType;
  declare tourneyTime?: string;
  /** What players pay before the cards come, one of `StakesMode`. The tournament gives it, or the rounds tell it. */
  declare tournamentBlindsMode?: number;
  declare isBullet?: boolean;
  declare tourneyChips?: Amount;
  declare breakMode?: BreakMode;
  declare blockedDevice?: BarredDevices;
  declare playerMoved?: PlayerMoved;
  declare playTourney?: TourneySetup['playTourney'];

  /** The rules in which tables with seats differ from one another. */
  readonly rules: FamilyRules = peerRules;
  /** Sends an event to the table's server. Classes whose games send more events declare it anew. */
  declare readonly send: Send<PeerTableActions>;

  seats: SeatStore = createSeatStore(0);
  /** The state of the round, such as "SHOWDOWN", as the server names it. */
  status?: string | undefined;
  /** The running round, as the server has last told it. */
  gameInfo?: (GameInfo & { forcedBet?: unknown }) | undefined;
  /** Who plays at the table, who watches and who has left; undefined until the server has told it. */
  spectatorInfo?: Spectators | undefined;
  /** The price of a thrown emoji, in gems. */
  emojiGem = 1;

  seated = false;
  /** The number of the player's own seat; undefined while he watches. */
  selfSeatId?: SeatId | undefined;
  /** True when the player sits out after this hand. */
  willSitOut = false;
  /**
   * True while entries of the menu are disabled because the player has asked to stand up after this hand. Always
   * false with `velkarmode` and at the ceme games, whose menu stays the same.
   */
  willStandUp = false;
  /** True while the player waits to leave: for the end of his hand or, in a tournament, for an answer. */
  willLeaveTable = false;
  /** True while a withdrawal of chips waits for the end of the hand. */
  withdrawPending = false;
  /** True while the player has asked for a seat, and has no answer yet. */
  awaitsSeat = false;

  /** True once the tournament moves the player to another table. The event that he has left doesn't close this one. */
  isSwitchingTable = false;
  /** True when the tournament is over for the player: the table closes once the summary has been read. */
  closeTableAfterSummary = false;
  /** Closes the table. It is kept here until the player has read the summary. */
  afterSummaryHandler?: (() => void) | undefined;

  /** The server's demand that the player buys chips. It ends with his answer, with its time, and with his seat. */
  private chipsDemand?: Scope;
  /** The demand for chips that the player has answered without a line: he is asked again once the table has joined. */
  private unheardDemand?: Scope | undefined;
  /** The steps of this round that `checkGameSteps` has recorded. */
  private readonly handledSteps = new Set<string>();
  /** True when events may be missed, as on a lost line: the next list of seats is newer than the last result. */
  protected hasMissedEvents = false;
  private readonly dlgBuyin = createTableDialog('buyin', this);
  private readonly dlgWithdraw = createTableDialog('withdraw', this);
  private readonly dlgRedeemBullet = createTableDialog('redeemBullet', this);
  private readonly voices = createVoices(this.scope, (uid, speaks) => this.showAudioIcon(uid, speaks));
  /** The player's orders that wait for an answer; undefined until the table joins. */
  private orders?: Orders;
  private readonly leaving = createLeaving(this, (isDone) => this.orders?.remember('leaveTable', isDone));

  /**
   * The player's own seat; undefined while he watches, and always at ggniu, which keeps its players in `players` and
   * leaves `seats` empty.
   */
  get selfSeat(): Seat | undefined {
    return this.selfSeatId === undefined ? undefined : this.seats.list[this.selfSeatId];
  }
  get isFold(): boolean {
    return this.selfSeat?.isFold ?? false;
  }
  get isSitOut(): boolean {
    return this.selfSeat?.isSitOut ?? false;
  }
  get mostUpdatedWallet(): Amount | undefined {
    return this.selfSeat?.wallet;
  }

  /** True while the player is on his way out, and has no hand to see to its end: nothing is bet for him any more. */
  get isLeaving(): boolean {
    return this.leaving.isOnWayOut;
  }

  override destroy(): void {
    this.leaving.end(false);
    super.destroy();
  }

  /* ---------- Joining and leaving ---------- */

  /** Binds the events that the servers of this family tell at all their tables. */
  protected abstract registerFamily(): void;

  /**
   * Binds the events: once, before the table joins. Games add handlers of their own, which run before these if they are
   * bound before.
   */
  protected register(): void {
    this.registerFamily();
    this.orders = createOrders(this);
  }

  override setTablePause(): void {
    this.hasMissedEvents = true;
  }

  override doJoinResult(result: { code: string }): void {
    super.doJoinResult(result);
    // A player who joins again can ask anew to stand up or to leave, and waits for no seat any more.
    this.willStandUp = false;
    this.awaitsSeat = false;
    this.leaving.forget();
    const { unheardDemand } = this;
    this.unheardDemand = undefined;
    if (this.joined && unheardDemand && !unheardDemand.isClosed) void this.offerChips(unheardDemand);
  }

  /**
   * Opens the table anew, as after a reload; a player who only watches leaves it. Nothing in this edition calls it.
   */
  restart(): void {
    this.hideDlgBuyin();
    this.hideDlgWithdraw();
    if (this.seated) void $app.gameTableFunc.restartGameTable(this);
    else this.close();
  }

  override async leaveTable(force = false): Promise<boolean> {
    if (force) return super.leaveTable();
    const { isTournament, seated } = this;
    const warning =
      isTournament && seated
        ? 'You will be Sit-Out while you are away from the tournament table. Are you sure you would like to leave the table?'
        : 'Are you sure you would like to leave the table?';
    const asksFirst = isTournament || !$app.velkarmode;
    if (asksFirst && !(await yesnoBox(warning, 'leave table', this.scope))) return false;
    return this.leaveSeat();
  }

  /** Leaves without a question, and tells whether the table may be closed. */
  leaveSeat(): Promise<boolean> {
    return this.leaving.ask();
  }

  doLeaveResult(status: string): void {
    this.leaving.answer(status);
  }

  /**
   * Calls `leave` at once or, when a tournament is over for the player, after he has read its summary. For a player who
   * is moved to another table it is never called.
   */
  private afterSummary(leave: () => void): void {
    if (this.isSwitchingTable) return;
    if (this.closeTableAfterSummary) this.afterSummaryHandler ??= leave;
    else leave();
  }

  /** Closes the table when the server says that the player has left it. */
  afterLeaving(): void {
    this.afterSummary(() => {
      // If the player has asked to leave, the code that waits for the answer closes the table. With `willLeaveTable` it
      // is closed here.
      if (this.leaving.isAsked && !this.willLeaveTable) this.leaving.end(true);
      else this.close();
      showNotice({ msg: 'You have left the table.', class: 'success' });
    });
  }

  override setTableClosed(): void {
    this.afterSummary(() => super.setTableClosed());
  }

  /* ---------- What the player wants ---------- */

  /** Lets the player choose his chips for this seat, and buys it. */
  async takeSeat(seatId: SeatId): Promise<void> {
    if (this.seated || this.isTournament) return;
    // While the player is asked for his camera, he may get a seat, or the table may close.
    if (isVIP(this) && (!(await camera.mayTakeSeat(this)) || this.seated || this.isDestroyed)) return;
    const request = await $app.gameTableFunc.buyIn(this, seatId);
    if (request) this.takeSeatEx(request);
  }

  /**
   * Sends what the buy-in dialog came to: a seat with chips, or more chips for the seat that the player has. Returns
   * false when it was not sent.
   */
  takeSeatEx(request: BuyInRequest): boolean {
    const isForSeat = request.command === 'takeSeat';
    // While the dialog was open, the player may have got a seat, or lost his. Without a line, no answer comes.
    if (isForSeat === this.seated || !this.send('gameControl', request)) {
      showProgress(false);
      return false;
    }
    if (isForSeat) this.awaitsSeat = true;
    else {
      this.chipsDemand?.close();
      showNotice({ msg: 'Top-up requested.', duration: 'fast' });
      this.orders?.remember('reBuyIn', this.gainTest(Number(request.buyAmount)));
    }
    return true;
  }

  /** Returns false when there is no line. */
  playerAction(command: 'standUp' | 'sitOut' | 'sitIn'): boolean {
    const isSent = this.send('gameControl', { command });
    if (isSent && command === 'standUp') this.orders?.remember('standUp', () => !this.seated);
    return isSent;
  }

  /** The player's chips at this table, with those that a result still owes him. */
  protected get ownChips(): Amount {
    return this.selfSeat?.walletDue ?? this.selfSeat?.wallet ?? 0;
  }

  /** Returns a test for later: whether the player has so many chips more than now. */
  private gainTest(added: Amount): () => boolean {
    const expected = roundTo(this.ownChips + added, 2);
    return () => roundTo(this.ownChips, 2) === expected;
  }

  /** Sends orders about bullets, the portions in which players take their chips at some tournaments. */
  private get sendBullets() {
    return this.send as unknown as Send<BettingActions>;
  }

  /** Asks how many bullets the player can take. */
  getBulletRange(): void {
    this.sendBullets('getBulletRange');
  }

  redeemBullet(bullets: number): void {
    this.sendBullets('redeemBullets', { bullets });
  }

  /** Sends what the withdraw dialog came to. */
  doWithdrawEx(request: WithdrawRequest): void {
    if (this.send('withdraw', request)) this.orders?.remember('withdraw', this.gainTest(-request.buyOut));
  }

  cancelWithdrawEx(): void {
    if (this.send('cancelWithdraw')) this.orders?.remember('cancelWithdraw', () => !this.withdrawPending);
  }

  /** Asks the player to buy chips within these seconds or lose his seat: he has too few for the next hand. */
  async askForChips(seconds: number): Promise<void> {
    if (this.selfSeatId === undefined) return;
    this.chipsDemand?.close();
    const demand = this.scope.child();
    this.chipsDemand = demand;
    // The question ends a second early: an answer in the last second could come too late.
    demand.after((seconds - 1) * 1000, demand.close);
    await this.offerChips(demand);
  }

  /** Lets the player buy the chips that the server demands. The demand stays open if his order can't be sent. */
  private async offerChips(demand: Scope): Promise<void> {
    if (this.selfSeatId === undefined) return;
    const request = await $app.gameTableFunc.reBuyin(this, this.selfSeatId, demand);
    if (request && !this.takeSeatEx(request)) this.unheardDemand = demand;
    else demand.close();
  }

  replayVoice(uid: Id): void {
    const clip = this.seats.byUid(uid)?.lastVoice;
    if (!clip) return;
    $app.stopAllSound();
    this.voices.replay(clip);
  }

  /** Throws the thing with this number at a player or, with `isAtAll`, at all others. */
  sendThrowEmoji(idx: number, uid: Id, isAtAll: boolean): void {
    const others = this.seats.list.flatMap(({ player, seatId }) =>
      player && seatId !== this.selfSeatId ? [player.uid] : [],
    );
    const toUid = isAtAll ? others : [uid];
    if (toUid.length) this.send('throwEmoji', { idx, toUid, fromUid: this.selfUid, isThrow: 1 });
  }

  /** Returns false when there is no line. */
  requestPlayerVideo(uid: Id): boolean {
    return this.send('requestPlayerVideo', { selfUid: this.selfUid, uid });
  }

  /** Lets the others see the player from now on, at tables where photos are live. */
  showFace(): void {
    if (this.seated && isLiveVideoTable(this)) void camera.updateLiveProPic(this);
  }

  showDlgBuyin(options: DlgOptions, callbacks?: DlgCallbacks): void {
    void this.dlgBuyin.show(options, callbacks);
  }
  hideDlgBuyin(): void {
    void this.dlgBuyin.hide();
  }
  showDlgWithdraw(options: DlgOptions, callbacks?: DlgCallbacks): void {
    void this.dlgWithdraw.show(options, callbacks);
  }
  hideDlgWithdraw(): void {
    void this.dlgWithdraw.hide();
  }
  showDlgRedeemBullet(options: DlgOptions, callbacks?: DlgCallbacks): void {
    void this.dlgRedeemBullet.show(options, callbacks);
  }
  hideDlgRedeemBullet(): void {
    void this.dlgRedeemBullet.hide();
  }

  /** Whether the player plays, sits without a hand, or watches. */
  getSelfCurrentStatus(): 'player' | 'seatedSpectator' | 'spectator' {
    if (!this.seated) return 'spectator';
    return this.selfSeat?.status === 'playing' ? 'player' : 'seatedSpectator';
  }

  /* ---------- What the server's events change ---------- */

  /**
   * Whether this step of the round was handled before: a round is sent again after each reconnection. From now on it
   * counts as handled, unless `record` is false.
   */
  checkGameSteps(key: string, record = true): boolean {
    if (this.handledSteps.has(key)) return true;
    if (record) this.handledSteps.add(key);
    return false;
  }

  /** Keeps what the server says of the round that begins or goes on, and clears the table for a new one. */
  doGameInfo(received: GameInfo): void {
    // A round that tells no stakes has those of the last one.
    const info = { forcedBet: this.gameInfo?.forcedBet, ...received };
    if (!sameId(info.roundId, this.gameInfo?.roundId)) {
      if (this.gameInfo || this.rules.firstGameInfoResets) this.reset();
      // A withdrawal waits no longer than the hand. The event that tells its end may be lost with the line.
      if (this.gameInfo) this.withdrawPending = false;
      this.handledSteps.clear();
    }
    this.gameInfo = info;
    this.emojiGem = info.emojiGem ?? this.emojiGem;
    if (info.mode !== undefined) this.tournamentBlindsMode = info.mode;
    this.setTableInfo(info);
    this.afterGameInfo(info);
  }

  /**
   * True when the result has told what each player has. Until the show-down is over, a list of seats may be older than
   * that, and the hand of a player who leaves stays in sight. At hold'em it is always false: the latest list counts,
   * and the hand goes with its player.
   */
  get isSettled(): boolean {
    return false;
  }

  /** Remembers that chips have come to the own seat, or have left it, since the result. */
  noteMovedChips(): void {
    if (this.isSettled) this.checkGameSteps('chipsMoved');
  }

  /**
   * Whether this is the player, and chips have come to his seat or left it since the result. Then the lists of seats
   * say what he has, and the result doesn't any more.
   */
  hasMovedChips(uid: Id | undefined): boolean {
    return sameId(uid, this.selfUid) && this.checkGameSteps('chipsMoved', false);
  }

  /**
   * Stores which player sits where, and with what. While hands are shown, players keep the wallet that they see: the
   * winnings are still on their way.
   */
  setUsers(seats: readonly SeatEntry[]): void {
    // The seats move around the table before they are drawn, so that the player finds his own at the bottom.
    this.setSelfSeat(seats.find((seat) => isTaken(seat) && sameId(seat.uid, this.selfUid))?.seatId);
    const { isSettled, hasMissedEvents } = this;
    this.hasMissedEvents = false;
    this.seats.set(seats, {
      // The result may come before the event that changes `status`.
      isShowDown: isSettled || this.status === 'SHOWDOWN',
      isSettled: (uid) => isSettled && !hasMissedEvents && !this.hasMovedChips(uid),
    });
  }

  /** Plays what somebody at the table has said. If he has a seat, it is kept there, to be heard once more. */
  hearVoice(clip: VoiceClip): void {
    const seat = this.seats.byUid(clip.uid);
    if (seat) this.seats.update(seat.seatId, { lastVoice: clip });
    else showNotice({ msg: `${clip.username} ${translate('is speaking')}` });
    this.voices.add(clip);
  }

  /** Seats the player here, or makes him a spectator when no seat is given. */
  setSelfSeat(seatId: SeatId | undefined): void {
    if (seatId !== undefined && Number(seatId) === this.selfSeatId) return;
    if (seatId === undefined && !this.seated) return;
    this.selfSeatId = seatId === undefined ? undefined : Number(seatId);
    if (seatId === undefined) this.chipsDemand?.close();
    this.setSeat(seatId !== undefined);
  }

  setSeat(seated: boolean): void {
    this.seated = seated;
    this.awaitsSeat = false;
    this.showFace();
  }

  /** Tells the player that he has no seat any more, and closes what belonged to it. */
  afterStandingUp(): void {
    this.setClubCredit();
    // With several tables open, the dialog may belong to another one.
    if ($app.gameTable.length === 1) hideDlgOther();
    this.hideDlgBuyin();
    this.hideDlgWithdraw();
    if (this.leaving.isAsked) {
      showNotice({ msg: 'You have left the table.', duration: 'fast', class: 'success' });
      this.leaving.end(true);
    } else showNotice({ msg: 'You have stood up from the table.', class: 'success' });
    this.willStandUp = false;
    this.withdrawPending = false;
    this.setSelfSeat(undefined);
  }

  /* ---------- Hooks for the classes that extend this one ---------- */

  /** Clears the table: nothing of the last round stays. */
  reset(): void {}
  /** Writes the numbers of the table and the round on the felt, and the stakes. */
  setTableInfo(_info: GameInfo): void {}
  afterGameInfo(_info: GameInfo): void {}
  /**
   * Called at hold'em, masuk and ggniu when somebody has sat down. If it was the player, `selfSeatId` is his new seat
   * already.
   */
  afterSeatAssigned(_message: SeatAssigned): void {}
  /** Called at hold'em, masuk and ggniu when somebody has stood up. */
  afterDowngradeToStander(_message: { uid: Id; stoodUpSeatId?: SeatId }): void {}
  /** Called when another server line is in use. */
  setNetworkSelected(): void {}
  /** Called when the table goes into its quadrant of the canvas, and when it is enlarged. */
  setCollapsed(_collapsed: boolean): void {}
  showEmoji(_seatId: SeatId, _emoji: EmojiChoice): void {}
  showThrow(_thrown: Throw): void {}
  showAudioIcon(_uid: Id, _speaks: boolean): void {}
  /** Shows the picture that a player's camera has taken of him. */
  setLiveProPic(_seatId: SeatId, _image: string): void {}
  /** Says how many players are missing until a round can begin. */
  updateWaitingFrame(_missing: number): void {}
  /** Asks anew how much credit the player has at the club. */
  setClubCredit(): void {}
}
