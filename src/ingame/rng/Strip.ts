import { AnimatedSprite, Texture } from 'pixi.js';
import { g } from '../canvas/g';
import { loadOne } from '../canvas/resources';
import { picture } from './layout';

export interface Sheets {
  /** Pictures in each file, in the order in which they play. */
  files: Record<string, number>;
  width: number;
  height: number;
  columns: number;
  speed: number;
}

/** A moving picture that goes on over several sheets. They are large, and the game does not wait for them. */
export class Strip extends AnimatedSprite {
  constructor(sheets: Sheets, loop: boolean) {
    super({ textures: [Texture.EMPTY], loop, animationSpeed: sheets.speed });
    this.onComplete = () => this.gotoAndStop(0);
    void this.load(sheets);
  }

  private async load({ files, width, height, columns }: Sheets): Promise<void> {
    const paths = Object.keys(files).map(picture);
    await Promise.all(paths.map(loadOne));
    if (this.destroyed || !paths.every((path) => g.resources[path])) return;
    const cell = (_: unknown, at: number): [number, number] => [
      (at % columns) * width,
      Math.floor(at / columns) * height,
    ];
    const { playing } = this;
    this.textures = Object.entries(files).flatMap(([file, length]) =>
      g.frames(picture(file), Array.from({ length }, cell), width, height),
    );
    if (playing) this.play();
  }

  /** Shows it from its beginning, or puts it away. */
  run(on: boolean): void {
    this.visible = on;
    if (on) this.gotoAndPlay(0);
    else this.gotoAndStop(0);
  }
}
