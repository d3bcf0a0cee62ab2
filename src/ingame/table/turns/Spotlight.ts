import { AnimatedSprite, Container, type Texture } from 'pixi.js';
import { $app } from '../../../app/app';
import { gameConfig } from '../../Config/gameConfig';
import type { SeatPosition } from '../../Config/seatPositions';
import { g } from '../../canvas/g';

export const spotlightStrip = 'dist/images/game_sprites/sprite-spotlight.png';

let frames: Texture[] | undefined;

/** 9 × 4 pictures; every table shows the same ones. */
function strip(): Texture[] {
  const cells = Array.from({ length: 36 }, (_, cell): [number, number] => [
    200 * (cell % 9),
    200 * Math.floor(cell / 9),
  ]);
  frames ??= g.resources[spotlightStrip] ? g.frames(spotlightStrip, cells, 200, 200) : undefined;
  return frames ?? [g.texture(spotlightStrip)];
}

/** Light on the player whose turn it is: from above, and on the own cards from both sides. */
export class Spotlight extends Container {
  private readonly layout = gameConfig.p2pHoldemParam[$app.isIpad];
  private readonly other = this.addBeam();
  private readonly own = [this.addBeam(), this.addBeam()];

  constructor() {
    super({ label: 'spotlight' });
    this.own.forEach((beam, side) => {
      const place = this.layout.selfSpotlight[side];
      if (!place) return;
      beam.anchor.set(0.5);
      beam.position.copyFrom(place);
      beam.rotation = place.rotation;
      beam.scale.set(place.scale);
    });
    this.other.scale.set(this.layout.tableInfo.scale * this.layout.othersSpotlight.scale);
  }

  /** None: it is dark. */
  show(seat?: SeatPosition, isOwn = false): void {
    this.light(this.other, seat !== undefined && !isOwn);
    for (const beam of this.own) this.light(beam, isOwn);
    const { offsetPosX, offsetPosY } = this.layout.othersSpotlight;
    if (seat) this.other.position.set(seat.x - offsetPosX, seat.y - offsetPosY);
  }

  private light(beam: AnimatedSprite, on: boolean): void {
    beam.visible = on;
    if (on) beam.play();
    else beam.stop();
  }

  private addBeam(): AnimatedSprite {
    const beam = new AnimatedSprite(strip());
    beam.animationSpeed = 0.28;
    beam.visible = false;
    return this.addChild(beam);
  }
}
