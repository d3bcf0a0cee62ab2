import { Container, NineSliceSprite, type PointData, Sprite } from 'pixi.js';
import { $app } from '../../app/app';
import type { Scope } from '../../app/contracts/table';
import { UIButton } from '../../ingame/Class/UIComponent/UIButton';
import { g } from '../../ingame/canvas/g';
import { Skeleton } from '../../ingame/canvas/Skeleton';
import { ease, TimeTween, type Tween } from '../../ingame/TimeTween';
import { CardView } from '../../ingame/table/CardView';
import type { Card, GameId } from '../../wire/basics';
import type { Hold, Sheet } from './fold';
import { squeezeLayout } from './layout';
import { Peel } from './Peel';

export interface Squeeze {
  /** The own cards that the player knows: they lie open behind the one to peel. */
  known: Card[];
  /** The one to peel. */
  card: Card;
  /** Left out, the player may take his time; else the card opens by itself after so many. */
  seconds?: number;
  /** The player has seen the card: it was peeled far enough, the button was pressed, or time is up. */
  onPeeled: () => void;
  /** The panel has gone and the own hand can show the card. Follows `onPeeled`, at the latest when the panel is closed. */
  onDone: () => void;
}

const CARD: Sheet = { width: 200, height: 279, corner: 10, reach: { across: 160, other: 225 } };
const FACES = 'dist/images/game_sprites/classicCards.json';
/** The same cards without their ranks: the player counts the pips. */
const SECRETS = 'dist/images/game_sprites/classicCardsBiPai.json';

/** Covers the table, so that the player can peel the own last card with the finger. */
export class SqueezePanel extends Container {
  private squeeze: Squeeze | undefined;
  private round: Scope | undefined;
  private readonly peel: Peel;
  private readonly known = new Container();
  private readonly hint = new Skeleton('dist/images/game_spine/spine_bipaiCard.json');
  private hinting: Tween | undefined;
  private readonly strip = new Container({ visible: false });
  private readonly publicCards: CardView[];

  /** Built once for a table, hidden; it belongs on top of the table's frame. */
  constructor(
    private readonly scope: Scope,
    gameId: GameId,
  ) {
    super({ label: 'biCardGroupNew', visible: false });
    void g.load(FACES, SECRETS).then(() => {
      if (this.round) this.dress();
    });
    const { canvasWidth, canvasHeight } = $app;
    const { card, button, publicCards } = squeezeLayout();

    const surface = g.rectangle(canvasWidth, canvasHeight, 0x000000, 0.9);
    this.peel = new Peel(scope, {
      sheet: CARD,
      surface,
      holdAt,
      onLift: () => this.showHint(false),
      onPeeled: () => this.reveal(),
    });
    const cards = g.group('biCardGroup');
    cards.scale.set(card.scale);
    cards.position.set(
      (canvasWidth - CARD.width * card.scale) / 2,
      (canvasHeight - CARD.height * card.scale) / 2 + card.below,
    );
    // Its finger stands on the corner of the card.
    this.hint.position.set(CARD.width - 52, CARD.height - 76);
    this.hint.eventMode = 'none';
    cards.addChild(this.known, this.peel, this.hint);

    const reveal = new UIButton('reveal-normal.png', {
      name: 'reveal',
      click: () => $app.playSound('menuTap'),
      confirm: () => this.reveal(),
    });
    reveal.setScale(button.scale);
    reveal.setPosition(canvasWidth / 2, canvasHeight / 2 + button.below);

    const ground = new NineSliceSprite({
      texture: g.texture('misc-9sp-bg.png'),
      leftWidth: 30,
      topHeight: 30,
      rightWidth: 30,
      bottomHeight: 30,
      width: 580,
      height: 180,
      alpha: 0.5,
    });
    this.publicCards = [0, 1, 2, 3, 4].map((index) => {
      const view = new CardView(gameId);
      view.scale.set(0.75);
      view.position.set(74 + 108 * index, 90);
      return view;
    });
    this.strip.addChild(ground, ...this.publicCards);
    this.strip.scale.set(publicCards.scale);
    this.strip.position.set((canvasWidth - 580 * publicCards.scale) / 2, publicCards.y);
    this.addChild(surface, this.strip, cards, reveal.sprite);
  }

  get isOpen(): boolean {
    return this.visible;
  }

