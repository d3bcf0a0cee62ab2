import type { Sprite, Texture } from 'pixi.js';
import { g } from '../canvas/g';
import { loadPhoto } from './photos';

export const DEFAULT_HEAD = '/images/defaultHead.png';
const NO_PHOTO = 'dist/images/noPhoto.png';

/** The photo of whoever sits on a seat: it is fetched, shown on all sprites made for it, and let go with him. */
export class SeatPhoto {
  /** The sprites that show the photo, each with its size. */
  private readonly sprites = new Map<Sprite, number>();
  /** The address of the photo that is shown or on its way; `photo` is the picture itself. */
  private head = '';
  private photo: Texture | undefined;

  /** Makes a sprite that follows the photo until it is destroyed. */
  makeSprite(size: number): Sprite {
    const sprite = g.sprite(this.photo ?? NO_PHOTO);
    sprite.setSize(size);
    this.sprites.set(sprite, size);
    return sprite.once('destroyed', () => this.sprites.delete(sprite));
  }

  /** Shows the photo at this address; an empty one is nobody's. */
  async setHead(head: string): Promise<void> {
    if (this.head === head) return;
    this.head = head;
    this.show(undefined);
    if (!head) return;
    const photo = await photoOf(head);
    // A live photo may have come first.
    if (this.head === head && !this.photo) this.show(photo);
    else photo?.destroy(true);
  }

  /** Shows a live picture in place of the photo, until the player has another one. */
  async setLive(image: string): Promise<void> {
    const { head } = this;
    const photo = await photoOf(image);
    if (photo && head && this.head === head) this.show(photo);
    else photo?.destroy(true);
  }

  destroy(): void {
    this.photo?.destroy(true);
    this.photo = undefined;
    this.head = '';
  }

  private show(photo: Texture | undefined): void {
    for (const [sprite, size] of this.sprites) {
      sprite.texture = photo ?? g.texture(NO_PHOTO);
      sprite.setSize(size);
    }
    this.photo?.destroy(true);
    this.photo = photo;
  }
}

/** Fetches a photo; where it can't be had, the picture of players who have none. */
async function photoOf(head: string): Promise<Texture | undefined> {
  return (await loadPhoto(head)) ?? (head === DEFAULT_HEAD ? undefined : loadPhoto(DEFAULT_HEAD));
}
