import { Container, type FederatedPointerEvent, type Matrix, NineSliceSprite, Rectangle, type Sprite } from 'pixi.js';
import { g } from '../../canvas/g';
import { followView } from '../../canvas/view';
import { ease, TimeTween, type Tween } from '../../TimeTween';

/** The distance by which the knob can go beyond the lower end of the slider. */
const OVERRUN = 15;

/** The distance that a finger on the knob has to move before the knob follows, since no finger is quite still. */
const TREMBLE = 12;

export interface SliderOptions {
  height: number;
  /** Called when the knob begins to move to another place, and whenever `amt` is set. */
  onValueChanging?: (slider: Slider) => void;
  /** Called when the player lets go of the knob. It is not called after a tap beside the knob, which only moves it. */
  onValueChange?: (slider: Slider) => void;
}

/** An upright slider for raises, drawn around the middle of its upper end. */
export class Slider extends Container {
  /** The number of steps; with 0, the knob rests anywhere. */
  steps = 0;

  private readonly track = makeBar('slider-base.png');
  private readonly fill = makeBar('slider-fill.png');
  private readonly frame = makeBar('slider-frame.png');
  private readonly handle: Sprite = g.sprite('slider-btn.png');
  private readonly options: SliderOptions;
  private fullHeight = 0;
  private _amt = 1;
  private drag: Drag | undefined;
  /** The movement of the knob to a place that was tapped. */
  private glide: Tween | undefined;

  constructor(options: SliderOptions) {
    super({ label: 'slider' });
    this.options = options;
    this.pivot.x = this.track.width / 2;
    this.handle.anchor.set(0.5);
    this.handle.x = this.track.width / 2;
    this.handle.tint = 0xffcc00;
    this.addChild(this.track, this.fill, this.frame, this.handle);
    this.eventMode = 'static';
    this.stretch(options.height);

    this.handle.eventMode = 'static';
    this.handle.cursor = 'pointer';
    this.handle.on('pointerdown', (event) => {
      event.stopPropagation();
      this.grab(event);
    });
    this.on('pointerdown', (event) => {
      this.startDrag(event, { downY: undefined, grip: 0, isHeld: false });
      this.follow(event, true);
    });
    this.on('globalpointermove', (event) => this.follow(event));
    for (const end of ['pointerup', 'pointerupoutside'] as const) this.on(end, (event) => this.release(event));
    // When the device is turned, the slider moves under the finger, which lets go of it.
    followView(this, () => this.drop());
  }

  /** The place of the knob, from 0 at the upper end to 1 at the lower end. */
  get amt(): number {
    return this._amt;
  }
  set amt(amt: number) {
    this._amt = amt;
    this.place(false);
    this.options.onValueChanging?.(this);
  }

  /** The chosen step, from 0 at the lower end. */
  get step(): number {
    return this.steps - Math.round(this._amt * this.steps);
  }

  /** The height (y) of the knob's middle, or that to which it glides. */
  get knobY(): number {
    return this.travel * this._amt + this.handle.height / 2;
  }

  stretch(height: number): void {
    this.fullHeight = height;
    this.hitArea = new Rectangle(-20, 0, this.track.width + 40, height);
    this.place(false);
  }

  setHandleHeight(height: number): void {
    this.handle.setSize(height);
    this.place(false);
  }

  /** Makes the knob follow a finger, which may be anywhere on the canvas. */
  grab(event: FederatedPointerEvent): void {
    const { y } = this.toLocal(event.global);
    this.startDrag(event, { downY: y, grip: y - this.handle.y, isHeld: true });
  }

  /**
   * Lets go of the knob when its finger is lifted. `onValueChange` is called unless the finger came down on the track.
   */
  release(event: FederatedPointerEvent): void {
    const drag = this.dragOf(event);
    if (!drag) return;
    this.drag = undefined;
    if (drag.isHeld) this.options.onValueChange?.(this);
  }

  /** Lets go of the knob, which stays where it is, without calling `onValueChange`. */
  drop(): void {
    this.drag = undefined;
  }

  private startDrag({ pointerId: finger }: FederatedPointerEvent, drag: Pick<Drag, 'downY' | 'grip' | 'isHeld'>): void {
    this.drag = { ...drag, finger, place: this.getGlobalTransform() };
  }

  /**
   * The drag of this finger, if it is the one that moves the knob. When the slider has changed its place or scale since
   * the finger came down, the drag ends.
   */
  private dragOf(event: FederatedPointerEvent): Drag | undefined {
    if (this.drag?.finger !== event.pointerId) return undefined;
    if (!this.drag.place.equals(this.getGlobalTransform())) this.drop();
    return this.drag;
  }

  private get travel(): number {
    return this.fullHeight - this.handle.height + OVERRUN;
  }

  private follow(event: FederatedPointerEvent, glides = false): void {
    const drag = this.dragOf(event);
    if (!drag) return;
    // The mouse button was let go outside the page, so no event told of it.
    if (event.buttons === 0) {
      this.drop();
      return;
    }
    const { y } = this.toLocal(event.global);
    if (drag.downY !== undefined && Math.abs(y - drag.downY) < TREMBLE) return;
    drag.downY = undefined;
    const amt = (y - drag.grip - this.handle.height / 2) / this.travel;
    this.choose(toStep(Math.min(Math.max(amt, 0), 1), this.steps), glides);
  }

  private choose(amt: number, glides: boolean): void {
    if (amt === this._amt) return;
    this._amt = amt;
    this.place(glides);
    this.options.onValueChanging?.(this);
  }

  /** Puts the knob in its place, or with `glides` lets it move there. */
  private place(glides: boolean): void {
    // The track ends behind the middle of the lowest knob, which covers its corners.
    const height = this.travel + this.handle.height / 2;
    this.track.height = height;
    this.frame.height = height;
    const start = this.handle.y;
    const end = this.knobY;
    const draw = (p: number) => {
      this.handle.y = start + (end - start) * p;
      // The part of the track below the knob is filled.
      this.fill.y = Math.min(this.handle.y, height);
      this.fill.height = height - this.fill.y;
      this.fill.visible = this._amt < 1;
    };
    this.glide?.stop();
    if (glides) this.glide = TimeTween.instance.run(0.3, draw, { ease: ease.out, object: this });
    else draw(1);
  }
}

interface Drag {
  /** The id that the browser gives the finger. */
  finger: number;
  /** The height at which the finger came down; undefined once the knob has moved, and after a tap on the track. */
  downY: number | undefined;
  /** The distance from the knob's middle to the finger. */
  grip: number;
  /** True when the finger holds the knob, false when it came down on the track. */
  isHeld: boolean;
  /** The place and scale of the slider on the canvas when the finger came down. */
  place: Matrix;
}

/** The place of the next step above this place of the knob. Without steps, the knob can stay anywhere. */
function toStep(amt: number, steps: number): number {
  // The tiny addition makes up for rounding errors, by which a place at a step could count as one just above it.
  return steps ? Math.floor(amt * steps + 1e-9) / steps : amt;
}

/** Makes a bar of the slider, whose round ends keep their form at any height. */
function makeBar(frame: string): NineSliceSprite {
  return new NineSliceSprite({
    texture: g.texture(frame),
    leftWidth: 7,
    rightWidth: 7,
    topHeight: 7,
    bottomHeight: 7,
  });
}