  /** A squeeze that is still open is closed first. */
  open(squeeze: Squeeze): void {
    this.close();
    this.squeeze = squeeze;
    this.round = this.scope.child();
    if (squeeze.seconds !== undefined) this.round.after(squeeze.seconds * 1000, () => this.reveal());
    this.dress();
    this.showHint(true);
    this.alpha = 1;
    this.visible = true;
  }

  /** The round goes on. Whoever has not seen the card by now is not told of it. */
  close(): void {
    const { squeeze, round } = this;
    const isPeeled = squeeze !== undefined && round === undefined;
    round?.close();
    this.round = undefined;
    this.squeeze = undefined;
    this.visible = false;
    this.showHint(false);
    this.dress();
    if (isPeeled) squeeze.onDone();
  }

  /** The cards that belong to everybody stand above; none: no place for them either. */
  showPublicCards(cards: Card[]): void {
    this.strip.visible = cards.length > 0;
    for (const [index, view] of this.publicCards.entries()) view.show(cards[index]);
  }

  /** The player has chosen another card style. */
  restyle(): void {
    for (const view of this.publicCards) view.restyle();
  }

  override destroy(): void {
    this.round?.close();
    this.squeeze = undefined;
    super.destroy({ children: true });
  }

  /** The player sees the card: by finger, by button, or because time is up. */
  private reveal(): void {
    const { squeeze, round } = this;
    if (!squeeze || !round) return;
    round.close();
    this.round = undefined;
    this.showHint(false);
    void this.openCard(squeeze);
    squeeze.onPeeled();
  }

  private async openCard(squeeze: Squeeze): Promise<void> {
    await this.peel.open();
    if (this.squeeze !== squeeze) return;
    TimeTween.instance.wait(0.5, () => {
      if (this.squeeze !== squeeze) return;
      const onComplete = () => this.squeeze === squeeze && this.close();
      TimeTween.instance.to(this, { alpha: 0 }, 0.2, { onComplete });
    });
  }

  /** Lays out the cards of the squeeze; without one, no face stays in the hidden panel. */
  private dress(): void {
    if (this.destroyed) return;
    const { squeeze } = this;
    for (const card of this.known.removeChildren()) card.destroy();
    if (!squeeze) {
      this.peel.rest();
      return;
    }
    const name = (card: Card) => $app.normalCardAlias[card.alias] ?? '';
    squeeze.known.forEach((card, index) => {
      const behind = squeeze.known.length - 1 - index;
      const view = this.known.addChild(new Sprite({ texture: g.texture(name(card), FACES), anchor: 0.5, alpha: 0.7 }));
      view.position.set(45 - 30 * behind, 110 + 15 * behind);
      view.rotation = -0.3 - 0.2 * behind;
    });
    this.peel.lay(g.texture('54card', FACES), g.texture(`${name(squeeze.card)}_BiPai`, SECRETS));
  }

  /** A finger shows how it is done, over and over, until the player does it. */
  private showHint(on: boolean): void {
    this.hinting?.stop();
    this.hint.visible = on;
    if (!on) {
      this.hint.clear();
      return;
    }
    const lift = () => {
      this.hinting = TimeTween.instance.run(HINT.seconds, (p) => this.peel.lift(HINT.pull * hinted(p)), {
        object: this,
      });
    };
    this.hint.onComplete = lift;
    this.hint.play('bipaiCard', true);
    lift();
  }
}

/** The card moves with the finger of the hint, by so little that its face remains a secret. */
const HINT = { seconds: 2, pull: 36 };
const hinted = (p: number) =>
  ease.smoothstep(Math.min(Math.max((p - 0.15) / 0.45, 0), 1)) * (p < 0.75 ? 1 : 1 - ease.out((p - 0.75) / 0.25));

/** Fingers take the card by the part next to them; in its middle there is nothing to take. */
function holdAt({ x, y }: PointData): Hold | undefined {
  const { rows } = squeezeLayout();
  const row = rows.findIndex((edge, index) => y >= edge && y < (rows[index + 1] ?? 0));
  const column = x < ($app.canvasWidth * 3) / 7 ? 0 : x < ($app.canvasWidth * 4) / 7 ? 1 : 2;
  return HOLDS[row]?.[column];
}

const HOLDS: (Hold | undefined)[][] = [
  ['topLeft', 'top', 'topRight'],
  ['left', undefined, 'right'],
  ['bottomLeft', 'bottom', 'bottomRight'],
];
