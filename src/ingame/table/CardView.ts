import { Container, Sprite, type Texture } from 'pixi.js';
import { $app } from '../../app/app';
import type { Card, GameId } from '../../wire/basics';
import { g } from '../canvas/g';
import { loadOne } from '../canvas/resources';
import type { Steps } from './scenes';
import { cardStyle } from './styles';
import { turnOver } from './turnOver';

export const cardAtlas = (gameId: GameId) => `dist/images/game_sprites/v${cardStyle(gameId)}-pokerCards.json`;
const crackedAtlas = (gameId: GameId) => `dist/images/game_sprites/v${cardStyle(gameId)}-pokerCards-crack.json`;

/**
 * The mark of a card: "best" lights it up, as the cards of the best hand and a selected one, and "rest" darkens it.
 */
export type CardMark = 'best' | 'rest';

/** A card on the canvas, face up or face down. Its place is its centre. */
export class CardView extends Container {
  /** The card that is shown; undefined while it lies face down. */
  card: Card | undefined;
  /** True for a card that has made an insurance pay at hold'em: it is drawn cracked. */
  isCracked = false;
  private readonly shadow = new Sprite({ anchor: 0.5 });
  private readonly glow = new Sprite({ anchor: 0.5, visible: false });
  /** The picture of the card: its face, or its back. */
  private readonly face = new Sprite({ anchor: 0.5 });

  constructor(private readonly gameId: GameId) {
    super();
    this.addChild(this.shadow, this.glow, this.face);
    this.raise(0);
    this.restyle();
  }

  /** Shows the face of a card; without `card`, the back. */
  show(card?: Card, isCracked = false): void {
    if (this.card?.alias === card?.alias && this.isCracked === isCracked) return;
    this.card = card;
    this.isCracked = isCracked;
    this.restyle();
  }

  get picture(): Texture {
    return this.face.texture;
  }

  /** Draws the card in the style that the player has chosen by now. */
  restyle(): void {
    const { gameId, card } = this;
    const atlas = cardAtlas(gameId);
    this.shadow.texture = g.texture('pokerShadow', atlas);
    this.glow.texture = g.texture('pokerLight', atlas);
    // `alias` is the number of a card. The back of the cards is called "pokerFront" in the file.
    const name = card ? ($app.cardAlias[card.alias] ?? 'card_blank') : 'pokerFront';
    const cracked = crackedAtlas(gameId);
    const hasCracked = cracked in g.resources;
    this.face.texture = g.texture(name, this.isCracked && hasCracked ? cracked : atlas);
    if (this.isCracked && !hasCracked) void this.fetchCracked(cracked);
  }

  /** Fetches the pictures of cracked cards, which are seldom needed, and draws the card anew. */
  private async fetchCracked(atlas: string): Promise<void> {
    await loadOne(atlas);
    if (atlas in g.resources && !this.destroyed) this.restyle();
  }

  /** Lights up or darkens the card; without `mark` it looks as usual. */
  mark(mark?: CardMark): void {
    this.glow.visible = mark === 'best';
    this.face.tint = mark === 'rest' ? 0x8a93a0 : 0xffffff;
  }

  /** Raises the card above its shadow: at 0 it lies flat, at 1 it is highest. */
  raise(height: number): void {
    this.face.y = -26 * height;
    this.glow.y = this.face.y;
    this.shadow.position.set(10 * height, 3 + 20 * height);
    this.shadow.alpha = 0.8 - 0.45 * height;
  }

  /** Turns the card over until it shows the face of `card`, or its back without one. */
  flip(steps: Steps, card?: Card): Promise<void> {
    return turnOver(this, steps, card);
  }
}

/** The file with large card faces, which have one style for all players, for panels that cover the table. */
export const CLASSIC_CARDS = 'dist/images/game_sprites/classicCards.json';
