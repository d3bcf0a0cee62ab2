import type { Container, PointData } from 'pixi.js';
import { $app } from '../../app/app';
import type { TourneyPlay } from '../../app/contracts/table';
import { yesnoBox } from '../../app/dialogs/dialogs';
import { fullScreen, smolScreen } from '../../app/helpers';
import { onDemand } from '../../app/onDemand';
import type { Id, SeatId } from '../../wire/basics';
import type { EmojiChoice, GameInfo } from '../../wire/tableSocket';
import { type SeatPosition, seatCombo, seatPosition } from '../Config/seatPositions';
import { frameLoop } from '../canvas/frameLoop';
import { g } from '../canvas/g';
import { loadOne } from '../canvas/resources';
import { ease, FRAME_SECONDS } from '../TimeTween';
import { followClubCredit, showClubCredit } from './furniture/clubCredit';
import { EmojiPanel, makeEmoji } from './furniture/EmojiPanel';
import { Felt } from './furniture/Felt';
import { createNetworkMenu } from './furniture/NetworkMenu';
import { TableButtons } from './furniture/TableButtons';
import { TableInfo } from './furniture/TableInfo';
import { WaitingFrame } from './furniture/WaitingFrame';
import { GameTable } from './GameTable';
import { infoLines, type StakeLines } from './infoLines';
import type { TableJackpot } from './jackpot/tableJackpot';
import type { Throw } from './media/events';
import { isVIP } from './media/MediaTable';
import type { Recorder } from './media/Recorder';
import { loadThrowEmoji, playThrowEmoji, THINGS } from './media/thrown';
import type { LightColour } from './networkLight';
import { createSeatStore } from './SeatStore';
import { type EmojiPlace, SeatView } from './SeatView';
import { placesPassed, wayThrough } from './seatWays';
import { STYLE_RECORDS, tableImage } from './styles';

/** The time in which all seats move around the table, until the player's own is at the bottom. */
const MOVE_SECONDS = 15 * FRAME_SECONDS;

const { makeRecorder } = onDemand(['makeRecorder'], () => import('./media/Recorder'));

/**
 * A table on the canvas: the felt, the seats around it, and the furniture of every game, which is its icons, menus and
 * the writing on the felt.
 */
export abstract class SeatedTable extends GameTable {
  readonly userCardQty: number = 2;
  /** The seats as they are drawn, by seat number. */
  users: SeatView[] = [];
  /** True while the seats move around the table. */
  isMoveSeat = false;
  /** True while the table stands in its quadrant of the canvas, false while it fills the canvas. */
  collapsed = false;

  frmWaiting?: WaitingFrame;
  jackpot?: TableJackpot;
  readonly frmSeats = g.group('frmSeats');
  /** The layer for what lies above the game, such as the panel in which a player arranges his cards. */
  protected readonly frmPanels = g.group('frmPanels');
  /** The layer on which thrown things fly: above the game, and below the table's icons and panels. */
  private readonly throwEmojiLayout = g.group('throwEmojiLayout');
  /** The part of the table that its tournament adds. */
  private tourney?: TourneyPlay | undefined;
  private felt?: Felt;
  private info?: TableInfo;
  private buttons?: TableButtons;
  private frmEmoji?: EmojiPanel;
  private readonly networkMenu = createNetworkMenu(this);
  private recorder?: Recorder | undefined;
  /** The places around the felt. Until the player sits down, each seat is at the place with its own number. */
  private places: SeatPosition[] = [];
  /** The number of places by which every seat has moved on from its first place. */
  private placesMoved = 0;
  private stopMoving = () => {};

  async ini(): Promise<void> {
    this.seats = createSeatStore(Number(this.tableInfo.maxPersons) || 0);
    const [jackpotModule] = await Promise.all([
      this.isJackpotEnabled && import('./jackpot/Jackpot'),
      g.load(...this.files()),
    ]);
    if (this.isDestroyed) return;
    if (jackpotModule) this.jackpot = new jackpotModule.Jackpot(this);
    this.build();
    this.tourney = this.playTourney?.(this);
    this.joinTable();
    // On a slow line the table opens before all its pictures are there: felt and cards are drawn anew when theirs come.
    if (this.files().some((path) => !g.resources[path])) {
      void this.setBackgroundStyle();
      this.setCardStyle();
    }
  }

