import { Container, type FederatedPointerEvent, NineSliceSprite, Rectangle, type Sprite } from 'pixi.js';
import { g } from '../../canvas/g';
import { ease, TimeTween, type Tween } from '../../TimeTween';

/** The knob travels a little further than the track, so that at the foot it covers its end. */
const OVERRUN = 15;

export interface SliderOptions {
  height: number;
  /** Of the knob, a round picture. */
  handleHeight: number;
  /** The knob has come to another place. */
  onValueChanging?: (slider: Slider) => void;
  /** It was dragged and let go; a tap on the track only moves it. */
  onValueChange?: (slider: Slider) => void;
}

/** The upright slider of the raise panels. */
export class Slider extends Container {
  private readonly track = ninePatch('slider-base.png');
  private readonly fill = ninePatch('slider-fill.png');
  private readonly handle: Sprite = g.sprite('slider-btn.png');
  private readonly options: SliderOptions;
  private _amt = 1;
  private _steps = 0;
  /** The finger that moves the knob, and how far from its middle it took hold. */
  private drag: { id: number; grip: number } | undefined;
  private glide: Tween | undefined;

  constructor(options: SliderOptions) {
    super({ label: 'slider' });
    this.options = options;
    const frame = ninePatch('slider-frame.png');
    this.track.height = options.height;
    frame.height = options.height;
    this.handle.anchor.set(0.5);
    this.handle.x = this.track.width / 2;
    this.handle.tint = 0xffcc00;
    this.addChild(this.track, this.fill, frame, this.handle);
    this.setHandleHeight(options.handleHeight);

    this.eventMode = 'static';
    this.hitArea = new Rectangle(-20, 0, this.track.width + 40, options.height);
    this.handle.eventMode = 'static';
    this.handle.cursor = 'pointer';
    this.handle.on('pointerdown', (event) => {
      event.stopPropagation();
      this.drag = { id: event.pointerId, grip: this.toLocal(event.global).y - this.handle.y };
    });
    this.on('pointerdown', (event) => this.moveTo(event, 0, true));
    this.on('globalpointermove', (event) => {
      if (this.drag?.id === event.pointerId) this.moveTo(event, this.drag.grip);
    });
    for (const end of ['pointerup', 'pointerupoutside', 'pointercancel'] as const) this.on(end, () => this.endDrag());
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

  /** How many steps there are; 0: none, the knob rests anywhere. */
  get steps(): number {
    return this._steps;
  }
  set steps(steps: number) {
    this._steps = steps;
  }

  /** The step that is chosen, from 0 at the foot. */
  get step(): number {
    return this._steps - Math.round(this._amt * this._steps);
  }

  setHandleHeight(height: number): void {
    this.handle.setSize(height);
    this.place(false);
  }

  /** Lets the knob go, also when the finger is elsewhere by now. */
  endDrag(): void {
    if (!this.drag) return;
    this.drag = undefined;
    this.options.onValueChange?.(this);
  }

  private moveTo(event: FederatedPointerEvent, grip: number, glides = false): void {
    const travel = this.track.height - this.handle.height;
    const y = this.toLocal(event.global).y - grip - this.handle.height / 2;
    const amt = snap(Math.min(Math.max(y / travel, 0), 1), this._steps);
    if (amt === this._amt) return;
    this._amt = amt;
    this.place(glides);
    this.options.onValueChanging?.(this);
  }

  private place(glides: boolean): void {
    const { height } = this.track;
    const start = this.handle.y;
    const end = (height - this.handle.height + OVERRUN) * this._amt + this.handle.height / 2;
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

/** The step at or before this place. */
export function snap(amt: number, steps: number): number {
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
