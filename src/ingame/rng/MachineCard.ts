import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { Scope } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import type { Card } from '../../wire/basics';
import { g } from '../canvas/g';
import { writeWithin } from '../canvas/writing';
import { FRAME_SECONDS } from '../TimeTween';
import { createSteps } from '../table/scenes';
import { ATLAS, CARD_ATLAS, GOLD } from './layout';
import { addWords } from './words';

/** The frame with the back of the cards. */
const CARD_BACK = 'pokerFront';

/** One of the five places for cards on the machine's screen. Its position is its middle. */
export class MachineCard extends Container {
  /** The card that this place shows, or is turning to. */
  card: Card | undefined;
  readonly glow = g.sprite('cardGlow.png', ATLAS);
  /** The mark of a card that the player holds. */
  readonly lock = g.group('lock');
  private readonly body = g.group();
  private readonly face = g.sprite(CARD_BACK, CARD_ATLAS);
  private turning: Scope | undefined;

  constructor(private readonly scope: Scope) {
    super();
    const shadow = g.sprite('pokerShadow', CARD_ATLAS);
    const padlock = g.sprite('misc-lock.png', ATLAS);
    for (const part of [shadow, this.face, this.glow, padlock]) part.anchor.set(0.5);
    this.glow.scale.set(0.75, 0.72);
    this.glow.alpha = 0;
    padlock.position.set(50, -78);
    padlock.scale.set(0.36);
    this.lock.addChild(padlock);
    this.lock.addChild(g.rectangle(116, 34, GOLD, 1, 10)).position.set(-58, 88);
    writeWithin(addWords(this.lock, 0, 105, 26, 0x000000), translate('lock', 'upper'), 104);
    this.lock.visible = false;
    this.body.addChild(shadow, this.face);
    this.addChild(this.body, this.glow, this.lock);
  }

  /** Turns a card up after a delay. Without a card the place lies face down at once. */
  async turn(card: Card | undefined, delaySeconds: number, sound?: string): Promise<void> {
    this.card = card;
    this.turning?.close();
    this.body.scale.x = 1;
    if (!card) return this.setFace(CARD_BACK);
    this.turning = this.scope.child();
    const steps = createSteps(this.turning);
    await steps.wait(delaySeconds);
    if (sound) $app.playSound(sound);
    await steps.to(this.body, { scale: { x: 0, y: 1 } }, 3 * FRAME_SECONDS);
    this.setFace($app.cardAlias[card.alias] ?? 'card_blank');
    await steps.to(this.body, { scale: 1 }, 3 * FRAME_SECONDS);
  }

  private setFace(frame: string): void {
    this.face.texture = g.texture(frame, CARD_ATLAS);
  }
}
