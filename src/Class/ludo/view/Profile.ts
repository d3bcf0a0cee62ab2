import { Container, type PointData, type Sprite, type Text } from 'pixi.js';
import { $app } from '../../../app/app';
import { countDown } from '../../../app/countDown';
import { isSet } from '../../../app/flags';
import type { Scope, Stop } from '../../../app/scope';
import { checkNumCommas } from '../../../app/texts/numbers';
import { Skeleton } from '../../../ingame/canvas/Skeleton';
import { shrink } from '../../../ingame/canvas/writing';
import { TimeTween } from '../../../ingame/TimeTween';
import { makeEmoji } from '../../../ingame/table/furniture/EmojiPanel';
import type { Amount } from '../../../wire/basics';
import type { LudoPlayer, LudoSeat } from '../../../wire/ludo';
import type { EmojiChoice } from '../../../wire/tableSocket';
import type { Side } from '../board';
import { COLOURS, ludoLayout } from '../Setting/LudoBoard';
import { box, digits, getSprite, OneShot, Photo, picture, put, spinePath, wholeAmount, words } from './parts';

// The places of a profile's parts are counted from its middle, as in the left half of the table. In the right half they
// are mirrored.

const FRAME = { width: 433, height: 214 };
const PHOTO = { x: -100, y: -42, size: 110 };
/** The plate with the name and the wallet, and in `room` their greatest width. */
const PLATE = { x: -100, y: 54, room: 190 };
const TIMER = { x: -182, y: -72 };
/** The place of the die, the size of its frame, and the scale of its animation. */
const DICE = { x: 108, size: 184, scale: 0.55 };
/** The arrow beside the frame. Above the board it stands `lower`, clear of the match's clock between the players. */
const ARROW = { x: 272, lower: 40 };

/** The time that is left when the countdown turns red. */
const HURRY_SECONDS = 5;

/** A player beside the board: who he is, his wallet, his die, and his time when it is his turn. */
export class Profile extends Container {
  private readonly glow = box('profile-glow', FRAME.width + 56, FRAME.height + 56, 78);
  private readonly photo: Photo;
  private readonly ring: Sprite;
  private readonly nameText: Text;
  private readonly walletText;
  private readonly timer: Container;
  private readonly timerText = digits('0s', { size: 28 });
  private readonly dice = new Skeleton(spinePath('Dice'), { drawnWithOthers: true });
  private readonly arrow = new Skeleton(spinePath('-arrow'));
  private readonly surrendered = new Container();
  /** The sign that the player has paid for another throw. */
  readonly reroll = new OneShot('-reroll');
  /** The sign that a throw in the death match counts three steps more. */
  readonly addThreeSteps = new OneShot('-threeSteps');
  private emoji: Skeleton | undefined;
  /** When the time for the player's next choice ends, in ms of the server's clock. */
  private until: number | undefined;
  private stopTimer: Stop = () => {};
  /** The direction to the middle of the table: 1 for a profile in its left half, -1 for one in its right half. */
  private readonly way: number;

  constructor(
    private readonly scope: Scope,
    seat: LudoSeat,
    side: Side,
  ) {
    super({ label: `profile ${seat}` });
    put(this, ludoLayout().profiles[side]);
    const way = side === 's' || side === 'w' ? 1 : -1;
    this.way = way;
    const frameSized = (name: string) => box(name, FRAME.width, FRAME.height, 54, -FRAME.width / 2, -FRAME.height / 2);
    this.glow.position.set(-this.glow.width / 2, -this.glow.height / 2);
    this.photo = new Photo(PHOTO.size, way * PHOTO.x, PHOTO.y);
    this.ring = picture('profile-avatar-frame', way * PHOTO.x, PHOTO.y);
    this.nameText = words('', { x: way * PLATE.x, y: PLATE.y - 18, size: 30, colour: COLOURS[seat].text });
    this.walletText = digits('', { x: way * PLATE.x, y: PLATE.y + 18, size: 30 });
    this.timer = new Container({
      x: way * TIMER.x,
      y: TIMER.y,
      children: [picture('profile-timer-bg'), this.timerText],
    });
    const diceFrame = box('profile-dice-frame', DICE.size, DICE.size, 50, way * DICE.x - DICE.size / 2, -DICE.size / 2);
    put(this.dice, [way * DICE.x, 0, DICE.scale]);
    const isAbove = side === 'w' || side === 'n';
    put(this.arrow, [way * ARROW.x, isAbove ? ARROW.lower : 0, 1]).rotation = (-way * Math.PI) / 2;
    for (const mark of [this.reroll, this.addThreeSteps]) put(mark, [way * DICE.x, isAbove ? 130 : -130, 0.7]);
    this.surrendered.addChild(frameSized('profile-overlay-bg'), picture('profile-surrendered', way * DICE.x));
    for (const sign of [this.glow, this.arrow]) sign.eventMode = 'none';

    this.addChild(this.glow, frameSized(`profile-${COLOURS[seat].name}-bg`), this.photo, this.ring);
    this.addChild(picture('profile-name-bg', way * PLATE.x, PLATE.y), this.nameText, this.walletText, diceFrame);
    this.addChild(this.dice, this.timer, this.surrendered, this.arrow, this.reroll, this.addThreeSteps);
    this.showTurn(false);
  }

