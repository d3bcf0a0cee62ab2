import { AnimatedSprite, type Container, type PointData, Rectangle, type Sprite, Texture } from 'pixi.js';
import { $app } from '../../app/app';
import type { Seat } from '../../app/contracts/table';
import { GameType } from '../../app/GameType';
import { getNickName } from '../../app/helpers';
import { translate } from '../../app/texts/texts';
import type { Amount, GameId, SeatId } from '../../wire/basics';
import { gameConfig } from '../Config/gameConfig';
import type { SeatPosition } from '../Config/seatPositions';
import { tableLayout } from '../Config/tableLayout';
import { g } from '../canvas/g';
import { Skeleton } from '../canvas/Skeleton';
import { shrink } from '../canvas/writing';
import { layFrontCard } from './frontCards';
import type { GameTable } from './GameTable';
import type { Aim } from './media/thrown';
import { amountText, localAmountText } from './money';
import { NamePlate } from './NamePlate';
import { isProfileClickDisabled } from './profileClick';
import { DEFAULT_HEAD, SeatPhoto } from './SeatPhoto';
import { onTap } from './tap';

/** The actions of a player that a bubble at his seat can show. */
export type SeatAction = keyof typeof BUBBLES;

/** The colour of the bubble for each action, and the key of its text. */
const BUBBLES = {
  allIn: ['red', 'allin'],
  check: ['green', 'Check'],
  call: ['blue', 'Call'],
  ready: ['green', 'ready'],
  bet: ['orange', 'Bet'],
  raise: ['orange', 'Raise'],
  reRaise: ['orange', 'ReRaise'],
  switch: ['orange', 'switch'],
  stay: ['green', 'stay'],
  waiting: ['gray', 'waiting'],
  fold: ['darkgray', 'Fold'],
} as const;

/** The place and look of an emoji at a seat; x and y count from the middle of the photo. */
export interface EmojiPlace {
  x: number;
  y: number;
  scale: number;
  alpha: number;
}

/** The animation of the light around a winner. */
export const winPotSkeleton = 'dist/images/variation-img/game_spine/spine_headwin.json';

/** The photo's place and size, in the seat's units. */
const PHOTO = { x: 60, y: 20, size: 120 };
/** The place of a player's own chips, from and to which bets and wins fly, in the seat's units. */
export const OWN_CHIPS = { x: 120, y: 180 };
/** The middle of the photo in its usual place, in the seat's units. */
export const CENTER = { x: 120, y: 80 };
/** The distance from the middle of the photo to things beside the seat, which clear the box with the player's name. */
export const HALF_SEAT = 112;

/** The place of the small photo that `aim` adds beside the raise button, in the games where it isn't the usual one. */
const SIDE_PHOTO: Partial<Record<GameId, PointData>> = {
  [GameType.Holdem3]: { x: -150, y: 50 },
  [GameType.DominoQQ]: { x: -150, y: 35 },
};
const SIDE_PHOTO_SIZE = 73;

/**
 * One seat: free, or with its player's photo, name and chips. It draws what the seat store says and knows no rules.
 * Games add their own things in a class that extends it, and put them in their places in `placeAt`.
 */
export class SeatView {
  /** The group of everything at the seat. Places in it are "in the units of the seat". */
  readonly frmSeat = g.group();
  /** The button to sit down here. */
  readonly frmAvatarAdd = g.group('frmAvatarAdd');
  /** The group of all that shows the player, or the hand that he has left at his seat. */
  readonly frmUser = g.group('frmUser');
  /** The upper part of the player: his photo, and what moves with it. */
  readonly frmUserTop = g.group('frmUserTop');
  /** The lower part of the player: the box with his name and chips. */
  readonly frmUserBot = g.group('frmUserBot');
  /** The photo in its frame, and the marks that belong to it. */
  readonly frmPhoto = g.group('frmPhoto');
  readonly photo = new SeatPhoto();
  readonly avatar = this.photo.makeSprite(PHOTO.size);
  /** The frame around the photo: a white one, or one that the player has bought. */
  readonly frmAvatarWhiteFrame = g.sprite('misc-headFrame0.png');
  /** The dark disc behind the photo of a player who has folded. */
  readonly frmAvatarOverlay = g.sprite('misc-headFrame-overlay.png');
  readonly sitout = g.group('sitout');
  /** The small backs beside the photo, which tell that the player holds cards or tiles. */
  readonly frontCard = g.sprite(Texture.EMPTY);
  /** The bubble that says what the player last did. */
  readonly frmDialog = g.group('frmDialog');
  readonly plate = new NamePlate(CENTER.x);
  allInAni?: Skeleton | undefined;

