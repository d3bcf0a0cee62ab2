import { Container, Sprite, type Texture } from 'pixi.js';
import { g } from '../../ingame/canvas/g';
import type { PieceView } from '../../ingame/table/handLook';
import type { Steps } from '../../ingame/table/scenes';
import { turnOver } from '../../ingame/table/turnOver';
import type { GameId, TileId } from '../../wire/basics';
import { tileAlias, tileAtlas } from './tiles';

export const TILE = { width: 160, height: 320 };

/** A tile that lies on the felt, or above it. Its place is its centre. */
export class TileView extends Container implements PieceView<TileId> {
  /** The name of the picture that is shown. */
  private alias = tileAlias();
  private readonly shade = new Sprite({ anchor: 0.5, tint: 0 });
  private readonly face = new Sprite({ anchor: 0.5 });

  constructor(private readonly gameId: GameId) {
    super();
    this.addChild(this.shade, this.face);
    this.raise(0);
    this.restyle();
  }

  get picture(): Texture {
    return this.face.texture;
  }

  show(tile?: TileId): void {
    this.dress(tileAlias(tile));
  }

  /** Shows the empty place of a tile that has not been dealt. */
  showEmpty(): void {
    this.dress('tbEmpty');
  }

  restyle(): void {
    this.face.texture = g.texture(this.alias, tileAtlas(this.gameId));
    this.shade.texture = this.face.texture;
    this.shade.visible = this.alias !== 'tbEmpty';
  }

  /** Raises the tile above its shadow: 0 is on the felt, 1 the highest. */
  raise(height: number): void {
    this.face.y = -40 * height;
    this.shade.position.set(3 + 14 * height, 8 + 26 * height);
    this.shade.alpha = 0.4 - 0.2 * height;
  }

  flip(steps: Steps, tile?: TileId): Promise<void> {
    return turnOver(this, steps, tile);
  }

  private dress(alias: string): void {
    if (this.alias === alias) return;
    this.alias = alias;
    this.restyle();
  }
}
