import { $app } from '../../app/app';
import type { Scope } from '../../app/scope';
import { addressOf } from '../../ingame/canvas/addresses';
import type { Animation, SkeletonData } from '../../ingame/canvas/skeletonData';
import { duration, poseAt } from '../../ingame/canvas/skeletonPose';

/** The files with the animations of a room. "Housie" is another name of tambola. */
export const FIGURES = {
  prizes: 'dist/images/game_spine/spine_housiePrizes.json',
  banners: 'dist/images/game_spine/spine_housie_win_fail_rs.json',
  secondChance: 'dist/images/game_spine/housie_secondchance.json',
  coins: 'dist/images/game_spine/housie_coins.json',
};

/** The time for which a missing animation counts, so that the words beside it can still be read. */
const MISSING_SECONDS = 3;

/**
 * An animated figure on a plain canvas of its own, whose width and height are in the figure's units. It goes by the
 * clock: it ends on time whether it is drawn or not.
 */
export class Figure {
  private file?: FigureFile | undefined;
  private playing?: Scope;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    path: string,
    private readonly scope: Scope,
  ) {
    canvas.hidden = true;
    void loadFigure(path).then((file) => {
      this.file = file;
    });
  }

  /** Plays an animation, once or in a loop. Resolves when it has ended or was stopped. */
  play(name: string, loop = false): Promise<void> {
    this.stop();
    const playing = this.scope.child();
    this.playing = playing;
    // The file may arrive while the figure is playing already, so it is looked up for each frame.
    const findAnimation = () => this.file?.data.animations?.[name];
    const getSeconds = () => {
      const animation = findAnimation();
      return (animation && duration(animation)) || MISSING_SECONDS;
    };
    const began = performance.now();
    const draw = () => {
      const [seconds, length] = [(performance.now() - began) / 1000, getSeconds()];
      // The end is a frame early, so that the beginning doesn't show again.
      if (!loop && seconds >= length - 1 / $app.fps) playing.close();
      else this.draw(findAnimation(), seconds % length);
    };
    playing.every(1000 / $app.fps, draw);
    this.canvas.hidden = false;
    draw();
    return new Promise((ended) =>
      playing.add(() => {
        this.canvas.hidden = true;
        ended();
      }),
    );
  }

  stop(): void {
    this.playing?.close();
  }

  private draw(animation: Animation | undefined, seconds: number): void {
    const { canvas, file } = this;
    if (!file || !animation || !canvas.offsetParent || document.hidden) return;
    const pen = canvas.getContext('2d');
    if (!pen) return;
    pen.resetTransform();
    pen.clearRect(0, 0, canvas.width, canvas.height);
    for (const { frame, matrix, color, blend, width, height } of poseAt(file.data, animation, seconds)) {
      const area = file.frames[frame]?.frame;
      const opacity = color[3];
      if (!area || opacity === 0) continue;
      const [a, b, c, d, x, y] = matrix;
      const [w, h] = [width ?? area.w, height ?? area.h];
      pen.setTransform(a, b, c, d, x + canvas.width / 2, y + canvas.height / 2);
      pen.globalAlpha = opacity;
      pen.globalCompositeOperation = blend === 'normal' ? 'source-over' : blend === 'additive' ? 'lighter' : blend;
      pen.drawImage(file.sheet, area.x, area.y, area.w, area.h, -w / 2, -h / 2, w, h);
    }
  }
}

/** A figure as it was loaded: its animations, and the picture with its frames. */
interface FigureFile {
  data: SkeletonData;
  frames: Record<string, { frame: { x: number; y: number; w: number; h: number } }>;
  sheet: HTMLImageElement;
}

const files = new Map<string, Promise<FigureFile | undefined>>();

/** Loads a figure, once; one that can't be had is asked for again the next time. */
function loadFigure(path: string): Promise<FigureFile | undefined> {
  const file = files.get(path) ?? fetchFigure(path).catch(() => void files.delete(path));
  files.set(path, file);
  return file;
}

async function fetchFigure(path: string): Promise<FigureFile> {
  const read = async (file: string) => (await fetch(await addressOf(file))).json();
  const data: SkeletonData = await read(path);
  const atlas = data.skeleton?.images ?? '';
  const { frames, meta } = await read(atlas);
  const sheet = new Image();
  sheet.src = await addressOf(atlas.replace(/[^/]*$/, meta.image));
  await sheet.decode();
  return { data, frames, sheet };
}
