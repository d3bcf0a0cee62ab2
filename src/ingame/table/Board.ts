import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { Scope } from '../../app/scope';
import type { Card, GameId } from '../../wire/basics';
import { gameConfig } from '../Config/gameConfig';
import { ease, FRAME_SECONDS } from '../TimeTween';
import { type CardMark, CardView } from './CardView';
import { createSteps, type Steps } from './scenes';

/** The cards on the felt that belong to everybody: three of the flop, the turn and the river. */
export class Board extends Container {
  /** The five cards, from left to right. */
  private readonly views: CardView[];
  private readonly layout = gameConfig.p2pHoldemParam[$app.isIpad].publicCards;
  private cards: readonly Card[] = [];
  /** Whether the turn and the river have made an insurance pay: such a card is drawn cracked. */
  private hits: readonly boolean[] = [];
  private dealing: Scope | undefined;

  constructor(
    gameId: GameId,
    private readonly scope: Scope,
  ) {
    super({ label: 'frmPublicCard' });
    this.views = [0, 1, 2, 3, 4].map(() => new CardView(gameId));
    // The flop slides out from under its first card.
    for (const slot of [2, 1, 0, 3, 4]) this.addChild(this.views[slot]!);
    this.show([]);
  }

  get shown(): CardView[] {
    return this.views.filter(({ visible }) => visible);
  }

  get isDealing(): boolean {
    return this.dealing !== undefined;
  }

  /**
   * Shows the cards as they are now; `hits` tells whether the turn and the river are drawn cracked, because they have
   * made an insurance pay. If just these cards are being dealt, they go on falling.
   */
  show(cards: readonly Card[], hits: readonly boolean[] = []): void {
    if (this.dealing && haveSameCards(cards, this.cards)) return;
    this.dealing?.close();
    this.dealing = undefined;
    this.cards = cards;
    this.hits = hits;
    this.views.forEach((view, slot) => {
      const card = cards[slot];
      const isCracked = slot > 2 && hits[slot - 3] === true;
      if (isCracked && view.visible && view.card?.alias === card?.alias && !view.isCracked) $app.playSound('cardCrack');
      this.putInPlace(slot);
      view.visible = card !== undefined;
      view.show(card, isCracked);
    });
  }

  /**
   * Deals those of the cards that are new, after a wait of `seconds`. Resolves when all of them are open, and never if
   * the deal is cut short.
   */
  async deal(cards: readonly Card[], seconds = 0): Promise<void> {
    const oldCount = this.cards.length;
    this.dealing?.close();
    this.dealing = undefined;
    this.show(this.cards, this.hits);
    this.cards = cards;
    const dealing = this.scope.child();
    this.dealing = dealing;
    const steps = createSteps(dealing);
    await steps.wait(seconds);
    if (!oldCount) await this.dealFlop(steps);
    for (let slot = Math.max(oldCount, 3); slot < cards.length; slot++) {
      await this.drop(steps, slot);
      await this.open(steps, slot);
    }
    this.dealing = undefined;
    dealing.close();
  }

  /** Marks the cards of the best hand, of which `best` has the numbers (`alias`). Without it, no card is marked. */
  mark(best?: ReadonlySet<number>): void {
    for (const view of this.views) view.mark(best && markOf(best, view.card));
  }

  restyle(): void {
    for (const view of this.views) view.restyle();
  }

  /** Deals the first three cards: one falls and is opened, and the others slide out from under it. */
  private async dealFlop(steps: Steps): Promise<void> {
    await this.drop(steps, 0);
    await steps.wait(4 * FRAME_SECONDS);
    await this.open(steps, 0);
    $app.playSound('new-slideCard');
    const { x } = this.placeOf(0);
    await Promise.all(
      [1, 2].map((slot) => {
        const view = this.putInPlace(slot);
        view.x = x;
        view.visible = true;
        view.show(this.cards[slot]);
        return steps.to(view, this.placeOf(slot), 11 * FRAME_SECONDS, ease.inverseSineCubed);
      }),
    );
  }

  /** Lets a card come down from above the board, and land. */
  private async drop(steps: Steps, slot: number): Promise<void> {
    const view = this.putInPlace(slot);
    const { scale, startPosY } = this.layout;
    const { x, y } = this.placeOf(slot);
    const startX = $app.canvasWidth / 2;
    view.show();
    view.visible = true;
    $app.playSound('new-swish');
    const fall = (p: number) => {
      const progress = ease.out(p);
      view.position.set(startX + (x - startX) * progress, startPosY + (y - startPosY) * progress);
      view.rotation = (1 - progress) * -2.4;
      view.alpha = Math.min(1, p * 4);
      const height = 1 - p ** 3;
      view.raise(height);
      view.scale.set(scale * (1 + 0.35 * height));
    };
    fall(0);
    await steps.run(11 * FRAME_SECONDS, fall);
    // After its fall the card shrinks a little for a moment, as if it had weight.
    await steps.run(3 * FRAME_SECONDS, (p) => view.scale.set(scale * (1 - 0.05 * Math.sin(p * Math.PI))));
  }

  private async open(steps: Steps, slot: number): Promise<void> {
    $app.playSound('new-flipCard');
    await this.views[slot]?.flip(steps, this.cards[slot]);
  }

  private placeOf(slot: number): { x: number; y: number } {
    const { x, y, cardWidth, cardSpacing } = this.layout;
    return { x: x + cardWidth / 2 + cardSpacing * slot, y };
  }

  private putInPlace(slot: number): CardView {
    const view = this.views[slot]!;
    view.position.copyFrom(this.placeOf(slot));
    view.scale.set(this.layout.scale);
    view.rotation = 0;
    view.alpha = 1;
    view.raise(0);
    return view;
  }
}

/** The mark of a card, by whether it belongs to the best hand, whose cards `best` names by `alias`. */
export function markOf(best: ReadonlySet<number>, card: Card | undefined): CardMark {
  return card && best.has(card.alias) ? 'best' : 'rest';
}

const haveSameCards = (a: readonly Card[], b: readonly Card[]) =>
  a.length === b.length && a.every(({ alias }, index) => alias === b[index]?.alias);
