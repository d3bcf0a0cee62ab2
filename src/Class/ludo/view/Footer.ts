import { Container, type Text } from 'pixi.js';
import { $app } from '../../../app/app';
import { DOUBLE_TAP_MS } from '../../../app/doubleTap';
import { upper } from '../../../app/texts/texts';
import { whenMeant } from '../../../ingame/Class/UIComponent/press';
import { shrink, shrinkOrBreak } from '../../../ingame/canvas/writing';
import { ease, TimeTween } from '../../../ingame/TimeTween';
import { onTap } from '../../../ingame/table/tap';
import type { Offer } from '../match';
import { ludoLayout, type Spot } from '../Setting/LudoBoard';
import { TEXTS } from '../texts';
import { digits, iconButton, picture, pressable, put, wordButton, words } from './parts';

/** What a ludo table shows: its lobby, the search for a match, the match, or its scores. */
export type Stage = 'lobbyStage' | 'matchingStage' | 'gameStage' | 'gameScoreBoard';

export interface FooterHooks {
  menu(): void;
  emoji(): void;
  maximize(): void;
  findTable(): void;
  /** Called when the player ends the search for a seat. */
  cancel(): void;
  roll(): void;
  /** Called with 1 when the player wants another throw, with 0 when he lets the turn pass. */
  reroll(reroll: 0 | 1): void;
  autoPlay(): void;
}

/**
 * The foot of the table. Its large buttons take each other's place: each ignores a finger that was on its way to the
 * one before.
 */
export class Footer extends Container {
  /** For each button of `add`, the function to call when it comes or goes: fingers on their way are ignored then. */
  private readonly renewals = new Map<Container, () => void>();
  private readonly menuBtn: Container;
  private readonly emojiIcon: Container;
  private readonly minimizeIcon: Container;
  private readonly maximizeIcon: Container;
  private readonly lobbyBtn: Container;
  private readonly matchingBtn: Container;
  private readonly rollBtn: Container;
  private readonly rerollBtn: Container;
  private readonly giveupBtn: Container;
  private readonly gemText = digits('', { x: 18, size: 40 });
  private readonly gemBox = new Container({ x: 140, y: -6 });
  private readonly autoPlay: AutoPlaySwitch;

  constructor(hooks: FooterHooks) {
    super({ label: 'commonFooter' });
    const { menu, minimize, maximize, main, pair, autoPlay } = ludoLayout().footer;
    this.menuBtn = iconButton('header-menu', menu, 'open', hooks.menu);
    this.emojiIcon = iconButton('footer-emoji', menu, 'ludo-tap', hooks.emoji);
    const minimizeOptions = { sound: 'minimizeSound', waitMs: DOUBLE_TAP_MS };
    this.minimizeIcon = this.add(picture('footer-minimize'), minimize, () => $app.collapseTables(), minimizeOptions);
    const maximizeOptions = { sound: 'maximizeSound', waitMs: DOUBLE_TAP_MS };
    this.maximizeIcon = this.add(picture('footer-maximize'), maximize, hooks.maximize, maximizeOptions);
    this.autoPlay = put(new AutoPlaySwitch(hooks.autoPlay), autoPlay);
    this.addChild(this.menuBtn, this.emojiIcon, this.autoPlay);

    // A tap on one of the next two buttons brings the other one: the second tap of a double tap must not press it.
    const afterDoubleTap = { waitMs: DOUBLE_TAP_MS };
    this.lobbyBtn = this.add(wordButton('footer-btn', TEXTS.findTable), main, hooks.findTable, afterDoubleTap);
    this.matchingBtn = this.add(wordButton('footer-cancel', TEXTS.cancel), main, hooks.cancel, afterDoubleTap);
    this.rollBtn = this.add(wordButton('footer-btn', TEXTS.rollDice), main, hooks.roll);
    this.rerollBtn = this.add(wordButton('footer-reroll', TEXTS.reroll, 50), main, () => hooks.reroll(1));
    this.giveupBtn = this.add(wordButton('footer-skip', TEXTS.skip, 50), pair.skip, () => hooks.reroll(0));
    this.gemBox.addChild(picture('gem-box'), picture('gem-icon', -26), this.gemText);
    this.rerollBtn.addChild(this.gemBox);
    this.setAutoPlay(undefined);
    this.setCollapsed(false);
  }