  override destroy(): void {
    $app.stopAllSound();
    super.destroy();
  }

  /* ---------- What a game adds ---------- */

  /** True while it is the player's own turn, in games in which players bet in turn. */
  get isSelfTurn(): boolean {
    return false;
  }

  /** The paths of the pictures and animations with which the table is drawn. */
  protected files(): string[] {
    return [tableImage(this.gameId)];
  }

  /** Draws the game's own things, above the seats. */
  protected makeGame(_frmTable: Container): void {}

  protected makeSeat(seatId: SeatId, position: SeatPosition): SeatView {
    return new SeatView(this, seatId, position);
  }

  /** The stakes, as the felt tells them. Those of a tournament are known only from its rounds. */
  protected stakes(_info: GameInfo): StakeLines {
    return { stakes: this.isTournament ? '' : String(this.tableInfo.forcedBet ?? '') };
  }

  protected afterMoveSeat(): void {}

  protected override register(): void {
    super.register();
    if (this.jackpot) this.connection.listen(this.jackpot.events);
  }

  /* ---------- Drawing ---------- */

  /** Draws the table with all its layers, the last one on top. */
  private build(): void {
    const frmTable = g.group('frmTable');
    // Each table has a render group of its own: what happens at one costs the others nothing.
    frmTable.enableRenderGroup();
    this.felt = frmTable.addChild(new Felt(g.texture(tableImage(this.gameId))));
    // Where players only go all in or fold (`isAOF`), the felt names the game so.
    this.info = frmTable.addChild(new TableInfo(this.gameId, this.isAOF));
    this.makeAvatar(frmTable);
    this.makeGame(frmTable);
    // The panels that the player opens while he waits lie above this frame.
    this.frmWaiting = frmTable.addChild(new WaitingFrame());
    if (this.jackpot) frmTable.addChild(this.jackpot);
    frmTable.addChild(this.throwEmojiLayout);
    this.buttons = frmTable.addChild(new TableButtons(this));
    frmTable.addChild(this.frmPanels);
    if (this.collapsed) frmTable.swapChildren(this.buttons, this.frmPanels);
    this.frmTable = g.tablePanel.addChild(frmTable);
    this.scope.add(() => frmTable.destroy({ children: true }));
    this.followPreferences();
    this.scope.add(followClubCredit(this));
    this.setClubCredit();
    if (!$app.velkarmode && isVIP(this)) void this.addRecorder();
  }

  /**
   * Shows at once what the player changes: his styles, also in another window, the names that he gives others, and
   * whether he reads amounts in his own currency as well.
   */
  private followPreferences(): void {
    const { preferencesEvent } = $app;
    this.scope.add(preferencesEvent.on('setBackgroundStyle', () => void this.setBackgroundStyle()));
    this.scope.add(preferencesEvent.on('setCardStyle', () => this.setCardStyle()));
    this.scope.add(preferencesEvent.on('updateNickName', () => this.seats.redraw()));
    // In spite of its name, this event also tells that the player has switched his own currency on or off.
    this.scope.add(
      preferencesEvent.on('updateQuickBetButton', () => {
        this.seats.redraw();
        if (this.gameInfo) this.setTableInfo(this.gameInfo);
      }),
    );
    this.scope.listen<StorageEvent>(window, 'storage', ({ key }) => {
      if (!STYLE_RECORDS.includes(key ?? '')) return;
      this.setCardStyle();
      void this.setBackgroundStyle();
    });
  }

  /** Makes the seats, and keeps them up to date. */
  private makeAvatar(frmTable: Container): void {
    // With `tightSides`, six seats and more leave room at the bottom.
    this.places = seatCombo(this.seats.list.length, this.rules.tightSides).map(seatPosition);
    this.users = this.seats.list.flatMap(({ seatId }) => {
      const place = this.places[seatId];
      return place ? [this.makeSeat(seatId, place)] : [];
    });
    for (const view of this.users) {
      view.placeAt(view.seatPosition);
      this.frmSeats.addChild(view.frmSeat);
      this.scope.add(() => view.destroy());
    }
    frmTable.addChild(this.frmSeats);
    this.scope.add(this.seats.onChange((seat) => this.users[seat.seatId]?.draw(seat)));
  }

