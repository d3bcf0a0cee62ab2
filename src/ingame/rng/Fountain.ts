import { Container } from 'pixi.js';
import type { Scope } from '../../app/scope';
import { g } from '../canvas/g';
import { ATLAS } from './layout';

const COINS = 26;
/** The time in which a coin flies up and down again. */
const FLIGHT_SECONDS = 0.67;
/** How far below the fountain's upper edge the coins begin. */
const SPOUT = 392;
/** How far the coins fly to the sides. */
const REACH = 180;

/** Coins that shoot up and fall, one after the other. */
export class Fountain extends Container {
  private readonly coins = Array.from({ length: COINS }, (_, i) => {
    const sprite = this.addChild(g.sprite('coin.png', ATLAS));
    sprite.anchor.set(0.5);
    return {
      sprite,
      /** The part of a flight by which the coin is ahead of the first one. Steps of 0.618 spread the coins evenly. */
      start: (i * 0.618) % 1,
      /** Where the coin falls, from -1 on the left to 1 on the right. */
      side: (2 * ((i * 7) % COINS)) / COINS - 1,
      high: 250 + ((i * 5) % 7) * 16,
    };
  });

  /** Lets the coins fly, and returns what stops them. */
  run(scope: Scope): () => void {
    let time = 0;
    const stop = scope.onFrame((dt) => {
      time += dt / FLIGHT_SECONDS;
      this.visible = true;
      for (const { sprite, start, side, high } of this.coins) {
        const progress = (start + time) % 1;
        // The coin flies in an arc, and turns over on its way.
        sprite.position.set(side * REACH * progress, SPOUT - 4 * high * progress * (1 - progress) + 30 * progress);
        sprite.scale.set(0.4 * Math.max(0.15, Math.abs(Math.cos(progress * 14 + start * 9))), 0.4);
      }
    });
    return () => {
      stop();
      this.visible = false;
    };
  }
}