  /** Adds a button. `waitMs` is the time for which it ignores the finger after it has appeared. */
  private add(
    button: Container,
    spot: Spot,
    act: () => void,
    { sound = 'ludo-click', waitMs }: { sound?: string; waitMs?: number } = {},
  ): Container {
    const { renew, ...hooks } = whenMeant(act, waitMs);
    this.renewals.set(button, renew);
    button.visible = false;
    return this.addChild(pressable(put(button, spot), sound, hooks));
  }

  private show(button: Container, isShown: boolean): void {
    if (button.visible !== isShown) this.renewals.get(button)?.();
    button.visible = isShown;
  }

  setStage(stage: Stage): void {
    this.show(this.lobbyBtn, stage === 'lobbyStage');
    this.show(this.matchingBtn, stage === 'matchingStage');
    this.menuBtn.visible = stage === 'lobbyStage' || stage === 'matchingStage';
    this.emojiIcon.visible = !this.menuBtn.visible;
  }

  setCollapsed(collapsed: boolean): void {
    this.show(this.minimizeIcon, !collapsed);
    this.show(this.maximizeIcon, collapsed);
    this.placeReroll();
  }

  /** Puts re-roll in the place of the one large button, or beside the button to pass. */
  private placeReroll(): void {
    const { main, pair, collapsedPair } = ludoLayout().footer;
    const { reroll, skip } = this.maximizeIcon.visible ? collapsedPair : pair;
    put(this.rerollBtn, this.giveupBtn.visible ? reroll : main);
    put(this.giveupBtn, skip);
  }

  /** `rerollCost` is the price of another throw in gems. */
  setActionButtons({ roll, reroll, skip }: Offer, rerollCost: number): void {
    this.show(this.rollBtn, roll);
    this.show(this.rerollBtn, reroll);
    this.show(this.giveupBtn, skip);
    this.placeReroll();
    if (!reroll) return;
    const caption = this.rerollBtn.getChildAt<Text>(1);
    this.gemBox.visible = rerollCost > 0;
    caption.x = rerollCost > 0 ? -62 : 0;
    caption.text = upper(TEXTS.reroll);
    shrinkOrBreak(caption, rerollCost > 0 ? 260 : 390);
    this.gemText.text = String(rerollCost);
    shrink(this.gemText, 54);
  }

  /** Shows whether the server plays for the player; undefined while there is nothing to play. */
  setAutoPlay(isOn: boolean | undefined): void {
    this.autoPlay.visible = isOn !== undefined;
    this.autoPlay.set(Boolean(isOn));
  }
}

/** The colour of the word that the switch does not point to. */
const INACTIVE = 0x756dd6;
/** The middle of the switch, and how far its handle slides to both sides. */
const SWITCH = { x: 72, slide: 32 };

/** The switch by which the server plays for the player. It moves when the server says so, not under the finger. */
class AutoPlaySwitch extends Container {
  private readonly handle = picture('auto-slide-handle', SWITCH.x - SWITCH.slide);
  private readonly onText = words(upper(TEXTS.on), { x: SWITCH.x + SWITCH.slide, size: 24, room: 54 });
  private readonly offText = words(upper(TEXTS.off), { x: SWITCH.x - SWITCH.slide, size: 24, room: 54 });
  private isOn: boolean | undefined;

  constructor(toggle: () => void) {
    super({ label: 'autoPlay' });
    const caption = words(upper(TEXTS.autoPlay), { x: -68, size: 24, style: { align: 'center' } });
    shrinkOrBreak(caption, 128);
    this.addChild(picture('auto-bg'), caption, picture('auto-slide-bg', SWITCH.x));
    this.addChild(this.handle, this.onText, this.offText);
    onTap(this, () => {
      $app.playSound('tbl_toggleSwitch');
      toggle();
    });
  }

  set(isOn: boolean): void {
    if (isOn === this.isOn) return;
    this.isOn = isOn;
    this.onText.tint = isOn ? 0x0cd21e : INACTIVE;
    this.offText.tint = isOn ? INACTIVE : 0xa20003;
    const x = SWITCH.x + (isOn ? SWITCH.slide : -SWITCH.slide);
    TimeTween.instance.to(this.handle, { x }, 0.1, { ease: ease.out });
  }
}