  /** Shows the picture of the table that the player has chosen by now. */
  async setBackgroundStyle(): Promise<void> {
    const path = tableImage(this.gameId);
    await loadOne(path);
    // A picture that can't be had, or is no longer the chosen one, leaves the table as it is.
    const isWanted = g.resources[path] && path === tableImage(this.gameId);
    if (isWanted && !this.isDestroyed) this.felt?.setPicture(g.texture(path));
  }

  /** Draws the cards or tiles in the style that the player has chosen by now. */
  setCardStyle(): void {
    for (const view of this.users) view.setCardStyle();
  }

  /* ---------- Seats ---------- */

  /** Moves all seats around the table until this one is at the bottom. */
  moveSeat(seatId: SeatId): void {
    const count = this.places.length;
    const oldPoints = this.users.map((view) => ({ x: view.frmSeat.x, y: view.frmSeat.y }));
    // `%` keeps the sign of a negative number, so `count` is added before it is taken once more.
    const steps = (((count - seatId - this.placesMoved) % count) + count) % count;
    const movedBefore = this.placesMoved;
    this.placesMoved = (movedBefore + steps) % count;
    if (!steps) return;

    const ways = this.users.map((view) => {
      const oldPlace = (view.seatId + movedBefore) % count;
      const passed = placesPassed(oldPlace, steps, count).map((place) => this.places[place]!);
      return wayThrough([oldPoints[view.seatId]!, ...passed.slice(1)]);
    });
    const arrive = () => {
      this.stopMoving();
      this.isMoveSeat = false;
      for (const view of this.users) view.placeAt(this.places[(view.seatId + this.placesMoved) % count]!);
      this.afterMoveSeat();
    };

    this.stopMoving();
    // Seats that are not drawn yet take their places at once: a player who comes back finds his own at the bottom.
    if (!this.users.some(({ frmSeat }) => frmSeat.visible)) {
      arrive();
      return;
    }
    this.isMoveSeat = true;
    let progress = 0;
    this.stopMoving = this.scope.onFrame((dt) => {
      progress += dt / MOVE_SECONDS;
      if (progress >= 1) {
        arrive();
        return;
      }
      const t = ease.inverseSineCubed(progress);
      for (const view of this.users) view.frmSeat.position.copyFrom(ways[view.seatId]!(t));
    });
  }

  /**
   * The place of one of the seat's things, in the units of the seat. While the seats move, it is where the thing will
   * be at the end.
   */
  getUserSeatPosition(seatId: SeatId, thing: 'chipPos' | 'dialog' | 'bulletPos' | 'voicePos'): PointData | undefined {
    return this.places[(seatId + this.placesMoved) % this.places.length]?.[thing];
  }

  /** The middle of a seat's photo, on the canvas. */
  getSeatCenterPos(seatId: SeatId): PointData | undefined {
    return this.users[seatId]?.center;
  }

  override setSeat(seated: boolean): void {
    super.setSeat(seated);
    this.showRecorder();
    this.buttons?.refresh();
    this.jackpot?.setSeat(seated);
    if (this.selfSeatId !== undefined) this.moveSeat(this.selfSeatId);
    else {
      this.setNetworkLight();
      this.frmEmoji?.hide();
    }
  }

  override setNetworkLight(colour?: LightColour): void {
    for (const view of this.users) view.plate.setLight(view.seatId === this.selfSeatId ? colour : undefined);
  }

  override showAudioIcon(uid: Id, speaks: boolean): void {
    const seat = this.seats.byUid(uid);
    // At the end of a message every seat loses its sign: the speaker may have changed his seat meanwhile.
    for (const view of this.users) if (!speaks || view.seatId === seat?.seatId) view.showAudioIcon(speaks);
  }

  override setLiveProPic(seatId: SeatId, image: string): void {
    void this.users[seatId]?.photo.setLive(image);
  }

  /* ---------- Furniture ---------- */

  override doJoinResult(result: { code: string }): void {
    super.doJoinResult(result);
    this.buttons?.refresh();
  }

