import { Container, type FederatedPointerEvent, Rectangle } from 'pixi.js';
import { $app } from '../../app/app';
import type { Scope } from '../../app/scope';
import { g } from '../../ingame/canvas/g';
import { Skeleton } from '../../ingame/canvas/Skeleton';
import { TimeTween, type Tween } from '../../ingame/TimeTween';
import type { GameId, TileId } from '../../wire/basics';
import type { Squeeze, Squeezer } from '../squeeze/Peek';
import { revealButton } from '../squeeze/revealButton';
import { whenLifted } from '../squeeze/whenLifted';
import { TILE, TileView } from './TileView';

/**
 * The layouts for phone and tablet: the size of the tiles and of the hint, the button, and how far the cover has to go.
 */
const LAYOUTS = [
  { scale: 1.5, reach: 300, hint: 1.35, button: { y: 380, scale: 1 } },
  { scale: 2, reach: 470, hint: 1.8, button: { y: 680, scale: 1.7 } },
] as const;

const FADE_SECONDS = 0.3;

/** The panel that covers the table, so that the player can slide the cover off his two tiles. */
export class TileSqueeze extends Container implements Squeezer<TileId> {
  private squeeze: Squeeze<TileId> | undefined;
  private finger: { pointerId: number; startX: number; scope: Scope } | undefined;
  private fading: Tween | undefined;
  private readonly layout = LAYOUTS[$app.isIpad];
  private readonly centre = g.group();
  private readonly left: TileView;
  private readonly right: TileView;
  private readonly cover: TileView;
  private readonly hint = new Skeleton('dist/images/game_spine/spine_bipaiDomino.json');

  /** Makes the panel, which is hidden until `open`. A table has one. */
  constructor(
    private readonly scope: Scope,
    gameId: GameId,
  ) {
    super({ label: 'biCardGroup', visible: false });
    const { centre, hint, layout } = this;
    const tile = (label: string) => {
      const view = centre.addChild(new TileView(gameId));
      view.label = label;
      view.scale.set(layout.scale);
      return view;
    };
    this.left = tile('cardLeft');
    this.right = tile('cardRight');
    this.cover = tile('cardback');
    this.cover.eventMode = 'static';
    this.cover.cursor = 'pointer';
    // The cover can be taken a little beside it, too: thumbs are wide.
    this.cover.hitArea = new Rectangle(-TILE.width, -0.55 * TILE.height, 2 * TILE.width, 1.1 * TILE.height);
    this.cover.on('pointerdown', this.take, this).on('globalpointermove', this.follow, this);

    const button = revealButton(() => this.finish());
    button.scale.set(layout.button.scale);
    button.y = layout.button.y;
    hint.scale.set(layout.hint);
    hint.eventMode = 'none';
    centre.addChild(button, hint);
    centre.position.set($app.canvasWidth / 2, $app.canvasHeight / 2);
    this.addChild(g.backdrop(0.8), centre);
  }

  get isOpen(): boolean {
    return this.squeeze !== undefined;
  }

  /** The tiles that the player sees before he slides the cover off: none. */
  known(tiles: readonly TileId[]): undefined[] {
    return tiles.map(() => undefined);
  }

  open(squeeze: Squeeze<TileId>): void {
    this.letGo();
    this.fading?.stop();
    this.squeeze = squeeze;
    this.left.show(squeeze.cards[0]);
    this.right.show(squeeze.cards[1]);
    this.slide(0);
    this.hint.visible = true;
    this.hint.play('bipaiDomino', true);
    this.alpha = 1;
    this.visible = true;
    this.interactiveChildren = true;
  }

  /** Closes the panel. It calls no function of the squeeze. */
  close(): void {
    if (!this.squeeze) return;
    this.squeeze = undefined;
    this.letGo();
    this.hideHint();
    this.interactiveChildren = false;
    // The tiles would show through a cover that fades.
    if (!this.cover.x) this.turnDown();
    const onComplete = () => {
      this.visible = false;
      this.turnDown();
    };
    this.fading = TimeTween.instance.to(this, { alpha: 0 }, FADE_SECONDS, { onComplete });
  }

  restyle(): void {
    for (const tile of [this.left, this.right, this.cover]) tile.restyle();
  }

  /** Lets this finger take the cover, unless another one holds it. */
  private take(event: FederatedPointerEvent): void {
    if (!this.squeeze || this.finger) return;
    const { pointerId } = event;
    const scope = this.scope.child();
    this.finger = { pointerId, startX: event.getLocalPosition(this.centre).x, scope };
    whenLifted(scope, pointerId, () => this.jumpBack());
  }

  private follow(event: FederatedPointerEvent): void {
    const { finger } = this;
    if (!finger || event.pointerId !== finger.pointerId) return;
    const distance = Math.max(0, event.getLocalPosition(this.centre).x - finger.startX);
    if (distance > 0) this.hideHint();
    this.slide(Math.min(distance, this.layout.reach));
    if (distance >= this.layout.reach) this.finish();
  }

  /** Moves the cover to the right, and the left tile, which lies lowest, to the left. The right tile stays. */
  private slide(distance: number): void {
    this.cover.x = distance;
    this.left.x = -distance;
  }

  /** Uncovers both tiles, and closes the panel. */
  private finish(): void {
    const { squeeze } = this;
    if (!squeeze) return;
    this.slide(this.layout.reach);
    this.close();
    squeeze.onPeeled();
    squeeze.onDone();
  }

  private jumpBack(): void {
    this.letGo();
    this.slide(0);
  }

  private letGo(): void {
    this.finger?.scope.close();
    this.finger = undefined;
  }

  private hideHint(): void {
    this.hint.visible = false;
    this.hint.clear();
  }

  /** Turns both tiles on their faces. */
  private turnDown(): void {
    this.left.show();
    this.right.show();
  }
}
