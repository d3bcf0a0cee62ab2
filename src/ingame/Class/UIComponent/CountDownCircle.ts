import { Graphics } from 'pixi.js';
import { lerp } from '../../TimeTween';
import { UpdateListener } from '../../UpdateListener';

/** The time left at which the player is warned. */
const WARNING_SECONDS = 5;

/** The colour of the ring when the time is over. */
const OVER = 0xff471a;

/**
 * The time of a turn: a ring that closes clockwise from the top, from green by yellow to red. It goes by the clock: a
 * turn lasts no longer where the picture stands still for a while.
 */
export class CountDownCircle extends Graphics {
  /** Hears the seconds left, on every frame. */
  onCountDownUpdateHandler: ((left: number) => void) | undefined;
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

  /** Starts the ring. `elapsed` seconds of the time may have passed when the player sees the turn. */
  startCountDown(radius: number, seconds: number, elapsed = 0): void {
    this.hide();
    this.radius = radius;
    this.turnSeconds = seconds;
    this.startedAt = Date.now() - elapsed * 1000;
    this.isWarned = false;
    this.visible = true;
    UpdateListener.instance.subscribe(this.update, this);
  }

  /** Hides the ring when the turn is over: nobody is warned any more. */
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
    const color = isOver ? OVER : turnColour(part);
    this.clear()
      .arc(0, 0, this.radius, 0, part * 2 * Math.PI)
      .stroke({ width: 11, color });
  }
}

/** The colour of the ring when a part of the time, 0 to 1, is over: green, at half time yellow, at the end red. */
export function turnColour(part: number): number {
  const red = Math.round(part < 0.5 ? 510 * part : 255);
  const green = Math.round(part < 0.5 ? 255 : lerp(255, 71, part * 2 - 1));
  return (red << 16) | (green << 8);
}
