import { Graphics } from 'pixi.js';
import { lerp } from '../../TimeTween';
import { UpdateListener } from '../../UpdateListener';

/** The seconds before the end at which the player is warned. */
const WARNING_SECONDS = 5;

const OVER_COLOUR = 0xff471a;

/**
 * The ring that shows the time of a turn. It closes clockwise from the top, and turns from green over yellow to red. It
 * goes by the clock, even if the canvas stands still for a while.
 */
export class CountDownCircle extends Graphics {
  /** Called on every frame with the seconds that are left. */
  onCountDownUpdateHandler: ((left: number) => void) | undefined;
  /** Called once when the time is nearly up. */
  onTimeWarningHandler: (() => void) | undefined;
  onCountDownEndHandler: (() => void) | undefined;

  private radius = 0;
  private turnSeconds = 0;
  private startedAt = 0;
  private isWarned = false;

  constructor() {
    // The ring is drawn by itself, since it changes on every frame and the table around it does not.
    super({ label: 'circleCountDown', rotation: -Math.PI / 2, isRenderGroup: true });
  }

  /** Starts the ring for a turn of so many seconds, of which `elapsed` have already passed. */
  startCountDown(radius: number, seconds: number, elapsed = 0): void {
    this.hide();
    this.radius = radius;
    this.turnSeconds = seconds;
    this.startedAt = Date.now() - elapsed * 1000;
    this.isWarned = false;
    this.visible = true;
    UpdateListener.instance.subscribe(this.update, this);
  }

  /** Stops and hides the ring. None of the handlers is called any more. */
  hide(): void {
    this.visible = false;
    UpdateListener.instance.unsubscribe(this.update, this);
  }

  override destroy(options?: Parameters<Graphics['destroy']>[0]): void {
    this.hide();
    super.destroy(options);
  }

  private update(): void {
    const elapsed = (Date.now() - this.startedAt) / 1000;
    const left = this.turnSeconds - elapsed;
    const isOver = left < 0;
    this.setRadian(isOver ? 1 : elapsed / this.turnSeconds, isOver);
    if (isOver) UpdateListener.instance.unsubscribe(this.update, this);

    this.onCountDownUpdateHandler?.(Math.max(left, 0));
    if (left <= WARNING_SECONDS && !this.isWarned) {
      this.isWarned = true;
      this.onTimeWarningHandler?.();
    }
    if (isOver) this.onCountDownEndHandler?.();
  }

  /** Draws the part of the ring, 0 to 1, that has closed. */
  private setRadian(part: number, isOver: boolean): void {
    const color = isOver ? OVER_COLOUR : turnColour(part);
    this.clear()
      .arc(0, 0, this.radius, 0, part * 2 * Math.PI)
      .stroke({ width: 11, color });
  }
}

/**
 * The colour of the ring when a part of the time, 0 to 1, is over: green at first, yellow at half time, red at the end.
 */
export function turnColour(part: number): number {
  const red = Math.round(part < 0.5 ? 510 * part : 255);
  const green = Math.round(part < 0.5 ? 255 : lerp(255, 71, part * 2 - 1));
  return (red << 16) | (green << 8);
}
