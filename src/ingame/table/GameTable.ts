import { $app } from '../../app/app';
import type { DlgCallbacks, DlgOptions } from '../../app/contracts/libraries';
import type { FamilyRules, Seat, SeatEntry, SeatStore, TableWithSeats, TourneySetup } from '../../app/contracts/table';
import { hideDlgOther, yesnoBox } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { showProgress } from '../../app/dialogs/progress';
import { isSet } from '../../app/flags';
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
import { camera } from './media/camera';
import type { Throw } from './media/events';
import { isLiveVideoTable, isVIP } from './media/MediaTable';
import { createVoices } from './media/voices';
import { createOrders, type Orders } from './orders';
import { peerRules } from './rules';
import { createSeatStore, isTaken } from './SeatStore';
import { SocketTable } from './SocketTable';
import { createTableDialog } from './tableDialog';

/** The time to wait for the server's answer to a player who leaves, before he reads that it may not have heard him. */
const LEAVE_ANSWER_MS = 3000;

/**
 * The time that a player needs to read that the server may not have heard him leave. An earlier tap is the second one
 * of a double tap, and no second wish.
 */
const READING_MS = 1000;

/**
 * A table at which players sit down and buy chips: keeps the seats, and passes on what the player wants with his own.
 * What is drawn, on the canvas or as a page, is the business of the classes that extend it.
 */
export abstract class GameTable extends SocketTable implements TableWithSeats {
  // These are given by the table's tournament, before `ini`.
  declare tyid?: Id;
  declare tourneyName?: TourneyName;
  declare tourneyType?: TourneyType;
  declare tourneyTime?: string;
  /** How blinds and antes are paid: given by a tournament, and told by the rounds of any table. */
  declare tournamentBlindsMode?: number;
  declare isBullet?: boolean;
  declare tourneyChips?: Amount;
  declare breakMode?: BreakMode;
  declare blockedDevice?: BarredDevices;
  declare playerMoved?: PlayerMoved;
  declare playTourney?: TourneySetup['playTourney'];

  readonly rules: FamilyRules = peerRules;
  /** Sends an event to the table's server. Classes of games with more to say declare it anew. */
  declare readonly send: Send<PeerTableActions>;

  seats: SeatStore = createSeatStore(0);
  status?: string | undefined;
  gameInfo?: (GameInfo & { forcedBet?: unknown }) | undefined;
  spectatorInfo?: Spectators | undefined;
  /** The price of a thrown emoji, in gems. */
  emojiGem = 1;

  seated = false;
  selfSeatId?: SeatId | undefined;
  /** True when the player sits out after this hand. */
  willSitOut = false;
  /** True when the player stands up after this hand. */
  willStandUp = false;
  /** True when the player leaves the table after this hand. */
  willLeaveTable = false;
  withdrawPending = false;
  /** True while the player has asked for a seat, and has no answer yet. */
  awaitsSeat = false;

  /** True once the tournament moves the player to another table: word that he has left does not close this one then. */
  isSwitchingTable = false;
  /** True when the tournament is over for the player: the table closes once the summary has been read. */
  closeTableAfterSummary = false;
  /** Closes the table; it waits here until the summary has been read. */
  afterSummaryHandler?: (() => void) | undefined;

  /** The server's demand that the player buys chips. It ends with his answer, with its time, and with his seat. */
  private demand?: Scope;
  private readonly handledSteps = new Set<string>();
  /** True after the line was lost: the next list of seats is newer than the last result. */
  private isBehind = false;
  private readonly dlgBuyin = createTableDialog('buyin', this);
  private readonly dlgWithdraw = createTableDialog('withdraw', this);
  private readonly dlgRedeemBullet = createTableDialog('redeemBullet', this);
  private readonly voices = createVoices(this.scope, (uid, speaks) => this.showAudioIcon(uid, speaks));
  private orders?: Orders;
  /** The player's wish to leave, until the server has let him go. */
  private leaving?: { isInHand: boolean; end(mayClose: boolean): void } | undefined;
  /**
   * The moment (ms) from which the player knows that the server may not hear him: if he asks to leave again, he leaves
   * all the same.
   */
  private warnedAt = Number.POSITIVE_INFINITY;
  /** True when the server has closed the connection: nobody will answer at this table any more. */
  private hasHungUp = false;

  /** The player's own seat, as all see it; undefined while he watches. */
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

  /** The player is on his way out, and has no hand to see to its end: nothing is bet for him any more. */
  get isLeaving(): boolean {
    return this.leaving?.isInHand === false;
  }

  override destroy(): void {
    this.endLeaving(false);
    super.destroy();
  }

