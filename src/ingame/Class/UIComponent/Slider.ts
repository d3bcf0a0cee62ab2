import { Container, type FederatedPointerEvent, type Matrix, NineSliceSprite, Rectangle, type Sprite } from 'pixi.js';
import { g } from '../../canvas/g';
import { followView } from '../../canvas/view';
import { ease, TimeTween, type Tween } from '../../TimeTween';

/** How far the knob reaches beyond the slider's height at the foot. */
const OVERRUN = 15;

/** The way that a finger has to go before the knob moves: a finger is never quite still. */
const TREMBLE = 12;

export interface SliderOptions {
  height: number;
  /** Called when the knob has come to another place. */
  onValueChanging?: (slider: Slider) => void;
  /** Called when the knob was held and let go; a finger on the track only moves it. */
  onValueChange?: (slider: Slider) => void;
}

/** The upright slider of the raise panels, drawn around the middle of its upper end. */
export class Slider extends Container {
  /** The number of steps; with 0, the knob rests anywhere. */
  steps = 0;

  private readonly track = ninePatch('slider-base.png');
  private readonly fill = ninePatch('slider-fill.png');
  private readonly frame = ninePatch('slider-frame.png');
  private readonly handle: Sprite = g.sprite('slider-btn.png');
  private readonly options: SliderOptions;
  private fullHeight = 0;
  private _amt = 1;
  private drag: Drag | undefined;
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
      this.hold(event, { downY: undefined, grip: 0, isHeld: false });
      this.follow(event, true);
    });
    this.on('globalpointermove', (event) => this.follow(event));
    for (const end of ['pointerup', 'pointerupoutside'] as const) this.on(end, (event) => this.release(event));
    // On a device that is turned, the finger points at something else.
    followView(this, () => this.drop());
  }

  /** Where the knob is, from 0 at the top to 1 at the foot. */
  get amt(): number {
    return this._amt;
  }
  set amt(amt: number) {
    this._amt = amt;
    this.place(false);
    this.options.onValueChanging?.(this);
  }

  /** The step that is chosen, from 0 at the foot. */
  get step(): number {
    return this.steps - Math.round(this._amt * this.steps);
  }

  /** Where the middle of the knob is, or is about to be. */
  get knobY(): number {
    return this.travel * this._amt + this.handle.height / 2;
  }

  /** Gives the slider a height, from its top to its foot. */
  stretch(height: number): void {
    this.fullHeight = height;
    this.hitArea = new Rectangle(-20, 0, this.track.width + 40, height);
    this.place(false);
  }

  /** Gives the knob, a round picture, its size. */
  setHandleHeight(height: number): void {
    this.handle.setSize(height);
    this.place(false);
  }

  /** Lets the knob follow this finger, wherever it has come down. */
  grab(event: FederatedPointerEvent): void {
    const { y } = this.toLocal(event.global);
    this.hold(event, { downY: y, grip: y - this.handle.y, isHeld: true });
  }

  /** Ends the hold of a finger that is lifted, perhaps elsewhere. */
  release(event: FederatedPointerEvent): void {
    const drag = this.dragOf(event);
    if (!drag) return;
    this.drag = undefined;
    if (drag.isHeld) this.options.onValueChange?.(this);
  }

  /** Ends any hold of the knob, and chooses nothing. */
  drop(): void {
    this.drag = undefined;
  }

  private hold({ pointerId: finger }: FederatedPointerEvent, drag: Pick<Drag, 'downY' | 'grip' | 'isHeld'>): void {
    this.drag = { ...drag, finger, place: this.getGlobalTransform() };
  }

  /**
   * What this finger does with the knob. Where the slider has moved or changed its size meanwhile, the finger points at
   * something else, and holds nothing any more.
   */
  private dragOf(event: FederatedPointerEvent): Drag | undefined {
    if (this.drag?.finger !== event.pointerId) return undefined;
    if (!this.drag.place.equals(this.getGlobalTransform())) this.drop();
    return this.drag;
  }

  /** How far the knob can go, from the top to the foot. */
  private get travel(): number {
    return this.fullHeight - this.handle.height + OVERRUN;
  }

  /** Moves the knob to the finger. */
  private follow(event: FederatedPointerEvent, glides = false): void {
    const drag = this.dragOf(event);
    if (!drag) return;
    // The mouse button went up where the slider could not hear of it.
    if (event.buttons === 0) {
      this.drop();
      return;
    }
    const { y } = this.toLocal(event.global);
    if (drag.downY !== undefined && Math.abs(y - drag.downY) < TREMBLE) return;
    drag.downY = undefined;
    const amt = (y - drag.grip - this.handle.height / 2) / this.travel;
    this.choose(snap(Math.min(Math.max(amt, 0), 1), this.steps), glides);
  }

  private choose(amt: number, glides: boolean): void {
    if (amt === this._amt) return;
    this._amt = amt;
    this.place(glides);
    this.options.onValueChanging?.(this);
  }

  /** Draws the knob where it belongs; with `glides` it moves there. */
  private place(glides: boolean): void {
    // The track ends under the middle of the knob at the foot: no corner of it looks out.
    const height = this.travel + this.handle.height / 2;
    this.track.height = height;
    this.frame.height = height;
    const start = this.handle.y;
    const end = this.knobY;
    const draw = (p: number) => {
      this.handle.y = start + (end - start) * p;
      // The chosen part is the one below the knob.
      this.fill.y = Math.min(this.handle.y, height);
      this.fill.height = height - this.fill.y;
      this.fill.visible = this._amt < 1;
    };
    this.glide?.stop();
    if (glides) this.glide = TimeTween.instance.run(0.3, draw, { ease: ease.out, object: this });
    else draw(1);
  }
}

/** A finger that moves the knob. */
interface Drag {
  finger: number;
  /** Where the finger came down on the knob; undefined once the knob has moved, and for a finger on the track. */
  downY: number | undefined;
  /** How far from the middle of the knob the finger took hold. */
  grip: number;
  /** True when the finger holds the knob itself, and not the track. */
  isHeld: boolean;
  /** Where the slider was on the canvas when the finger came down. */
  place: Matrix;
}

/** Moves a place of the knob up to the nearest step; without steps it stays. */
function snap(amt: number, steps: number): number {
  // 0.3 of 10 steps is the third one, though 0.3 / 0.1 is a little less than 3.
  return steps ? Math.floor(amt * steps + 1e-9) / steps : amt;
}

function ninePatch(frame: string): NineSliceSprite {
  return new NineSliceSprite({
    texture: g.texture(frame),
    leftWidth: 7,
    rightWidth: 7,
    topHeight: 7,
    bottomHeight: 7,
  });
}
