import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import type { Scope } from '../../../app/scope';
import { gameConfig } from '../../Config/gameConfig';
import type { SeatPosition } from '../../Config/seatPositions';
import { g } from '../../canvas/g';

/** The width and height of the beam's picture. */
const BEAM_SIZE = 200;
/** The number of grains of dust in the beam. */
const MOTES = 16;
/** The time in which the slowest dust rises to the top of the beam. */
const RISE_SECONDS = 2.15;

/** A beam of light that widens from the top middle of its picture, with dust that rises in it. */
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
      // Multiples of 0.69 spread the dust evenly over the width of the beam, those of 0.57 over its height.
      return { sprite, side: ((i * 0.69) % 1) * 2 - 1, start: (i * 0.57) % 1, speed: 1 + (i % 2) };
    });
  }

  /** Moves the dust on by the seconds that have passed. */
  drift(dt: number): void {
    this.time += dt / RISE_SECONDS;
    for (const { sprite, side, start, speed } of this.motes) {
      const progress = (start + this.time * speed) % 1;
      const y = 165 - progress * 140;
      sprite.position.set(BEAM_SIZE / 2 + side * (10 + 0.3 * y) + 3 * Math.sin(2 * Math.PI * progress), y);
      sprite.alpha = 0.32 * Math.sin(progress * Math.PI);
    }
  }
}

/** The light on the player whose turn it is: one beam on another's seat, two on the own cards. */
export class Spotlight extends Container {
  private readonly layout = gameConfig.p2pHoldemParam[$app.isIpad];
  private readonly otherBeam = this.addChild(new Beam());
  private readonly ownBeams = [this.addChild(new Beam()), this.addChild(new Beam())];

  constructor(scope: Scope) {
    super({ label: 'spotlight', eventMode: 'none' });
    const beams = [this.otherBeam, ...this.ownBeams];
    scope.onFrame((dt) => {
      for (const beam of beams) if (beam.visible) beam.drift(dt);
    });
    this.ownBeams.forEach((beam, side) => {
      const place = this.layout.selfSpotlight[side];
      if (!place) return;
      beam.pivot.set(BEAM_SIZE / 2);
      beam.position.copyFrom(place);
      beam.rotation = place.rotation;
      beam.scale.set(place.scale);
    });
    // The layout has this scale in two factors.
    this.otherBeam.scale.set(this.layout.tableInfo.scale * this.layout.othersSpotlight.scale);
  }

  /** Lights a seat or, with `isOwn`, the player's own cards. Without a seat, the light goes out. */
  show(seat?: SeatPosition, isOwn = false): void {
    this.otherBeam.visible = seat !== undefined && !isOwn;
    for (const beam of this.ownBeams) beam.visible = isOwn;
    const { offsetPosX, offsetPosY } = this.layout.othersSpotlight;
    if (seat) this.otherBeam.position.set(seat.x - offsetPosX, seat.y - offsetPosY);
  }
}