  /** The middle of the photo, on the table. */
  get photoCentre(): PointData {
    return { x: this.x + this.scale.x * this.photo.x, y: this.y + this.scale.y * this.photo.y };
  }

  setPlayer({ head, surrendered }: LudoPlayer, name: string): void {
    if (name !== this.nameText.text) {
      this.nameText.text = name;
      shrink(this.nameText, PLATE.room);
    }
    void this.photo.update(head);
    this.surrendered.visible = isSet(surrendered);
    this.dice.visible = !this.surrendered.visible;
  }

  setWallet(wallet: Amount | undefined): void {
    this.walletText.text = wholeAmount(wallet);
    shrink(this.walletText, PLATE.room);
  }

  /**
   * Shows that it is this player's turn, and counts down to `until`, a time of the server's clock in ms; undefined when
   * it isn't his turn.
   */
  setTurn(until: number | undefined): void {
    if (until === this.until) return;
    if ((until === undefined) !== (this.until === undefined)) this.showTurn(until !== undefined);
    this.until = until;
    this.stopTimer();
    if (until === undefined) return;
    this.stopTimer = countDown(this.scope, Math.trunc((until - $app.getCurrentTime()) / 1000), (left) => {
      this.timerText.text = `${Math.max(left, 0)}s`;
      this.timerText.tint = left <= HURRY_SECONDS ? 0xff6b6b : 0xffffff;
    });
  }

  private showTurn(hasTurn: boolean): void {
    for (const sign of [this.glow, this.timer, this.arrow]) sign.visible = hasTurn;
    this.dice.tint = hasTurn ? 0xffffff : 0x7d8894;
    if (hasTurn) this.arrow.play('ani', true);
    else this.arrow.clear();
  }

  /** Lets the die tumble until it shows this value, and calls `onRest` then. */
  setDice(value: number, onRest?: () => void): void {
    this.dice.onComplete = () => onRest?.();
    this.dice.play(`ani${value}`);
    $app.playSound('ludo-rollDice');
  }

  /** Shows what a capture has brought or cost the player: the amount floats up over his photo. */
  showWinloss(amount: Amount): void {
    const sign = amount > 0 ? '+' : amount < 0 ? '-' : '';
    const colour = amount > 0 ? 0x26d45f : amount < 0 ? 0xff2b40 : 0xffffff;
    const text = words(sign + checkNumCommas(Math.abs(amount)), { size: 56, colour, room: 260 });
    const width = text.width + 44;
    const ground = box('profile-name-bg', width, 72, 20, -width / 2, -36);
    const badge = this.addChild(new Container({ x: this.way * PLATE.x, children: [ground, text] }));
    const float = (progress: number) => {
      badge.y = -10 - 40 * progress;
      badge.alpha = 1 - progress ** 8;
    };
    TimeTween.instance.run(1.5, float, { object: badge, onComplete: () => badge.destroy({ children: true }) });
  }

  /** Lays laurels around the photo for the first or the second place; undefined takes them away. */
  setWinner(rank: '1st' | '2nd' | undefined): void {
    this.ring.texture = getSprite(`profile-avatar-${rank ?? 'frame'}`);
  }

  /** Shows a face that the player makes; it takes the place of the one before. */
  playSelfEmoji(choice: EmojiChoice): void {
    this.emoji?.destroy();
    const emoji = this.addChild(makeEmoji(choice));
    this.emoji = put(emoji, [this.photo.x, this.photo.y, 0.38]);
    emoji.onComplete = () => {
      emoji.destroy();
      this.emoji = undefined;
    };
    emoji.play('ani');
  }
}
