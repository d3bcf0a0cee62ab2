import { $app } from '../../app/app';
import type { DlgCallbacks, DlgOptions } from '../../app/contracts/libraries';
import type { FamilyRules, Seat, SeatEntry, SeatStore, TableWithSeats, TourneySetup } from '../../app/contracts/table';
import { hideDlgConfirm, hideDlgOther, yesnoBox } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { showProgress } from '../../app/dialogs/progress';
import { sameId } from '../../app/ids';
import type { Stop } from '../../app/scope';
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
import { peerRules } from './rules';
import { createSeatStore } from './SeatStore';
import { SocketTable } from './SocketTable';
import { createTableDialog } from './tableDialog';

/**
 * A table at which players sit down and buy chips: keeps the seats, and passes on what the player wants with his own.
 * What is drawn, on the canvas or as a page, is the business of the classes that extend it.
 */
export abstract class GameTable extends SocketTable implements TableWithSeats {
  // Given by its tournament, before `ini`.
  declare tyid?: Id;
  declare tourneyName?: TourneyName;
  declare tourneyType?: TourneyType;
  declare tourneyTime?: string;
  declare tournamentBlindsMode?: number;
  declare isBullet?: boolean;
  declare tourneyChips?: Amount;
  declare breakMode?: BreakMode;
  declare blockedDevice?: BarredDevices;
  declare playerMoved?: PlayerMoved;
  declare playTourney?: TourneySetup['playTourney'];

  readonly rules: FamilyRules = peerRules;
  /** Classes of games with more to say declare it anew. */
  declare readonly send: Send<PeerTableActions>;

  seats: SeatStore = createSeatStore(0);
  status?: string | undefined;
  gameInfo?: GameInfo | undefined;
  spectatorInfo?: Spectators | undefined;
  emojiGem = 1;

  seated = false;
  selfSeatId?: SeatId | undefined;
  /** When the hand is over. */
  willSitOut = false;
  willStandUp = false;
  willLeaveTable = false;
  withdrawPending = false;

  /** The tournament moves the player: that he leaves this table does not close it. */
  isSwitchingTable = false;
  closeTableAfterSummary = false;
  afterSummaryHandler?: (() => void) | undefined;

  /** Ends the demand to buy chips. */
  private endDemand: Stop = () => {};
  private readonly steps = new Set<string>();
  private readonly dlgBuyin = createTableDialog('buyin', this);
  private readonly dlgWithdraw = createTableDialog('withdraw', this);
  private readonly dlgRedeemBullet = createTableDialog('redeemBullet', this);
  private readonly voices = createVoices(this.scope, (uid, speaks) => this.showAudioIcon(uid, speaks));
  /** Waits for the server's word that the player may go. */
  private leaving?: ((mayClose: boolean) => void) | undefined;

  /** The own seat, as all see it. */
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

  override destroy(): void {
    this.leaving?.(false);
    super.destroy();
  }

  /* ---------- Joining and leaving ---------- */

  /** What the servers of this family tell at all their tables. */
  protected abstract registerFamily(): void;

  /** Binds the events: once, before the table joins. Games call this first, then `this.connection.listen<…>({ … })`. */
  protected register(): void {
    this.registerFamily();
  }

  override joinTable(): void {
    this.willStandUp = false;
    this.willLeaveTable = false;
    // Who comes back before the server let him go has to ask again.
    this.leaving?.(false);
    super.joinTable();
  }

  /** Begins anew, as after a reload; who only watches leaves. */
  restart(): void {
    this.hideDlgBuyin();
    this.hideDlgWithdraw();
    if (this.seated) void $app.gameTableFunc.restartGameTable(this);
    else this.close();
  }

  override async leaveTable(force = false): Promise<boolean> {
    const { isTournament, seated } = this;
    if (force || (!isTournament && $app.velkarmode)) return super.leaveTable();
    const warning =
      isTournament && seated
        ? 'You will be Sit-Out while you are away from the tournament table. Are you sure you would like to leave the table?'
        : 'Are you sure you would like to leave the table?';
    if (!(await yesnoBox(warning, 'leave table'))) return false;
    // In other editions a player sees his hand to its end.
    const isInHand = this.getSelfCurrentStatus() === 'player' && this.status !== 'JOIN';
    if (!isTournament && !isInHand) return super.leaveTable();
    if (!this.seated) $app.tournamentFunc.removeJoinedTableListByTid(this.tableId);
    if (!this.send('leaveTable', this.tableId)) return false;
    this.willLeaveTable = true;
    this.leaving?.(false);
    return new Promise((resolve) => {
      this.leaving = resolve;
    });
  }

  /** The server has shown the player out. Who is out of a tournament reads in peace how it went. */
  private whenFree(leave: () => void): void {
    if (this.isSwitchingTable) return;
    if (this.closeTableAfterSummary) this.afterSummaryHandler ??= leave;
    else leave();
  }

  hasLeft(): void {
    this.whenFree(() => {
      this.close();
      showNotice({ msg: 'You have left the table.', class: 'success' });
    });
  }

  override setTableClosed(): void {
    this.whenFree(() => super.setTableClosed());
  }

