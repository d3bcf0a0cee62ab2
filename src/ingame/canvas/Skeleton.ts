import { Container, Matrix, Sprite, type Texture } from 'pixi.js';
import { UpdateListener } from '../UpdateListener';
import { load, loadOne, resources } from './resources';
import type { Animation, EventKey, SkeletonData } from './skeletonData';
import { duration, eventsBetween, poseAt } from './skeletonPose';

/** An animation that the figure plays, and how far it is. */
interface Track {
  name: string;
  /** The animation's data; missing while the file loads, and when it has none of this name. */
  animation?: Animation;
  loop: boolean;
  /** The seconds from the animation's beginning to what is shown now. */
  time: number;
  /** The time up to which the animation's events have been told or skipped; -1 before those at its beginning. */
  told: number;
  /** The seconds from the animation's beginning to its end. */
  length: number;
}

/** Fetches the file of an animated figure and its pictures, before the figure is shown. */
export async function loadAhead(path: string): Promise<void> {
  await load(path);
  const atlas = (resources[path]?.data as SkeletonData | undefined)?.skeleton?.images;
  if (atlas) await load(atlas);
}

/**
 * An animated figure on the canvas. It is made of the file at a path, and appears as soon as that is loaded. The game
 * may wait for the end of an animation, so `onComplete` is also called when the file or the animation is missing.
 */
export class Skeleton extends Container {
  /** The speed of the figure: 2 is twice as fast as usual, 0 stands still. */
  timeScale = 1;
  /** Called at the end of an animation, and each time that a looping one begins anew. */
  onComplete?: (animation: string) => void;
  /** Called at each event of an animation, such as a sound or a hit. */
  onEvent?: (event: EventKey) => void;

  private data?: SkeletonData;
  private textures: Record<string, Texture> = {};
  /** True when the file and its pictures have been loaded, or `load` has stopped waiting for them. */
  private opened = false;
  private skin = 'default';
  /** The animation that is shown; it stays when it has ended, and so does its last pose. */
  private track?: Track;
  /** The sprite of each slot that has shown a picture, by the slot's name. */
  private readonly sprites = new Map<string, Sprite>();

  /**
   * Makes a figure that is drawn separately from the table around it, because its parts change on every frame. That
   * costs a draw call of its own: figures that mostly rest, or of which there are many, are better `drawnWithOthers`.
   */
  constructor(path: string, { drawnWithOthers = false } = {}) {
    super({ isRenderGroup: !drawnWithOthers });
    void this.open(path);
  }

  setSkin(name: string): void {
    this.skin = name;
    this.draw();
  }

  /** Plays an animation from its beginning, or from `startAt` seconds on. */
  play(name: string, loop = false, startAt = 0): void {
    this.stop();
    this.track = { name, loop, time: startAt, told: startAt || -1, length: 0 };
    if (this.opened) this.begin(this.track);
  }

  /** Stops the animation, and shows the figure at rest. */
  clear(): void {
    this.stop();
    this.track = undefined;
    this.draw();
  }

  /** Moves the animation on by the seconds that have passed. */
  update(dt: number): void {
    const { track } = this;
    if (!track?.animation) return;
    track.time += dt * this.timeScale;
    // A listener may play, clear or destroy the figure: then this animation has nothing more to tell.
    const goesOn = () => this.track === track;
    while (track.time >= track.length) {
      this.tellEvents(track, track.length, goesOn);
      if (!goesOn()) return;
      if (!track.loop || track.length === 0) {
        track.time = track.length;
        this.stop();
        this.draw();
        this.onComplete?.(track.name);
        return;
      }
      track.time -= track.length;
      track.told = -1;
      this.onComplete?.(track.name);
      if (!goesOn()) return;
    }
    this.tellEvents(track, track.time, goesOn);
    if (goesOn()) this.draw();
  }

  /** Destroys the figure, but not its pictures, which others use as well. */
  override destroy(): void {
    this.stop();
    this.track = undefined;
    super.destroy({ children: true });
  }

  private async open(path: string): Promise<void> {
    if (!resources[path]) await load(path);
    this.data = resources[path]?.data as SkeletonData | undefined;
    const atlas = this.data?.skeleton?.images;
    if (atlas) {
      if (!resources[atlas]) await load(atlas);
      this.textures = resources[atlas]?.textures ?? {};
    }
    const isLate = this.opened;
    this.opened = true;
    if (this.destroyed) return;
    const { track } = this;
    // When the file comes late, only an animation that loops begins: the end of any other has been told already. One
    // that runs goes on when its pictures come.
    if (track && (!isLate || (track.loop && !track.animation))) this.begin(track);
    else this.draw();
    const missing = this.data ? atlas : path;
    if (missing && !resources[missing]) void loadOne(missing).then(() => resources[missing] && this.open(path));
  }

  /** Starts an animation, or ends it at once if the file doesn't have it. */
  private begin(track: Track): void {
    track.animation = this.data?.animations?.[track.name];
    if (track.animation) {
      track.length = duration(track.animation);
      UpdateListener.instance.subscribe(this.update, this);
      this.draw();
    } else {
      queueMicrotask(() => {
        if (this.track === track) this.onComplete?.(track.name);
      });
    }
  }

  private stop(): void {
    UpdateListener.instance.unsubscribe(this.update, this);
  }

  /** Calls `onEvent` for the events that have not been told yet, up to this time. */
  private tellEvents(track: Track, until: number, goesOn: () => boolean): void {
    const events = eventsBetween(this.data!, track.animation!, track.told, until);
    track.told = until;
    for (const event of events) if (goesOn()) this.onEvent?.(event);
  }

  private draw(): void {
    const { data, textures } = this;
    if (!data) return;
    for (const sprite of this.sprites.values()) sprite.visible = false;
    for (const [index, picture] of poseAt(data, this.track?.animation, this.track?.time, this.skin).entries()) {
      const texture = textures[picture.frame];
      if (!texture || picture.color[3] === 0) continue;
      const sprite = this.spriteOf(picture.slot);
      sprite.visible = true;
      sprite.texture = texture;
      const [a, b, c, d, tx, ty] = picture.matrix;
      const scaleX = (picture.width ?? texture.width) / texture.width;
      const scaleY = (picture.height ?? texture.height) / texture.height;
      sprite.setFromMatrix(new Matrix(a * scaleX, b * scaleX, c * scaleY, d * scaleY, tx, ty));
      const [red, green, blue, alpha] = picture.color;
      sprite.tint = [red, green, blue];
      sprite.alpha = alpha;
      sprite.blendMode = picture.blend === 'additive' ? 'add' : picture.blend;
      sprite.zIndex = index;
    }
  }

  private spriteOf(slot: string): Sprite {
    let sprite = this.sprites.get(slot);
    if (!sprite) {
      sprite = new Sprite({ anchor: 0.5 });
      this.sprites.set(slot, sprite);
      this.addChild(sprite);
      this.sortableChildren = true;
    }
    return sprite;
  }
}
