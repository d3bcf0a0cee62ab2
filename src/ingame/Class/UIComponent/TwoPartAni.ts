import { AnimatedSprite } from 'pixi.js';
import { g } from '../../canvas/g';

export interface TwoPartAniOptions {
  /** The frame at which the strip waits for its second part. */
  splitFrame: number;
  speed?: number;
  visible?: boolean;
  onSplit?: () => void;
  onEnd?: () => void;
}

/** A strip of pictures that plays up to its middle, waits, and plays to its end when it is told to. */
export class TwoPartAni extends AnimatedSprite {
  /** True until the first part has played. */
  private isIn = true;

  constructor(
    sheet: string,
    cell: { width: number; height: number; columns: number; rows: number },
    private readonly options: TwoPartAniOptions,
  ) {
    const { width, height, columns, rows } = cell;
    const cells = Array.from({ length: columns * rows }, (_, at): [number, number] => {
      return [(at % columns) * width, Math.floor(at / columns) * height];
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
