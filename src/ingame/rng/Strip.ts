import { AnimatedSprite, Texture } from 'pixi.js';
import { g } from '../canvas/g';
import { loadOne } from '../canvas/resources';
import { picture } from './layout';

export interface Sheet {
  file: string;
  width: number;
  height: number;
  columns: number;
  /** So many pictures play. */
  length: number;
  /** Which cell each of them is: what comes again is drawn once. */
  cellAt(step: number): number;
  speed: number;
}

/** A moving picture, for which the game does not wait. */
export class Strip extends AnimatedSprite {
  constructor(sheet: Sheet, loop: boolean) {
    super({ textures: [Texture.EMPTY], loop, animationSpeed: sheet.speed });
    this.onComplete = () => this.gotoAndStop(0);
    void this.load(sheet);
  }

  private async load({ file, width, height, columns, length, cellAt }: Sheet): Promise<void> {
    const path = picture(file);
    await loadOne(path);
    if (this.destroyed || !g.resources[path]) return;
    const cells = Array.from({ length }, (_, step) => cellAt(step));
    const corner = (cell: number): [number, number] => [(cell % columns) * width, Math.floor(cell / columns) * height];
    const { playing } = this;
    this.textures = g.frames(path, cells.map(corner), width, height);
    if (playing) this.play();
  }

  /** Shows it from its beginning, or puts it away. */
  run(on: boolean): void {
    this.visible = on;
    if (on) this.gotoAndPlay(0);
    else this.gotoAndStop(0);
  }
}
