import { Container, Sprite, Texture } from 'pixi.js';
import { $app } from '../../../app/app';
import { g } from '../../canvas/g';
import { followView } from '../../canvas/view';

/** So much of the picture's upper and lower edge shows nothing but the room. */
const ROOM = 1 / 16;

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
      const edge = ROOM * $app.canvasHeight;
      // Mirrored, so that light and shadow pass into one another.
      this.above.scale.y = top / edge;
      this.below.y = bottom;
      this.below.scale.y = ($app.canvasHeight - bottom) / edge;
    });
  }

  setPicture(picture: Texture): void {
    this.table.texture = picture;
    // The table opens without it, too.
    if (picture === Texture.EMPTY) return;
    const { width, height } = picture;
    const edges = g.frames(
      picture,
      [0, (1 - ROOM) * height].map((y) => [0, y]),
      width,
      ROOM * height,
    );
    [this.above.texture = picture, this.below.texture = picture] = edges;
  }
}