  override setCollapsed(collapsed: boolean): void {
    const { frmTable, buttons, frmPanels } = this;
    // In its quadrant a table has its icons above the panels, so that it can be enlarged whatever covers it.
    if (buttons && collapsed !== this.collapsed) frmTable?.swapChildren(buttons, frmPanels);
    this.collapsed = collapsed;
    this.jackpot?.setCollapsed(collapsed);
    buttons?.refresh();
    showClubCredit(this);
  }

  /** Hides the emblem on the felt while cards lie in its place and would cover half of it. */
  coverEmblem(on: boolean): void {
    if (this.info) this.info.emblem.visible = !on;
  }

  /** Hides the writing on the felt while hands lie all over it, so that it doesn't show between them. */
  coverInfo(on: boolean): void {
    if (this.info) this.info.visible = !on;
  }

  toFront(things: Container[]): void {
    this.frmTable?.addChild(...things);
  }

  async setFullScreen(): Promise<void> {
    if (await yesnoBox('Toggle full screen?', '')) await (document.fullscreenElement ? smolScreen() : fullScreen());
  }

  toggleNetworkMenu(): Promise<void> {
    return this.networkMenu.toggle();
  }

  override setNetworkSelected(): void {
    this.buttons?.pauseNetworkButton();
    this.networkMenu.setSelected();
  }

  override setTableInfo(info: GameInfo): void {
    const stakes = this.stakes(info);
    this.info?.setLines([...infoLines(this, info.roundId, stakes), ...(this.tourney?.lines(stakes) ?? [])]);
  }

  override updateWaitingFrame(missing: number): void {
    if (!missing) this.frmWaiting?.hide();
    else if (!this.isTournament) {
      const players = missing === 1 ? 'player' : 'players';
      this.frmWaiting?.setText(`Waiting for ${missing} more ${players} to start the round`);
    }
  }

  override async setClubCredit(): Promise<void> {
    await $app.clubInfo.getMyClubInfoApi();
  }

  /* ---------- The microphone ---------- */

  /** Adds the microphone button, as soon as its code and its pictures are there. */
  private async addRecorder(): Promise<void> {
    const hideAllAudioIcon = () => this.showAudioIcon(this.selfUid, false);
    this.recorder = await makeRecorder(this, hideAllAudioIcon);
    const { recorder, frmTable, frmPanels } = this;
    if (recorder) frmTable?.addChildAt(recorder, frmTable.getChildIndex(frmPanels));
    this.showRecorder();
  }

  /** Shows the microphone button to a player with a seat. Without one, a running recording ends. */
  private showRecorder(): void {
    if (this.recorder) this.recorder.visible = this.seated;
    if (!this.seated) this.stopRecord(false);
  }

  stopRecord(send: boolean): void {
    this.recorder?.talk.stopRecord(send);
  }

  /* ---------- Emojis ---------- */

  override async showThrow({ idx, fromUid, toUid }: Throw): Promise<void> {
    // While the player is in the lobby nothing moves: things thrown then would all fly at once when he returns.
    if (!frameLoop.isRunning || !THINGS[Number(idx)]) return;
    await loadThrowEmoji(Number(idx));
    const viewOf = (uid: Id) => this.users[this.seats.byUid(uid)?.seatId ?? -1];
    const thrower = viewOf(fromUid);
    if (this.isDestroyed || !thrower) return;
    const targets = [toUid].flat().flatMap((uid) => viewOf(uid) ?? []);
    const aims = targets.map((view) => ({ ...view.aim(), alpha: this.emojiPlace(view.seatId).alpha }));
    playThrowEmoji(this.throwEmojiLayout, Number(idx), thrower.photoCentre, aims);
  }

  toggleEmojiPanel(): void {
    if (!this.seated || !this.frmTable) return;
    this.frmEmoji ??= new EmojiPanel(this.gameSetting.EmojiList, (emoji) => this.send('emoji', emoji));
    if (this.frmEmoji.visible) this.frmEmoji.hide();
    else {
      this.frmTable.addChild(this.frmEmoji);
      this.frmEmoji.show();
    }
  }

  override showEmoji(seatId: SeatId, emoji: EmojiChoice): void {
    this.users[seatId]?.showEmoji(makeEmoji(emoji), this.emojiPlace(seatId));
  }

  protected emojiPlace(_seatId: SeatId): EmojiPlace {
    return { x: 0, y: 0, scale: 0.4, alpha: 1 };
  }
}