  /** The server lets the player go. */
  left(): void {
    this.willLeaveTable = false;
    this.leaving?.(true);
    this.leaving = undefined;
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
    // Without a line there is no answer to wait for.
    if (!this.send('gameControl', request)) showProgress(false);
  }

  playerAction(command: 'standUp' | 'sitOut' | 'sitIn'): boolean {
    return this.send('gameControl', { command });
  }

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
    this.send('withdraw', request);
  }

  cancelWithdrawEx(): void {
    this.send('cancelWithdraw');
  }

  /** The player is out of chips: he buys some within these seconds, or loses the seat. */
  async askForChips(seconds: number): Promise<void> {
    if (this.selfSeatId === undefined) return;
    this.endDemand();
    hideDlgOther();
    this.endDemand = this.scope.after((seconds - 1) * 1000, () => {
      hideDlgConfirm();
      this.hideDlgBuyin();
    });
    const request = await $app.gameTableFunc.reBuyin(this, this.selfSeatId, true);
    if (!request) return;
    this.endDemand();
    this.takeSeatEx(request);
  }

  /** The last words of this player, once more. */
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

  /** Where photos are live, the others see the player from now on. */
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

  /** Plays, sits without a hand, or watches. */
  getSelfCurrentStatus(): 'player' | 'seatedSpectator' | 'spectator' {
    if (!this.seated) return 'spectator';
    return this.selfSeat?.status === 'playing' ? 'player' : 'seatedSpectator';
  }

  /* ---------- What the events come to ---------- */

  /** A round is sent again after each reconnection. True: this was handled before, skip it. */
  checkGameSteps(key: string, record = true): boolean {
    if (this.steps.has(key)) return true;
    if (record) this.steps.add(key);
    return false;
  }

  /** The round that begins or goes on. */
  doGameInfo(info: GameInfo): void {
    if (!sameId(info.roundId, this.gameInfo?.roundId)) {
      if (this.gameInfo || this.rules.firstGameInfoResets) this.reset();
      this.steps.clear();
    }
    this.gameInfo = info;
    this.emojiGem = info.emojiGem ?? this.emojiGem;
    this.setTableInfo(info);
    this.afterGameInfo(info);
  }

  /**
   * The result has told what each player has: until the show-down is over, no list of seats changes that. At hold'em
   * the latest list always counts, and who leaves takes his hand with him.
   */
  get isSettled(): boolean {
    return false;
  }

  /** Who sits where. While hands are shown, players keep the wallet that they see: the winnings are still on their way. */
  setUsers(seats: readonly SeatEntry[]): void {
    // First the table turns to the player, then the seats show.
    this.setSelfSeat(seats.find((seat) => seat?.seatId !== undefined && sameId(seat.uid, this.selfUid))?.seatId);
    const { isSettled } = this;
    // The result may be told before the state.
    this.seats.set(seats, { isShowDown: isSettled || this.status === 'SHOWDOWN', isSettled });
  }

  hearVoice(clip: VoiceClip): void {
    const seat = this.seats.byUid(clip.uid);
    if (seat) this.seats.update(seat.seatId, { lastVoice: clip });
    else showNotice({ msg: `${clip.username} ${translate('is speaking')}` });
    this.voices.add(clip);
  }

  /** None: the player watches. */
  setSelfSeat(seatId: SeatId | undefined): void {
    if (seatId !== undefined && Number(seatId) === this.selfSeatId) return;
    if (seatId === undefined && !this.seated) return;
    this.selfSeatId = seatId === undefined ? undefined : Number(seatId);
    this.setSeat(seatId !== undefined);
  }

  setSeat(seated: boolean): void {
    this.seated = seated;
    this.showFace();
  }

  /** The player has no seat any more. */
  hasStoodUp(): void {
    this.setClubCredit();
    hideDlgOther();
    this.hideDlgBuyin();
    this.hideDlgWithdraw();
    if (this.willLeaveTable) {
      showNotice({ msg: 'You have left the table.', duration: 'fast', class: 'success' });
      this.left();
    } else showNotice({ msg: 'You have stood up from the table.', class: 'success' });
    this.willStandUp = false;
    this.withdrawPending = false;
    this.setSelfSeat(undefined);
  }

  /* ---------- Hooks for the classes that extend this one ---------- */

  /** A new round: nothing of the last one stays. */
  reset(): void {}
  setTableInfo(_info: GameInfo): void {}
  afterGameInfo(_info: GameInfo): void {}
  /** Somebody sat down; `selfSeatId` is set when it was the player. */
  afterSeatAssigned(_message: SeatAssigned): void {}
  /** Somebody has stood up. */
  afterDowngradeToStander(_message: { uid: Id; stoodUpSeatId?: SeatId }): void {}
  setNetworkSelected(): void {}
  setCollapsed(_collapsed: boolean): void {}
  showEmoji(_seatId: SeatId, _emoji: EmojiChoice): void {}
  showThrow(_thrown: Throw): void {}
  showAudioIcon(_uid: Id, _speaks: boolean): void {}
  /** The player's camera has taken a picture of him. */
  setLiveProPic(_seatId: SeatId, _image: string): void {}
  updateWaitingFrame(_missing: number): void {}
  /** The player's credit at the club, above the tables. */
  setClubCredit(): void {}
}
