import type { Container, NineSliceSprite, Sprite, Texture } from 'pixi.js';
import { g } from '../../canvas/g';
import { onPress } from './press';

export interface UIButtonOptions {
  /** Called when the finger goes down. */
  click?: () => void;
  /** Called when the finger is lifted on the button. This is the moment to act. */
  confirm?: (button: UIButton) => void;
  /** The label by which the button can be found on the canvas. */
  name?: string;
  parent?: Container;
}

/** A button on the canvas. It shrinks under the finger, and calls `confirm` if the finger is lifted on it. */
export class UIButton {
  readonly sprite: Sprite | NineSliceSprite;
  clickCallback: (() => void) | undefined;
  confirmCallback: ((button: UIButton) => void) | undefined;
  isDisableDark = true;
  /** Ends a press of the button without an action. */
  private readonly letGo: () => void;

  constructor(picture: Texture | string | NineSliceSprite, { click, confirm, name, parent }: UIButtonOptions = {}) {
    this.clickCallback = click;
    this.confirmCallback = confirm;
    this.sprite = typeof picture === 'object' && 'anchor' in picture ? picture : g.sprite(picture);
    this.sprite.anchor.set(0.5);
    if (name !== undefined) this.sprite.label = name;
    this.letGo = onPress(this.sprite, {
      click: () => this.clickCallback?.(),
      confirm: () => this.confirmCallback?.(this),
    });
    parent?.addChild(this.sprite);
  }

  get enable(): boolean {
    return this.sprite.eventMode === 'static';
  }
  set enable(on: boolean) {
    this.sprite.eventMode = on ? 'static' : 'none';
    if (!on) this.letGo();
    if (this.isDisableDark) this.sprite.tint = on ? 0xffffff : 0x777777;
  }

  get visible(): boolean {
    return this.sprite.visible;
  }
  set visible(on: boolean) {
    this.sprite.visible = on;
  }

  get texture(): Texture {
    return this.sprite.texture;
  }
  set texture(texture: Texture) {
    this.sprite.texture = texture;
  }

  setPosition(x: number, y: number): void {
    this.sprite.position.set(x, y);
  }

  setAnchor(x: number, y: number): void {
    this.sprite.anchor.set(x, y);
  }

  setScale(x: number, y = x): void {
    // A press ends first, since its end brings back the scale that the button had before.
    this.letGo();
    this.sprite.scale.set(x, y);
  }
}

/** A box as a button, whose corners keep their form at any size. Its place is always its top left corner. */
export class UINineSliceButton extends UIButton {
  constructor(frame: string, options?: UIButtonOptions) {
    super(g.panel(frame, 160, 80), options);
    this.sprite.anchor.set(0);
  }

  override setAnchor(): void {}
}
