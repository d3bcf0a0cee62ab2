import { Container, type PointData } from 'pixi.js';
import { Skeleton } from '../../../ingame/canvas/Skeleton';
import { ease, lerp } from '../../../ingame/TimeTween';
import type { Steps } from '../../../ingame/table/scenes';
import type { LudoToken } from '../../../wire/ludo';
import { ownerOf } from '../board';
import type { TokenPlace } from '../places';
import { COLOURS } from '../Setting/LudoBoard';
import { spinePath } from './parts';

/** The size of a token on its way, and the least size of one that the player may choose. */
const MOVING_SCALE = 0.5;

const SECONDS = {
  /** The leap out of the base. */
  enter: 0.4,
  hop: 0.1,
  /** The rest between two hops. */
  rest: 0.2,
  /** The way of a captured token over one cell. */
  stepBack: 0.035,
  /** The leap of a captured token into its base. */
  intoBase: 0.2,
  /** The blow that captures. */
  blow: 1,
};

/**
 * The outline of a token, taken for an oval: `width` and `height` are its two radii, and its middle lies so far `above`
 * the place of the token.
 */
const OUTLINE = { width: 70, height: 102, above: 27 };

/**
 * How much higher the `zIndex` of a token is that can be chosen. One that moves is in front of all, with twice as much.
 */
const IN_FRONT = 2000;

export class Token extends Container {
  private readonly figure: Skeleton;
  /** True while the player may choose this token. */
  private isActive = false;
  isMoving = false;

  constructor(key: LudoToken) {
    super({ label: key });
    this.figure = this.addChild(
      new Skeleton(spinePath(`-${COLOURS[ownerOf(key)].name}Chess`), { drawnWithOthers: true }),
    );
  }

  /**
   * Puts the token in its place. A token that the player may choose hops on the spot, and does not shrink where others
   * share its cell.
   */
  stand({ x, y, scale }: TokenPlace, isActive: boolean): void {
    this.position.set(x, y);
    this.scale.set(isActive ? Math.max(scale, MOVING_SCALE) : scale);
    this.zIndex = y + (isActive ? IN_FRONT : 0);
    this.setActive(isActive);
  }

  /** The distance of a point from the middle of the figure: below 1 within its outline, above 1 beside it. */
  distanceTo({ x, y }: PointData): number {
    const { width, height, above } = OUTLINE;
    const [right, down] = [(x - this.x) / this.scale.x, (y - this.y) / this.scale.y + above];
    return Math.hypot(right / width, down / height);
  }

  private setActive(isActive: boolean): void {
    if (isActive === this.isActive) return;
    this.isActive = isActive;
    if (isActive) this.figure.play('active', true);
    else this.figure.clear();
  }

  /** Plays the animation of a token that has come home, that strikes another, or that is struck. */
  act(animation: 'home' | 'kill' | 'killed'): void {
    this.isActive = false;
    this.figure.play(animation);
  }

  /** Brings the token out of its base, in one high leap. */
  enter(steps: Steps, cell: PointData): Promise<void> {
    return this.move(() => this.leap(steps, { ...cell, scale: MOVING_SCALE }, SECONDS.enter, 110));
  }

  /** Lets the token hop from cell to cell; `onHop` is told the cell that it leaves. */
  hop(steps: Steps, cells: PointData[], onHop: (from: PointData) => void): Promise<void> {
    let lastHop = -1;
    return this.travel(steps, cells, SECONDS.hop + SECONDS.rest, (hop, time, from, to) => {
      if (hop > lastHop) onHop(from);
      lastHop = hop;
      const flown = Math.min(time / SECONDS.hop, 1);
      const height = Math.sin(flown * Math.PI);
      // The token is squashed a little as it lands, and rises again.
      const squash = 0.14 * Math.sin((Math.max(time - SECONDS.hop, 0) / SECONDS.rest) * Math.PI);
      this.position.set(lerp(from.x, to.x, flown), lerp(from.y, to.y, flown) - 26 * height + 24 * squash);
      this.scale.set(MOVING_SCALE * (1 + 0.2 * height + squash), MOVING_SCALE * (1 + 0.2 * height - squash));
    });
  }

  /** Lets the token step aside on its cell, and strike the others there. */
  strike(steps: Steps, cell: PointData): Promise<void> {
    this.position.copyFrom(cell);
    this.scale.set(MOVING_SCALE);
    return this.move(async () => {
      this.act('kill');
      await steps.to(this, { x: cell.x - 38 }, SECONDS.blow / 5, ease.out);
      await steps.wait((4 * SECONDS.blow) / 5);
    });
  }

  /** Lets a captured token run back over these cells, and leap into its base. */
  async walkBack(steps: Steps, cells: PointData[], base: TokenPlace): Promise<void> {
    await this.travel(steps, cells, SECONDS.stepBack, (_, time, from, to) => {
      this.position.set(lerp(from.x, to.x, time / SECONDS.stepBack), lerp(from.y, to.y, time / SECONDS.stepBack));
      this.scale.set(MOVING_SCALE);
    });
    await this.move(() => this.leap(steps, base, SECONDS.intoBase, 50));
  }

  /**
   * Moves over all cells, each in `cellSeconds`. It is one movement, so that it takes the same time on a slow device.
   * `draw` is called with the number of the hop, and the seconds since it began.
   */
  private travel(
    steps: Steps,
    cells: PointData[],
    cellSeconds: number,
    draw: (hop: number, time: number, from: PointData, to: PointData) => void,
  ): Promise<void> {
    const stops = [{ x: this.x, y: this.y }, ...cells];
    return this.move(() =>
      steps.run(cells.length * cellSeconds, (progress) => {
        const hop = Math.min(Math.floor(progress * cells.length), cells.length - 1);
        if (hop >= 0) draw(hop, (progress * cells.length - hop) * cellSeconds, stops[hop]!, stops[hop + 1]!);
      }),
    );
  }

  /** Leaps to a place, this high in the middle of the way. */
  private leap(steps: Steps, to: TokenPlace, seconds: number, height: number): Promise<void> {
    const from = { x: this.x, y: this.y, scale: this.scale.x };
    const draw = (progress: number) => {
      const up = Math.sin(progress * Math.PI);
      this.position.set(lerp(from.x, to.x, progress), lerp(from.y, to.y, progress) - height * up);
      this.scale.set(lerp(from.scale, to.scale, progress) * (1 + 0.25 * up));
    };
    return steps.run(seconds, draw, ease.smoothstep);
  }

  /** Lets the token move in front of all others. It stays there until `stand` puts it in its place. */
  private async move(movement: () => Promise<void>): Promise<void> {
    this.setActive(false);
    this.isMoving = true;
    this.zIndex = 2 * IN_FRONT;
    await movement();
    this.isMoving = false;
  }
}