  /* ---------- Joining and leaving ---------- */

  /** Binds the events that the servers of this family tell at all their tables. */
  protected abstract registerFamily(): void;

  /** Binds the events: once, before the table joins. Games call this first, then `this.connection.listen<…>({ … })`. */
  protected register(): void {
    this.registerFamily();
    this.orders = createOrders(this);
    this.connection.listen<{ connect: []; disconnect: [reason?: string] }>({
      connect: () => {
        this.hasHungUp = false;
      },
      disconnect: (reason) => {
        this.hasHungUp = reason === 'io server disconnect';
        if (this.hasHungUp) this.endLeaving(true);
      },
    });
  }

  override setTablePause(): void {
    this.isBehind = true;
  }

  override doJoinResult(result: { code: string }): void {
    super.doJoinResult(result);
    // A player who comes back before the server let him go has to ask again.
    this.willStandUp = false;
    this.willLeaveTable = false;
    this.awaitsSeat = false;
    this.warnedAt = Number.POSITIVE_INFINITY;
  }

  /** Opens the table anew, as after a reload; a player who only watches leaves it. */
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
    const isAsked = isTournament || !$app.velkarmode;
    if (isAsked && !(await yesnoBox(warning, 'leave table', this.scope))) return false;
    return this.leaveSeat();
  }

  /**
   * Leaves without a question, and tells whether the table may be closed. A seat costs money until the server has heard
   * of it: a player who has one stays until then, or until he asks again though he knows that he may not be heard.
   */
  async leaveSeat(): Promise<boolean> {
    const { isTournament, seated, joined, token, connection } = this;
    const hasSeat = seated || this.awaitsSeat || (!joined && isSet(token.isResit));
    if (!hasSeat && isTournament) $app.tournamentFunc.removeJoinedTableListByTid(this.tableId);
    if (!hasSeat || this.hasHungUp || Date.now() >= this.warnedAt) return super.leaveTable();
    if (!connection.send('leaveTable', this.tableId)) {
      this.warnUnheard();
      return false;
    }

    // In other editions a player sees his hand to its end.
    const isInHand = !$app.velkarmode && this.getSelfCurrentStatus() === 'player' && this.status !== 'JOIN';
    const needsWord = Boolean(isTournament) || isInHand;
    this.endLeaving(false);
    this.willLeaveTable = needsWord;
    this.orders?.sent('leaveTable', () => this.endLeavingBySeats());
    return new Promise((end) => {
      const leaving = { isInHand, end };
      this.leaving = leaving;
      // A player who has asked again meanwhile has waited as long.
      const warn = () => this.leaving && this.warnUnheard();
      void connection.isHeard(LEAVE_ANSWER_MS).then((isHeard) => {
        if (!isHeard) warn();
        // A server that has forgotten the player gives him no word.
        else if (isTournament) this.scope.after(LEAVE_ANSWER_MS, warn);
        else if (!needsWord && this.leaving === leaving) this.endLeaving(true);
      });
    });
  }

  /** Ends the player's wish to leave. `mayClose` tells that the server lets him go. */
  private endLeaving(mayClose: boolean): void {
    const { leaving } = this;
    this.willLeaveTable = false;
    this.leaving = undefined;
    if (leaving && mayClose) this.disconnect();
    leaving?.end(mayClose);
  }

  private warnUnheard(): void {
    this.willLeaveTable = false;
    showNotice({
      msg: 'The server may not have heard that you want to leave. Leave again to go all the same.',
      duration: 'slow',
      class: 'warn',
    });
    this.warnedAt = Math.min(this.warnedAt, Date.now() + READING_MS);
  }

  /** Ends the wish to leave when the seats are told anew, and returns whether they say that the player has left. */
  private endLeavingBySeats(): boolean {
    this.endLeaving(!this.seated);
    return !this.seated;
  }

  doLeaveResult(status: string): void {
    if (!this.leaving) return;
    const { isTournament } = this;
    if (status !== 'success') {
      this.endLeaving(false);
      this.warnedAt = Number.POSITIVE_INFINITY;
      showNotice({ msg: "You can't leave the table now.", class: 'warn' });
    } else if (this.leaving.isInHand && !isTournament && this.status !== 'JOIN') {
      this.willLeaveTable = true;
      this.warnedAt = Number.POSITIVE_INFINITY;
      showNotice({ msg: 'You will leave the table at the end of this round.', class: 'success' });
    } else {
      // A player who was warned meanwhile reads that it is over.
      if (isTournament || this.warnedAt < Number.POSITIVE_INFINITY)
        showNotice({ msg: 'You have left the table.', class: 'success' });
      this.endLeaving(true);
    }
  }

  /**
   * Calls `leave` when the server has shown the player out: at once, or, when he is out of a tournament, after he has
   * read in peace how it went.
   */
  private afterSummary(leave: () => void): void {
    if (this.isSwitchingTable) return;
    if (this.closeTableAfterSummary) this.afterSummaryHandler ??= leave;
    else leave();
  }

  hasLeft(): void {
    this.afterSummary(() => {
      // A player who has just asked to leave goes where he wanted to go.
      if (this.leaving && !this.willLeaveTable) this.endLeaving(true);
      else this.close();
      showNotice({ msg: 'You have left the table.', class: 'success' });
    });
  }

  override setTableClosed(): void {
    this.afterSummary(() => super.setTableClosed());
  }

  /* ---------- What the player wants ---------- */

  async takeSeat(seatId: SeatId): Promise<void> {
    if (this.seated || this.isTournament) return;
    // The player may take his time over the question for the camera.
    if (isVIP(this) && (!(await camera.mayTakeSeat(this)) || this.seated || this.isDestroyed)) return;
    const request = await $app.gameTableFunc.buyIn(this, seatId);
    if (request) this.takeSeatEx(request);
  }

  takeSeatEx(request: BuyInRequest): void {
    const isForSeat = request.command === 'takeSeat';
    // While the player chose his chips he may have got a seat, or lost his. Without a line there is no answer to wait for.
    if (isForSeat === this.seated || !this.send('gameControl', request)) showProgress(false);
    else if (isForSeat) this.awaitsSeat = true;
    else {
      showNotice({ msg: 'Top-up requested.', duration: 'fast' });
      this.orders?.sent('reBuyIn', this.willHave(Number(request.buyAmount)));
    }
  }

  playerAction(command: 'standUp' | 'sitOut' | 'sitIn'): boolean {
    const isSent = this.send('gameControl', { command });
    if (isSent && command === 'standUp') this.orders?.sent('standUp', () => !this.seated);
    return isSent;
  }

  /** Returns a test for later: whether so many more chips have come to the seat. */
  private willHave(more: Amount): () => boolean {
    const chips = () => this.selfSeat?.walletDue ?? this.selfSeat?.wallet ?? 0;
    const expected = roundTo(chips() + more, 2);
    return () => roundTo(chips(), 2) === expected;
  }

  /** Sends orders about bullets, the portions in which players take their chips at some tournaments. */
  private get sendBullets() {
    return this.send as unknown as Send<BettingActions>;
  }

  getBulletRange(): void {
    this.sendBullets('getBulletRange');
  }

  redeemBullet(bullets: number): void {
    this.sendBullets('redeemBullets', { bullets });
  }

  doWithdrawEx(request: WithdrawRequest): void {
    if (this.send('withdraw', request)) this.orders?.sent('withdraw', this.willHave(-request.buyOut));
  }

  cancelWithdrawEx(): void {
    if (this.send('cancelWithdraw')) this.orders?.sent('cancelWithdraw', () => !this.withdrawPending);
  }

  /** Asks a player who is out of chips to buy some within these seconds; otherwise he loses the seat. */
  async askForChips(seconds: number): Promise<void> {
    if (this.selfSeatId === undefined) return;
    this.demand?.close();
    const demand = this.scope.child();
    this.demand = demand;
    demand.after((seconds - 1) * 1000, demand.close);
    const request = await $app.gameTableFunc.reBuyin(this, this.selfSeatId, demand);
    if (request) this.takeSeatEx(request);
    demand.close();
  }

  /** Plays the last words of this player once more. */
  replayVoice(uid: Id): void {
    const clip = this.seats.byUid(uid)?.lastVoice;
    if (!clip) return;
    $app.stopAllSound();
    this.voices.replay(clip);
  }

  sendThrowEmoji(idx: number, uid: Id, isAtAll: boolean): void {
    const others = this.seats.list.flatMap(({ player, seatId }) =>
      player && seatId !== this.selfSeatId ? [player.uid] : [],
    );
    const toUid = isAtAll ? others : [uid];
    if (toUid.length) this.send('throwEmoji', { idx, toUid, fromUid: this.selfUid, isThrow: 1 });
  }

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

  /* ---------- What the events come to ---------- */

  /**
   * Whether this step of the round was handled before, and is to be skipped: a round is sent again after each
   * reconnection. With `record`, it counts as handled from now on.
   */
  checkGameSteps(key: string, record = true): boolean {
    if (this.handledSteps.has(key)) return true;
    if (record) this.handledSteps.add(key);
    return false;
  }

  /** Takes in the round that begins or goes on. */
  doGameInfo(told: GameInfo): void {
    // A round that tells no stakes has those of the last one.
    const info = { forcedBet: this.gameInfo?.forcedBet, ...told };
    if (!sameId(info.roundId, this.gameInfo?.roundId)) {
      if (this.gameInfo || this.rules.firstGameInfoResets) this.reset();
      this.handledSteps.clear();
    }
    this.gameInfo = info;
    this.emojiGem = info.emojiGem ?? this.emojiGem;
    if (info.mode !== undefined) this.tournamentBlindsMode = info.mode;
    this.setTableInfo(info);
    this.afterGameInfo(info);
  }

  /**
   * True when the result has told what each player has: until the show-down is over, a list of seats may be older. At
   * hold'em it stays false: the latest list always counts, and a player who leaves takes his hand with him.
   */
  get isSettled(): boolean {
    return false;
  }

  /** Remembers that chips have come to the own seat, or have left it, since the result. */
  chipsMoved(): void {
    if (this.isSettled) this.checkGameSteps('chipsMoved');
  }

  /**
   * Whether this is the player, and his chips have moved since the result, which says no more what he has: the lists of
   * seats do.
   */
  hasMovedChips(uid: Id | undefined): boolean {
    return sameId(uid, this.selfUid) && this.checkGameSteps('chipsMoved', false);
  }

  /**
   * Takes in who sits where. While hands are shown, players keep the wallet that they see: the winnings are still on
   * their way.
   */
  setUsers(seats: readonly SeatEntry[]): void {
    // First the table turns to the player, then the seats show.
    this.setSelfSeat(seats.find((seat) => isTaken(seat) && sameId(seat.uid, this.selfUid))?.seatId);
    const { isSettled, isBehind } = this;
    this.isBehind = false;
    this.seats.set(seats, {
      // The result may be told before the state.
      isShowDown: isSettled || this.status === 'SHOWDOWN',
      isSettled: (uid) => isSettled && !isBehind && !this.hasMovedChips(uid),
    });
  }

  hearVoice(clip: VoiceClip): void {
    const seat = this.seats.byUid(clip.uid);
    if (seat) this.seats.update(seat.seatId, { lastVoice: clip });
    else showNotice({ msg: `${clip.username} ${translate('is speaking')}` });
    this.voices.add(clip);
  }

  /** Gives the player his seat; without one, he watches. */
  setSelfSeat(seatId: SeatId | undefined): void {
    if (seatId !== undefined && Number(seatId) === this.selfSeatId) return;
    if (seatId === undefined && !this.seated) return;
    this.selfSeatId = seatId === undefined ? undefined : Number(seatId);
    if (seatId === undefined) this.demand?.close();
    this.setSeat(seatId !== undefined);
  }

  setSeat(seated: boolean): void {
    this.seated = seated;
    this.awaitsSeat = false;
    this.showFace();
  }

  /** Tells the player that he has no seat any more, and closes what belonged to it. */
  hasStoodUp(): void {
    this.setClubCredit();
    // With several tables open, the dialog may belong to another one.
    if ($app.gameTable.length === 1) hideDlgOther();
    this.hideDlgBuyin();
    this.hideDlgWithdraw();
    if (this.leaving) {
      showNotice({ msg: 'You have left the table.', duration: 'fast', class: 'success' });
      this.endLeaving(true);
    } else showNotice({ msg: 'You have stood up from the table.', class: 'success' });
    this.willStandUp = false;
    this.withdrawPending = false;
    this.setSelfSeat(undefined);
  }

  /* ---------- Hooks for the classes that extend this one ---------- */

  /** Clears the table for a new round: nothing of the last one stays. */
  reset(): void {}
  setTableInfo(_info: GameInfo): void {}
  afterGameInfo(_info: GameInfo): void {}
  /** Called when somebody has sat down; `selfSeatId` is set when it was the player. */
  afterSeatAssigned(_message: SeatAssigned): void {}
  /** Called when somebody has stood up. */
  afterDowngradeToStander(_message: { uid: Id; stoodUpSeatId?: SeatId }): void {}
  setNetworkSelected(): void {}
  setCollapsed(_collapsed: boolean): void {}
  showEmoji(_seatId: SeatId, _emoji: EmojiChoice): void {}
  showThrow(_thrown: Throw): void {}
  showAudioIcon(_uid: Id, _speaks: boolean): void {}
  /** Shows the picture that a player's camera has taken of him. */
  setLiveProPic(_seatId: SeatId, _image: string): void {}
  updateWaitingFrame(_missing: number): void {}
  /** Renews the player's credit at the club, above the tables. */
  setClubCredit(): void {}
}
