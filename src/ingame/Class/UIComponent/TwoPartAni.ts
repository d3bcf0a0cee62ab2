import { AnimatedSprite } from 'pixi.js';
import { g } from '../../canvas/g';

export interface TwoPartAniOptions {
  /** The frame at which the animation waits for its second part. */
  splitFrame: number;
  speed?: number;
  /** True when the animation is also visible before its first part and after its second. */
  visible?: boolean;
  /** Called after the first part. */
  onSplit?: () => void;
  /** Called after the second part, and when the animation is hidden. */
  onEnd?: () => void;
}

/**
 * An animation in two parts, made of a picture with many frames. It stops after the first part until `out` is called.
 */
export class TwoPartAni extends AnimatedSprite {
  /** False from the end of the first part to that of the second. */
  private isIn = true;

  constructor(
    sheet: string,
    cell: { width: number; height: number; columns: number; rows: number },
    private readonly options: TwoPartAniOptions,
  ) {
    const { width, height, columns, rows } = cell;
    const cells = Array.from({ length: columns * rows }, (_, index): [number, number] => {
      return [(index % columns) * width, Math.floor(index / columns) * height];
    });
    super({ textures: g.frames(sheet, cells, width, height), loop: false, animationSpeed: options.speed ?? 1 });
    this.visible = options.visible ?? false;
    this.onFrameChange = (frame) => {
      if (!this.isIn || frame < options.splitFrame) return;
      this.stop();
      this.isIn = false;
      options.onSplit?.();
    };
    this.onComplete = () => this.end();
  }

  /** Plays the first part. */
  in(): void {
    this.isIn = true;
    this.visible = true;
    this.gotoAndPlay(0);
  }

  /** Plays the second part. */
  out(): void {
    this.gotoAndPlay(this.options.splitFrame + 1);
  }

  hide(): void {
    this.stop();
    this.end();
    this.visible = false;
  }

  private end(): void {
    this.isIn = true;
    this.visible = this.options.visible ?? false;
    this.options.onEnd?.();
  }
}
