import { Container, type FederatedPointerEvent, Matrix, type PointData, type Texture } from 'pixi.js';
import type { Scope } from '../../app/scope';
import { ease, lerp, TimeTween, type Tween } from '../../ingame/TimeTween';
import { type Fold, foldAt, foldedOver, type Hold, isFarEnough, type Sheet, straight, turnedFace } from './fold';
import { SheetView } from './SheetView';
import { whenLifted } from './whenLifted';

export interface PeelOptions {
  /** The size of the card, and how far it has to be pulled. */
  sheet: Sheet;
  /** The area in which a finger can take the card. It is larger than the card, and keeps taps from what lies below. */
  surface: Container;
  /** The part of the sheet that a finger takes at this place of the surface; undefined where it takes none. */
  holdAt(place: PointData): Hold | undefined;
  /** Called at each move of the finger while the sheet is lifted. */
  onLift?(): void;
  /** Called when the sheet has been peeled far enough. */
  onPeeled(): void;
}

interface Finger {
  pointerId: number;
  hold: Hold;
  start: PointData;
  /** The scale of the sheet on the canvas when the finger took it. */
  scale: number;
  /** How far the finger has gone, in units of the sheet. */
  moved: PointData;
  scope: Scope;
}

/**
 * A card that lies on its face and is peeled with the finger. It follows the finger, and springs back when let go too
 * early; `open` turns it over.
 */
export class Peel extends Container {
  private readonly view: SheetView;
  private readonly scope: Scope;
  private finger?: Finger | undefined;
  private moving?: Tween | undefined;
  private fold: Fold | undefined;
  private isTouchable = false;

  constructor(
    scope: Scope,
    private readonly options: PeelOptions,
  ) {
    super();
    this.scope = scope.child();
    this.view = this.addChild(new SheetView(options.sheet));
    const { surface } = options;
    surface.eventMode = 'static';
    surface.on('pointerdown', this.take, this);
    surface.on('globalpointermove', this.follow, this);
    this.scope.add(() => surface.off('pointerdown', this.take, this).off('globalpointermove', this.follow, this));
  }

  /** Lays the sheet down on its face, ready for the finger. */
  lay(back: Texture, face: Texture): void {
    this.layFlat();
    this.view.dress(back, face);
    this.isTouchable = true;
  }

  /** Lays the sheet flat on its face, and lets no finger take it. */
  layFlat(): void {
    this.release();
    this.isTouchable = false;
    this.moving?.stop();
    this.draw(undefined);
    this.turn(0);
  }

  /** Lifts the lower right corner this far, to show the player how to peel, unless a finger holds the sheet. */
  lift(pull: number): void {
    if (this.isTouchable && !this.finger)
      this.draw(foldAt(this.options.sheet, 'bottomRight', straight('bottomRight', pull)));
  }

  /**
   * Opens the sheet from wherever the fold is. Resolves when the face lies there; never, if the sheet is laid flat
   * before.
   */
  open(): Promise<void> {
    this.release();
    this.isTouchable = false;
    this.moving?.stop();
    const { sheet } = this.options;
    const fold = this.fold ?? foldAt(sheet, 'right', straight('right', 1));
    if (!fold) return Promise.resolve();
    const lastFold = foldedOver(sheet, fold);
    // A card that is almost open turns over faster.
    const seconds = 0.3 + (0.4 * (lastFold.at - fold.at)) / (sheet.width + sheet.height);
    return new Promise((resolve) => {
      const draw = (progress: number) => {
        this.draw({ ...fold, at: lerp(fold.at, lastFold.at, progress) }, 1 - progress);
        this.turn(progress);
      };
      this.moving = TimeTween.instance.run(seconds, draw, {
        ease: ease.inOut,
        object: this,
        onComplete: resolve,
      });
    });
  }

  override destroy(): void {
    this.scope.close();
    super.destroy({ children: true });
  }

  private take(event: FederatedPointerEvent): void {
    const { surface, holdAt } = this.options;
    if (!this.isTouchable || this.finger) return;
    const hold = holdAt(event.getLocalPosition(surface));
    if (!hold) return;
    const { pointerId } = event;
    const scope = this.scope.child();
    const scale = this.getGlobalTransform(new Matrix()).a;
    this.finger = { pointerId, hold, start: event.global.clone(), scale, moved: { x: 0, y: 0 }, scope };
    whenLifted(scope, pointerId, () => this.spring());
  }

  private follow(event: FederatedPointerEvent): void {
    const { finger } = this;
    if (!finger || event.pointerId !== finger.pointerId) return;
    // The finger was lifted outside the window, which hears nothing of it.
    if (event.buttons === 0) {
      this.spring();
      return;
    }
    const { sheet, onLift, onPeeled } = this.options;
    const { start, scale } = finger;
    finger.moved = { x: (event.global.x - start.x) / scale, y: (event.global.y - start.y) / scale };
    this.moving?.stop();
    this.draw(foldAt(sheet, finger.hold, finger.moved));
    if (this.fold) onLift?.();
    if (isFarEnough(sheet, finger.hold, finger.moved)) onPeeled();
  }

  /** Lets the sheet fall back when the finger has let go too early. */
  private spring(): void {
    const { finger } = this;
    this.release();
    if (!finger || !this.fold) return;
    const { hold, moved } = finger;
    const draw = (progress: number) =>
      this.draw(foldAt(this.options.sheet, hold, { x: moved.x * (1 - progress), y: moved.y * (1 - progress) }));
    this.moving = TimeTween.instance.run(0.25, draw, { ease: ease.out, object: this });
  }

  private release(): void {
    this.finger?.scope.close();
    this.finger = undefined;
  }

  /** Draws the sheet, which lies flat without a fold. `bend` is how much light and shade its curl has, from 0 to 1. */
  private draw(fold: Fold | undefined, bend = 1): void {
    this.fold = fold;
    this.view.draw(fold, bend);
  }

  /** Moves the turned sheet back to its place and upright, as far as `progress` tells from 0 to 1. */
  private turn(progress: number): void {
    const { view, fold } = this;
    const { sheet } = this.options;
    const from = fold ? turnedFace(sheet, fold) : { x: 0, y: 0, rotation: 0 };
    view.pivot.copyFrom(from);
    view.position.set(lerp(from.x, sheet.width / 2, progress), lerp(from.y, sheet.height / 2, progress));
    view.rotation = -from.rotation * progress;
  }
}
