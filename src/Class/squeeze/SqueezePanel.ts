import { Container, type PointData, Sprite, Texture } from 'pixi.js';
import { $app } from '../../app/app';
import type { Scope } from '../../app/scope';
import { cutOut } from '../../ingame/canvas/CutOut';
import { g } from '../../ingame/canvas/g';
import { TimeTween, type Tween } from '../../ingame/TimeTween';
import { CardView, CLASSIC_CARDS } from '../../ingame/table/CardView';
import { createSteps } from '../../ingame/table/scenes';
import type { Card, GameId } from '../../wire/basics';
import type { Hold, Sheet } from './fold';
import { squeezeLayout } from './layout';
import type { Squeeze, Squeezer } from './Peek';
import { Peel } from './Peel';
import { PeelHint } from './PeelHint';
import { revealButton } from './revealButton';

/**
 * The card in the units of its picture. `reach` is how far the finger pulls until it opens: `across` from its left or
 * right side, `other` from elsewhere.
 */
const CARD: Sheet = { width: 200, height: 279, corner: 10, reach: { across: 160, other: 225 } };
/** The pictures of the cards without their ranks, so that the player counts the pips. */
const SECRETS = 'dist/images/game_sprites/classicCardsBiPai.json';

/** How long the last steps of the panel take, from the moment at which the card turns over. */
const OPENING_SECONDS = {
  /** The time for which the card is shown after it has turned over. */
  rest: 0.5,
  fade: 0.25,
  /** The time from the beginning of the turn until the panel has gone, for a card that lay flat. */
  all: 1.3,
};

/** The panel that covers the table, so that the player can peel his last card with the finger. */
export class SqueezePanel extends Container implements Squeezer<Card> {
  private squeeze: Squeeze<Card> | undefined;
  /** The scope of what runs until the panel closes. */
  private opening: Scope;
  private isPeeled = false;
  private fading: Tween | undefined;
  private readonly peel: Peel;
  private readonly hint: PeelHint;
  /** The player's other cards, which lie open behind the last one. */
  private readonly cardsBehind = new Container();
  /** The bar with the cards that belong to everybody. */
  private readonly strip = new Container({ visible: false });
  private readonly publicCards: CardView[];

  /** The pictures of the cards in the hand, cut out so that the graphics card needn't hold the whole decks. */
  private readonly cuts: Texture[] = [];

  /** Makes the panel, which is hidden until `open`. A table has one. */
  constructor(
    private readonly scope: Scope,
    gameId: GameId,
  ) {
    super({ label: 'biCardGroupNew', visible: false });
    this.opening = scope.child();
    const { canvasWidth, canvasHeight } = $app;
    const { card, button, publicCards } = squeezeLayout();

    const surface = g.backdrop(0.9);
    const onPeeled = () => this.reveal();
    this.peel = new Peel(scope, { sheet: CARD, surface, holdAt, onLift: () => this.hint.hide(), onPeeled });
    this.hint = new PeelHint(this.peel);
    // The finger of the hint stands on the corner of the card.
    this.hint.position.set(CARD.width - 52, CARD.height - 76);
    const cards = g.group('biCardGroup');
    cards.scale.set(card.scale);
    cards.position.set(canvasWidth / 2, canvasHeight / 2 + card.below);
    cards.pivot.set(CARD.width / 2, CARD.height / 2);
    cards.addChild(this.cardsBehind, this.peel, this.hint);

    const reveal = revealButton(onPeeled);
    reveal.scale.set(button.scale);
    reveal.position.set(canvasWidth / 2, canvasHeight / 2 + button.below);

    this.publicCards = [0, 1, 2, 3, 4].map((index) => {
      const view = new CardView(gameId);
      view.scale.set(0.75);
      view.position.set(74 + 108 * index, 90);
      return view;
    });
    const ground = g.panel('misc-9sp-bg.png', 580, 180);
    ground.alpha = 0.5;
    this.strip.addChild(ground, ...this.publicCards);
    this.strip.scale.set(publicCards.scale);
    this.strip.position.set((canvasWidth - 580 * publicCards.scale) / 2, publicCards.y);
    this.addChild(surface, this.strip, cards, reveal);

    scope.add(() => {
      for (const cut of this.cuts.splice(0)) cut.destroy(true);
    });
    void g.load(CLASSIC_CARDS, SECRETS).then(() => {
      if (this.squeeze && !this.isPeeled) this.dress(this.squeeze);
    });
  }

  get isOpen(): boolean {
    return this.squeeze !== undefined;
  }

