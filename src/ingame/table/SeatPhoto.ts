import type { Sprite, Texture } from 'pixi.js';
import { g } from '../canvas/g';
import { loadPhoto } from './photos';

/** The address of the picture for players who have no photo. */
export const DEFAULT_HEAD = '/images/defaultHead.png';
/** The picture that stands in until a photo has been loaded. */
const NO_PHOTO = 'dist/images/noPhoto.png';

/** The photo of the player at a seat. It is fetched, shown on all sprites made here, and freed when he leaves. */
export class SeatPhoto {
  /** The sprites that show the photo, and the width of each. */
  private readonly sprites = new Map<Sprite, number>();
  /** The address of the player's photo; empty at a free seat. */
  private head = '';
  /** The photo itself; undefined until it has been loaded. */
  private photo: Texture | undefined;

  /** Makes a sprite that follows the photo until it is destroyed. */
  makeSprite(size: number): Sprite {
    const sprite = g.sprite(this.photo ?? NO_PHOTO);
    sprite.setSize(size);
    this.sprites.set(sprite, size);
    return sprite.once('destroyed', () => this.sprites.delete(sprite));
  }

  /** Fetches and shows the photo at this address; an empty address removes the photo. */
  async setHead(head: string): Promise<void> {
    if (this.head === head) return;
    this.head = head;
    this.show(undefined);
    if (!head) return;
    const photo = await loadPhotoOrDefault(head);
    // The player's live picture may have arrived first: it stays.
    if (this.head === head && !this.photo) this.show(photo);
    else photo?.destroy(true);
  }

  /** Shows the picture that the player's camera has just taken, until his photo changes. */
  async setLive(image: string): Promise<void> {
    const { head } = this;
    const photo = await loadPhotoOrDefault(image);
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

async function loadPhotoOrDefault(head: string): Promise<Texture | undefined> {
  return (await loadPhoto(head)) ?? (head === DEFAULT_HEAD ? undefined : loadPhoto(DEFAULT_HEAD));
}