  private emoji?: Skeleton | undefined;
  /** The light around the photo of a winner. */
  private frmWinpot: Skeleton | undefined;
  /** The sign that the player speaks. */
  private frmVoice?: Container;
  private videoIcon?: Sprite;
  private readonly bubble = g.sprite('dialog-red.png');
  private readonly bubbleText = g.text('', 30);

  constructor(
    protected readonly table: GameTable & { readonly userCardQty: number; collapsed: boolean },
    readonly seatId: SeatId,
    public seatPosition: SeatPosition,
  ) {
    this.frmSeat.scale.set(tableLayout().seatScale);
    this.frmSeat.visible = false;
    this.makeAddButton();
    this.makeUserTop();
    onTap(this.plate.usernameBox, () => this.showProfile());
    this.frmUserBot.addChild(this.plate.view);
    this.frmUser.addChild(this.frmUserTop, this.frmUserBot);
    this.frmSeat.addChild(this.frmAvatarAdd, this.frmUser);
  }

  /** The middle of the photo on the whole canvas, which several tables may share. */
  get center(): PointData {
    return this.frmUserTop.toGlobal(CENTER);
  }

  /** The middle of the photo, in the units of the table. */
  get photoCentre(): PointData {
    return this.onTable({ x: CENTER.x, y: CENTER.y + this.frmUserTop.y });
  }

  /**
   * The place where a thing that is thrown at the player lands: his photo or, while the raise button is in its place,
   * a small one, which appears beside the button until the thing is gone.
   */
  aim(): Aim {
    if (this.avatar.visible) return this.photoCentre;
    const sideAvatar = this.frmUser.addChild(this.photo.makeSprite(SIDE_PHOTO_SIZE));
    sideAvatar.anchor.set(0.5);
    sideAvatar.position.copyFrom(SIDE_PHOTO[this.table.gameId] ?? { x: -50, y: 50 });
    const onGone = () => {
      if (!sideAvatar.destroyed) sideAvatar.destroy();
    };
    return { ...this.onTable(sideAvatar), scale: 0.5, onGone };
  }

  /** The middle of the small backs beside the photo, in the units of the table. */
  get frontCardCentre(): PointData {
    return this.onTable({ x: this.frontCard.x + 27, y: this.frontCard.y + 25 + this.frmUserTop.y });
  }

  /** Turns a place in the units of the seat into the same place in those of the table. */
  onTable({ x, y }: PointData): PointData {
    const scale = this.frmSeat.scale.x;
    return { x: this.frmSeat.x + scale * x, y: this.frmSeat.y + scale * y };
  }

  /** How far the chips move down, or up if below 0, to make room for the seat's cards where all bet at once. */
  get chipsDown(): number {
    return 0;
  }

  draw(seat: Seat): void {
    const { player } = seat;
    this.frmSeat.visible = true;
    this.frmAvatarAdd.visible = !player && !this.table.isTournament;
    this.frmUser.visible = Boolean(player);
    if (!player) {
      this.setActDialog();
      this.showFrontCard(false);
    }
    void this.photo.setHead(player ? player.head || DEFAULT_HEAD : '');
    this.plate.setName(player ? getNickName(player.name, player.uid, this.table.selfUid) : '');
    if (seat.video) this.videoIcon ??= this.makeVideoIcon();
    if (this.videoIcon) this.videoIcon.visible = Boolean(seat.video);
    this.setUserAmount(seat.wallet);
    this.sitout.visible = seat.isSitOut;
    this.setFold(seat.isFold);
    this.setAllIn(seat.isAllIn ? $app.storeItemMap.allinAnimate(seat.allinAni) : undefined);
    this.frmAvatarWhiteFrame.texture = g.texture(
      seat.headFrm ? $app.storeItemMap.avatarFrame(seat.headFrm) : 'misc-headFrame0.png',
    );
    this.plate.usernameBox.texture = g.texture(
      seat.nameFrm ? $app.storeItemMap.nicknameFrame(seat.nameFrm) : 'misc-box204x75.png',
    );
  }