  /** The cards of the hand that lie open: all but the last one. */
  known(cards: readonly Card[]): (Card | undefined)[] {
    return cards.map((card, index) => (index < cards.length - 1 ? card : undefined));
  }

  /** Opens the panel; a squeeze that is still open is closed first. */
  open(squeeze: Squeeze<Card>): void {
    this.close();
    this.squeeze = squeeze;
    this.opening = this.scope.child();
    if (squeeze.seconds !== undefined) {
      this.opening.after(Math.max(squeeze.seconds - OPENING_SECONDS.all, 0) * 1000, () => this.reveal());
    }
    this.dress(squeeze);
    this.showPublicCards(squeeze.board ?? []);
    this.hint.show();
    this.fading?.stop();
    this.alpha = 1;
    this.visible = true;
    this.interactiveChildren = true;
  }

  /** Closes the panel. A card that has not been peeled by then stays hidden on it. */
  close(): void {
    const { squeeze, isPeeled } = this;
    if (!squeeze) return;
    this.opening.close();
    this.squeeze = undefined;
    this.isPeeled = false;
    this.hint.hide();
    // A card that is turning over may do so while the panel vanishes.
    if (!isPeeled) this.peel.layFlat();
    this.interactiveChildren = false;
    const onComplete = () => {
      this.visible = false;
    };
    this.fading = TimeTween.instance.to(this, { alpha: 0 }, OPENING_SECONDS.fade, { onComplete });
    if (isPeeled) squeeze.onDone();
  }

  private showPublicCards(cards: readonly Card[]): void {
    this.strip.visible = cards.length > 0;
    for (const [index, view] of this.publicCards.entries()) view.show(cards[index]);
  }

  restyle(): void {
    for (const view of this.publicCards) view.restyle();
  }

  override destroy(): void {
    this.squeeze = undefined;
    this.opening.close();
    super.destroy({ children: true });
  }

  private reveal(): void {
    const { squeeze, isPeeled } = this;
    if (!squeeze || isPeeled) return;
    this.isPeeled = true;
    this.hint.hide();
    void this.openCard();
    squeeze.onPeeled();
  }

  private async openCard(): Promise<void> {
    const steps = createSteps(this.opening);
    await this.peel.open();
    await steps.wait(OPENING_SECONDS.rest);
    this.close();
  }

  /** Gives the player's cards their pictures. */
  private dress({ cards }: Squeeze<Card>): void {
    const openCards = cards.slice(0, -1);
    const card = cards.at(-1);
    if (!card) return;
    const name = ({ alias }: Card) => $app.normalCardAlias[alias] ?? '';
    const oldCuts = this.cuts.splice(0);
    const copy = (frame: string, atlas: string) => {
      const cut = cutOut(frame, atlas);
      if (cut) this.cuts.push(cut);
      return cut ?? Texture.EMPTY;
    };
    for (const old of this.cardsBehind.removeChildren()) old.destroy();
    for (const [index, openCard] of openCards.entries()) {
      const cardsBetween = openCards.length - 1 - index;
      const view = this.cardsBehind.addChild(
        new Sprite({ texture: copy(name(openCard), CLASSIC_CARDS), anchor: 0.5, tint: 0xb3b3b3 }),
      );
      view.position.set(45 - 30 * cardsBetween, 110 + 15 * cardsBetween);
      view.rotation = -0.3 - 0.2 * cardsBetween;
    }
    // "54card" is the back of the cards; a name with "_BiPai" is that of a face without its rank.
    this.peel.lay(copy('54card', CLASSIC_CARDS), copy(`${name(card)}_BiPai`, SECRETS));
    for (const old of oldCuts) old.destroy(true);
  }
}

/** The parts of the card, as they lie: three rows of three. In the card's middle there is nothing to take. */
const HOLDS: (Hold | undefined)[][] = [
  ['topLeft', 'top', 'topRight'],
  ['left', undefined, 'right'],
  ['bottomLeft', 'bottom', 'bottomRight'],
];

/** The part by which a finger at this place of the canvas takes the card: the one next to it. */
function holdAt({ x, y }: PointData): Hold | undefined {
  const { rows } = squeezeLayout();
  const row = rows.findIndex((edge, index) => y >= edge && y < (rows[index + 1] ?? 0));
  const column = x < ($app.canvasWidth * 3) / 7 ? 0 : x < ($app.canvasWidth * 4) / 7 ? 1 : 2;
  return HOLDS[row]?.[column];
}
