import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import type { Scope } from '../../../app/scope';
import { gameConfig } from '../../Config/gameConfig';
import type { SeatPosition } from '../../Config/seatPositions';
import { g } from '../../canvas/g';

/** The width and height of the beam's picture. */
const SIZE = 200;
/** The number of grains of dust in the beam. */
const MOTES = 16;
/** The time that the slowest dust takes to the top. */
const RISE_SECONDS = 2.15;

/** A beam of light from the top middle, with dust that rises through it. */
class Beam extends Container {
  private time = 0;
  private readonly motes;

  constructor() {
    super({ visible: false });
    this.addChild(g.sprite('misc-spotlight.png'));
    this.motes = Array.from({ length: MOTES }, (_, i) => {
      const sprite = this.addChild(g.sprite('misc-dust.png'));
      sprite.anchor.set(0.5);
      sprite.setSize(2.2 + (i % 3));
      return { sprite, side: ((i * 0.618) % 1) * 2 - 1, start: (i * 0.382) % 1, speed: 1 + (i % 2) };
    });
  }

  drift(dt: number): void {
    this.time += dt / RISE_SECONDS;
    for (const { sprite, side, start, speed } of this.motes) {
      const progress = (start + this.time * speed) % 1;
      const y = 165 - progress * 140;
      sprite.position.set(SIZE / 2 + side * (10 + 0.3 * y) + 3 * Math.sin(2 * Math.PI * progress), y);
      sprite.alpha = 0.32 * Math.sin(progress * Math.PI);
    }
  }
}

/** Light on the player whose turn it is: from above, and on the player's own cards from both sides. */
export class Spotlight extends Container {
  private readonly layout = gameConfig.p2pHoldemParam[$app.isIpad];
  private readonly other = this.addChild(new Beam());
  private readonly own = [this.addChild(new Beam()), this.addChild(new Beam())];

  constructor(scope: Scope) {
    super({ label: 'spotlight', eventMode: 'none' });
    const beams = [this.other, ...this.own];
    scope.onFrame((dt) => {
      for (const beam of beams) if (beam.visible) beam.drift(dt);
    });
    this.own.forEach((beam, side) => {
      const place = this.layout.selfSpotlight[side];
      if (!place) return;
      beam.pivot.set(SIZE / 2);
      beam.position.copyFrom(place);
      beam.rotation = place.rotation;
      beam.scale.set(place.scale);
    });
    this.other.scale.set(this.layout.tableInfo.scale * this.layout.othersSpotlight.scale);
  }

  /** Lights this seat, or with `isOwn` the player's cards; without a seat, the light goes out. */
  show(seat?: SeatPosition, isOwn = false): void {
    this.other.visible = seat !== undefined && !isOwn;
    for (const beam of this.own) beam.visible = isOwn;
    const { offsetPosX, offsetPosY } = this.layout.othersSpotlight;
    if (seat) this.other.position.set(seat.x - offsetPosX, seat.y - offsetPosY);
  }
}
