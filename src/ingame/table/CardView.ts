import { Container, Sprite, type Texture } from 'pixi.js';
import { $app } from '../../app/app';
import type { Card, GameId } from '../../wire/basics';
import { g } from '../canvas/g';
import { loadOne } from '../canvas/resources';
import type { Steps } from './scenes';
import { cardStyle } from './styles';
import { turnOver } from './turnOver';

/** The file with the cards in the style that the player has chosen; `crackedAtlas` has the same cards broken. */
export const cardAtlas = (gameId: GameId) => `dist/images/game_sprites/v${cardStyle(gameId)}-pokerCards.json`;
const crackedAtlas = (gameId: GameId) => `dist/images/game_sprites/v${cardStyle(gameId)}-pokerCards-crack.json`;

/** Whether a card belongs to the best hand on show, or to the rest. */
export type CardMark = 'best' | 'rest';

/** A card that lies on the felt, or above it. Its place is its centre. */
export class CardView extends Container {
  card: Card | undefined;
  isCracked = false;
  private readonly shade = new Sprite({ anchor: 0.5 });
  private readonly glow = new Sprite({ anchor: 0.5, visible: false });
  private readonly face = new Sprite({ anchor: 0.5 });

  constructor(private readonly gameId: GameId) {
    super();
    this.addChild(this.shade, this.glow, this.face);
    this.raise(0);
    this.restyle();
  }

  /** Shows a card; without one, the back. */
  show(card?: Card, isCracked = false): void {
    if (this.card?.alias === card?.alias && this.isCracked === isCracked) return;
    this.card = card;
    this.isCracked = isCracked;
    this.restyle();
  }

  /** The picture that is seen now: a face, or the back. */
  get picture(): Texture {
    return this.face.texture;
  }

  /** Draws the card in the style that the player has chosen by now. */
  restyle(): void {
    const { gameId, card } = this;
    const atlas = cardAtlas(gameId);
    this.shade.texture = g.texture('pokerShadow', atlas);
    this.glow.texture = g.texture('pokerLight', atlas);
    const name = card ? ($app.cardAlias[card.alias] ?? 'card_blank') : 'pokerFront';
    const cracked = crackedAtlas(gameId);
    const isThere = cracked in g.resources;
    this.face.texture = g.texture(name, this.isCracked && isThere ? cracked : atlas);
    if (this.isCracked && !isThere) void this.fetchCracked(cracked);
  }

  /** Fetches the pictures of broken cards. Few cards break, so they come only when they are needed. */
  private async fetchCracked(atlas: string): Promise<void> {
    await loadOne(atlas);
    if (atlas in g.resources && !this.destroyed) this.restyle();
  }

  mark(mark?: CardMark): void {
    this.glow.visible = mark === 'best';
    this.face.tint = mark === 'rest' ? 0x8a93a0 : 0xffffff;
  }

  /** Raises the card above the felt, from 0 to 1: its shadow tells how high it is. */
  raise(height: number): void {
    this.face.y = -26 * height;
    this.glow.y = this.face.y;
    this.shade.position.set(10 * height, 3 + 20 * height);
    this.shade.alpha = 0.8 - 0.45 * height;
  }

  /** Turns the card over; without `card`, it shows its back then. */
  flip(steps: Steps, card?: Card): Promise<void> {
    return turnOver(this, steps, card);
  }
}

/** The file with large faces, the same in every style, for panels that cover the table. */
export const CLASSIC_CARDS = 'dist/images/game_sprites/classicCards.json';
