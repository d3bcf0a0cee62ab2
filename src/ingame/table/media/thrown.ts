import type { Container, PointData } from 'pixi.js';
import { $app } from '../../../app/app';
import { getThrowEmoji, throwEmojiFiles } from '../../Class/UIComponent/throwEmoji';
import { g } from '../../canvas/g';
import { lerp, TimeTween } from '../../TimeTween';

/** What can be thrown, by its number: how it sounds when it lands, and how large it is on a phone and on a tablet. */
export const THINGS: [sound: string, phone: number, tablet: number][] = [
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

/** Seconds in the air, and how often it turns over meanwhile. */
const FLIGHT = 0.5;
const TURNS = 2;

/** Where a thing lands, in the units of the layer. */
export interface Aim extends PointData {
  /** Of its usual size. */
  scale?: number;
  alpha?: number;
  /** It has burst and is gone, or so is its table. */
  onGone?(): void;
}

/** Resolves when this thing can be seen flying. */
export const loadThrowEmoji = (idx: number) => (THINGS[idx] ? g.load(...throwEmojiFiles(idx)) : Promise.resolve());

/** One thing flies to each aim, bursts there and is gone; all of it ends with the layer. An unknown one doesn't fly. */
export function playThrowEmoji(layer: Container, idx: number, from: PointData, aims: readonly Aim[]): void {
  const kind = THINGS[idx];
  if (!kind) return;
  const [sound, phone, tablet] = kind;
  for (const [place, aim] of aims.entries()) {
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
      thing.timeScale = 1;
      if (place === 0) $app.playSound(`spineEmo-${sound}`);
    };
    TimeTween.instance.run(FLIGHT, fly, { object: thing, onComplete: land });
  }
}
