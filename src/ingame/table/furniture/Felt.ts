import { Container, Sprite, Texture } from 'pixi.js';
import { $app } from '../../../app/app';
import { g } from '../../canvas/g';
import { followView } from '../../canvas/view';

/** The strips along the upper and the lower edge of the picture show only the room: each is this part of its height. */
const ROOM_SHARE = 1 / 16;

/**
 * The picture of the table in its room. On a tall screen, strips from its upper and lower edge continue the room above
 * and below it.
 */
export class Felt extends Container {
  private readonly table = new Sprite();
  private readonly above = new Sprite();
  private readonly below = new Sprite();

  constructor(picture: Texture) {
    // Taps between the seats end here, and reach nothing behind the table.
    super({ label: 'tableImage', eventMode: 'static' });
    this.addChild(this.above, this.below, this.table);
    this.setPicture(picture);
    followView(this, ({ top, bottom }) => {
      const stripHeight = ROOM_SHARE * $app.canvasHeight;
      // A negative scale mirrors a strip: light and shadow go on smoothly where it meets the picture.
      this.above.scale.y = top / stripHeight;
      this.below.y = bottom;
      this.below.scale.y = ($app.canvasHeight - bottom) / stripHeight;
    });
  }

  setPicture(picture: Texture): void {
    this.table.texture = picture;
    // The table also opens while its picture is still on the way.
    if (picture === Texture.EMPTY) return;
    const { width, height } = picture;
    const [upper = picture, lower = picture] = g.frames(
      picture,
      [0, (1 - ROOM_SHARE) * height].map((y) => [0, y]),
      width,
      ROOM_SHARE * height,
    );
    this.above.texture = upper;
    this.below.texture = lower;
  }
}
