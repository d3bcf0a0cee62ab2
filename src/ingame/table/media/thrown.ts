import type { Container, PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import { getThrowEmoji, throwEmojiFiles } from '../../Class/UIComponent/throwEmoji';
import { g } from '../../canvas/g';
import { lerp, TimeTween } from '../../TimeTween';

/** The things that can be thrown, by number: each one's name, and its scale on a phone and on a tablet. */
export const THINGS: [name: string, phone: number, tablet: number][] = [
  ['chicken', 0.4, 0.65],
  ['moneyFly', 0.5, 0.7],
  ['photo', 0.4, 0.65],
  ['poop', 0.4, 0.6],
  ['bomb', 0.4, 0.65],
  ['kiss', 0.35, 0.65],
  ['beer', 0.4, 0.65],
  ['cigar', 0.4, 0.65],
  ['punch', 0.45, 0.7],
  ['fishing', 0.4, 0.7],
  ['sniper', 0.45, 0.7],
  ['tombStone', 0.35, 0.6],
  ['sashimi', 0.4, 0.7],
  ['squeaky', 0.45, 0.7],
  ['jaws', 0.4, 0.65],
  ['thugLife', 0.35, 0.6],
];

const FLIGHT_SECONDS = 0.5;
/** The number of times that a thing turns over on its way. */
const TURNS = 2;

/** The place where a thing lands, in the units of its layer. */
export interface Aim extends PointData {
  /** The scale of the thing compared with its usual size. */
  scale?: number;
  alpha?: number;
  /** Called when the thing has burst and vanished, or its table has closed. */
  onGone?(): void;
}

export const loadThrowEmoji = (idx: number) => (THINGS[idx] ? g.load(...throwEmojiFiles(idx)) : Promise.resolve());

/**
 * Throws the thing with this number at each aim, where it bursts and vanishes. Nothing happens for an unknown number.
 */
export function playThrowEmoji(layer: Container, idx: number, from: PointData, aims: readonly Aim[]): void {
  const entry = THINGS[idx];
  if (!entry) return;
  const [name, phone, tablet] = entry;
  for (const [index, aim] of aims.entries()) {
    const thing = getThrowEmoji(layer, idx);
    thing.position.copyFrom(from);
    thing.scale.set(($app.isIpad ? tablet : phone) * (aim.scale ?? 1));
    thing.alpha = aim.alpha ?? 1;
    thing.eventMode = 'none';
    thing.once('destroyed', () => aim.onGone?.());
    const fly = (p: number) => {
      thing.position.set(lerp(from.x, aim.x, p), lerp(from.y, aim.y, p));
      thing.rotation = ((p * TURNS) % 1) * 2 * Math.PI;
    };
    const land = () => {
      // The animation runs from now on: the thing bursts, and is destroyed at the end.
      thing.timeScale = 1;
      if (index === 0) $app.playSound(`spineEmo-${name}`);
    };
    TimeTween.instance.run(FLIGHT_SECONDS, fly, { object: thing, onComplete: land });
  }
}