  /** Called at first, and each time the seats have moved around the table. */
  placeAt(position: SeatPosition): void {
    this.seatPosition = position;
    this.frmSeat.label = `seatAvatar${position.id}`;
    this.frmSeat.position.set(position.x, position.y);
    this.frmDialog.position.copyFrom(position.dialog);
    this.frmVoice?.position.copyFrom(position.voicePos);
    this.placeName();
    this.setCardStyle();
  }

  /** Shows in a bubble what the player last did; without an action, hides the bubble. */
  setActDialog(action?: SeatAction): void {
    // The server may name an action that has no bubble.
    const bubble = action && BUBBLES[action];
    this.frmDialog.visible = Boolean(bubble);
    if (!bubble) return;
    const [colour, text] = bubble;
    this.bubble.texture = g.texture(`dialog-${colour}.png`);
    this.bubbleText.text = translate(text, 'upper');
    shrink(this.bubbleText, this.bubble.width - 20);
  }

  showFrontCard(on: boolean): void {
    this.frontCard.visible = on;
  }

  showAudioIcon(on: boolean): void {
    if (on) this.frmVoice ??= this.makeVoiceSign();
    if (this.frmVoice) this.frmVoice.visible = on;
  }

  /** The way by which the chips move aside for what the seat shows, at tables where players bet in turn. */
  get chipsOffset(): PointData {
    return { x: 0, y: 0 };
  }

  /** The number of cards or tiles that the player holds, for the small backs that show them. */
  protected get cardsHeld(): number {
    return this.table.userCardQty;
  }

  /** Draws the small backs beside the photo in the style that the viewer has chosen by now. */
  setCardStyle(): void {
    layFrontCard(this.frontCard, this.table.gameId, this.cardsHeld, this.seatPosition);
  }

  private setUserAmount(wallet: Amount): void {
    this.plate.setAmounts(amountText(this.table, wallet), localAmountText(this.table, wallet));
    this.placeName();
  }

  /**
   * Makes room for the strip with the worth of the chips in the viewer's currency: at the seat at the bottom of the
   * canvas the name moves up, at those at the sides the icon of a clip, which is below the name, moves down.
   */
  private placeName(): void {
    const { view, localCurrBox } = this.plate;
    view.y = localCurrBox.visible && this.seatPosition.id === 's1' ? -22 : 0;
    const { x, y } = gameConfig.videoPosition[this.seatPosition.chipDir];
    this.videoIcon?.position.set(x, y > localCurrBox.y && localCurrBox.visible ? y + 22 : y);
  }

  setFold(isFold: boolean): void {
    this.frmAvatarOverlay.visible = isFold;
    this.avatar.alpha = isFold ? 0.2 : 1;
    for (const part of [...this.plate.texts, this.frmAvatarWhiteFrame]) {
      part.alpha = isFold ? 0.4 : 1;
    }
  }

  /** Plays an emoji once at the photo; it replaces one that is still playing. */
  showEmoji(emoji: Skeleton, { x, y, scale, alpha }: EmojiPlace): void {
    this.hideEmoji();
    this.emoji = this.frmUserTop.addChild(emoji);
    emoji.position.set(CENTER.x + x, CENTER.y + y);
    emoji.scale.set(scale);
    emoji.alpha = alpha;
    emoji.onComplete = () => {
      emoji.destroy();
      if (this.emoji === emoji) this.emoji = undefined;
    };
    emoji.play('ani');
  }

  hideEmoji(): void {
    this.emoji?.destroy();
    this.emoji = undefined;
  }

  /** Shows light around a winner, which plays once, or takes it away. */
  shine(on: boolean, scale = 1): void {
    if (on === (this.frmWinpot !== undefined)) return;
    this.frmWinpot?.destroy();
    this.frmWinpot = undefined;
    if (!on) return;
    const light = new Skeleton(winPotSkeleton);
    light.position.copyFrom(CENTER);
    light.scale.set(scale);
    light.play('ani');
    this.frmWinpot = this.frmUserTop.addChildAt(light, 0);
  }

