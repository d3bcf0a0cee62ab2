import { Container, Sprite, Texture } from 'pixi.js';
import { $app } from '../../../app/app';
import { g } from '../../canvas/g';
import { followView } from '../../canvas/view';

/** The share of the picture, at its upper and at its lower edge, that shows nothing but the room. */
const ROOM_SHARE = 1 / 16;

/** The table in its room, which goes on above and below the picture as far as the screen does. */
export class Felt extends Container {
  private readonly table = new Sprite();
  private readonly above = new Sprite();
  private readonly below = new Sprite();

  constructor(picture: Texture) {
    // Taps between the seats end here, not at the table behind.
    super({ label: 'tableImage', eventMode: 'static' });
    this.addChild(this.above, this.below, this.table);
    this.setPicture(picture);
    followView(this, ({ top, bottom }) => {
      const edge = ROOM_SHARE * $app.canvasHeight;
      // The edges of the picture are mirrored, so that light and shadow pass into one another.
      this.above.scale.y = top / edge;
      this.below.y = bottom;
      this.below.scale.y = ($app.canvasHeight - bottom) / edge;
    });
  }

  setPicture(picture: Texture): void {
    this.table.texture = picture;
    // The table opens without its picture, too.
    if (picture === Texture.EMPTY) return;
    const { width, height } = picture;
    const edges = g.frames(
      picture,
      [0, (1 - ROOM_SHARE) * height].map((y) => [0, y]),
      width,
      ROOM_SHARE * height,
    );
    [this.above.texture = picture, this.below.texture = picture] = edges;
  }
}
