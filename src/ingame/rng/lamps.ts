import { Container, type Sprite } from 'pixi.js';
import { g } from '../canvas/g';
import { ATLAS } from './layout';

/** Adds a picture to a lamp, with its middle at this place. */
function addPart(lamp: Container, frame: string, x: number, y: number): Sprite {
  const part = lamp.addChild(g.sprite(frame, ATLAS));
  part.anchor.set(0.5);
  part.position.set(x, y);
  return part;
}

const BULBS = 22;
const ARCH = { halfWidth: 471, height: 407 };
/** The time until a bulb is lit again. */
const CHASE_SECONDS = 1 / 6;

/** Bulbs on an arch that chase one another. Its position is the middle of the arch's foot. */
export class Lights extends Container {
  /** The bulbs when they are lit, from left to right. */
  private readonly lit = Array.from({ length: BULBS }, (_, bulb) => {
    const angle = Math.PI * (1 + (bulb + 0.5) / BULBS);
    const place = [ARCH.halfWidth * Math.cos(angle), ARCH.height * Math.sin(angle)] as const;
    addPart(this, 'bulb.png', ...place);
    return addPart(this, 'bulbLit.png', ...place);
  });

  /** Shows the bulbs so many seconds after they came on; without a time they are out. */
  show(time?: number): void {
    // Of four bulbs side by side, two are lit at a time.
    for (const [bulb, lit] of this.lit.entries())
      lit.alpha = Number(time !== undefined && (bulb / 4 + time / CHASE_SECONDS) % 1 < 0.5);
  }
}

/** The time in which the lamp turns once round. */
const TURN_SECONDS = 4 / 15;

/** The lamp on top of the machine, which turns and has one bright side. Its position is the middle of its dome. */
export class Siren extends Container {
  private readonly beam = addPart(this, 'sirenBeam.png', 0, -8);
  private readonly halo = addPart(this, 'halo.png', 0, 0);
  private readonly glint;

  constructor() {
    super();
    this.beam.anchor.x = 0;
    this.halo.tint = 0xff5a4a;
    this.halo.setSize(216);
    addPart(this, 'siren.png', 0, 9);
    this.glint = addPart(this, 'sirenGlint.png', 0, 2);
  }

  /** Shows the lamp so many seconds after it came on; without a time it is dark. */
  show(time?: number): void {
    const brightness = Number(time !== undefined);
    // 1 when the bright side is on the right, -1 on the left, 0 when it is in front or at the back.
    const brightSide = time === undefined ? 1 : Math.sin((2 * Math.PI * time) / TURN_SECONDS);
    this.beam.scale.x = brightSide;
    this.beam.alpha = brightness * Math.abs(brightSide);
    this.halo.alpha = brightness * (0.6 + 0.4 * brightSide);
    this.glint.x = 31 * brightSide;
    this.glint.alpha = 0.2 + 0.7 * brightness;
  }
}