  destroy(): void {
    this.photo.destroy();
    this.frmWinpot?.destroy();
  }

  /** Plays the animation of this file around the photo of a player who is all in; undefined removes it. */
  private setAllIn(file: string | undefined): void {
    if (this.allInAni?.label === file) return;
    this.allInAni?.destroy();
    this.allInAni = undefined;
    if (!file) return;
    const flames = new Skeleton(`dist/images/variation-img/game_spine/${file}`);
    flames.label = file;
    flames.position.copyFrom(CENTER);
    flames.scale.set(0.38);
    flames.play('allin', true);
    this.allInAni = this.frmUserTop.addChildAt(flames, 0);
  }

  private makeAddButton(): void {
    const disc = g.sprite('misc-headFrameGray.png');
    const label = g.text(translate('sit', 'upper'), 30);
    label.anchor.set(0.5);
    label.position.copyFrom(CENTER);
    shrink(label, PHOTO.size - 16);
    disc.position.copyFrom(PHOTO);
    this.frmAvatarAdd.addChild(disc, label);
    onTap(this.frmAvatarAdd, () => void this.table.takeSeat(this.seatId));
  }

  private makeUserTop(): void {
    this.frmAvatarOverlay.position.copyFrom(PHOTO);
    this.avatar.position.copyFrom(PHOTO);
    onTap(this.avatar, () => isProfileClickDisabled() || this.showProfile());
    this.frmAvatarWhiteFrame.anchor.set(0.5);
    this.frmAvatarWhiteFrame.position.copyFrom(CENTER);

    const bar = g.sprite('misc-sitOutBar.png');
    const text = g.text(translate('sitout', 'upper'), 24, 'black');
    text.anchor.set(0.5);
    text.position.set(bar.width / 2, bar.height / 2);
    shrink(text, bar.width - 12);
    this.sitout.addChild(bar, text);
    this.sitout.position.set(66, 86);

    this.bubbleText.anchor.set(0.5);
    this.bubbleText.position.set(this.bubble.width / 2, this.bubble.height / 2 + 1);
    this.frmDialog.addChild(this.bubble, this.bubbleText);
    this.frmDialog.visible = false;
    this.frontCard.visible = false;
    this.frmPhoto.addChild(this.frmAvatarOverlay, this.avatar, this.frmAvatarWhiteFrame, this.sitout);
    this.frmUserTop.addChild(this.frmPhoto, this.frmDialog, this.frontCard);
  }

  private makeVoiceSign(): Container {
    const frmVoice = g.group('frmVoice');
    const waves = g.frames(
      gameConfig.voiceIconPath,
      [0, 40, 80, 120].map((x) => [x, 0]),
      40,
      40,
    );
    const ani = new AnimatedSprite({ textures: waves, animationSpeed: 0.05, autoPlay: true });
    const box = g.sprite('misc-voiceBg.png');
    ani.anchor.set(0.5);
    ani.scale.set(0.8);
    ani.position.set(box.width / 2, box.height / 2);
    frmVoice.addChild(box, ani);
    frmVoice.position.copyFrom(this.seatPosition.voicePos);
    return this.frmUser.addChild(frmVoice);
  }

  /** Makes the icon of a clip that the player has sent, which can be watched once. */
  private makeVideoIcon(): Sprite {
    const { seats } = this.table;
    const icon = this.frmUser.addChild(g.sprite('misc-videoIcon.png'));
    icon.scale.set(gameConfig.videoIconScale);
    // The icon is smaller than a fingertip, so the area around it takes taps as well.
    icon.hitArea = new Rectangle(-25, -15, 100, 90);
    onTap(icon, async () => {
      const { video, player } = seats.list[this.seatId] ?? {};
      if (!video) return;
      await $app.gameTableFunc.showVideoPlayer(video, player?.name ?? '');
      const isStillThere = !this.table.isDestroyed && seats.list[this.seatId]?.video === video;
      if (isStillThere) seats.update(this.seatId, { video: undefined });
    });
    return icon;
  }

  private showProfile(): void {
    const player = this.table.seats.list[this.seatId]?.player;
    if (player) $app.gameTableFunc.showPlayerProfile(player.uid, this.table);
  }
}
