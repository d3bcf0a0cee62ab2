import { Container } from 'pixi.js';
import { g } from '../../canvas/g';
import { TimeTween } from '../../TimeTween';

export const coinAtlas = 'dist/images/game_sprites/sprite-coin.json';

const COIN = {
  everySeconds: 0.03,
  flightSeconds: 1.3,
  /** The speed of the slowest coins at their start, in units of the fountain a second. */
  speed: 1250,
  /** The acceleration of a falling coin, in units of the fountain a second each second. */
  gravity: 2000,
  /** The number of pictures that show a turning coin. */
  phases: 7,
};

/** A fountain that throws up coins for so many seconds. It is destroyed when the last coin has fallen. */
export class CoinFountain extends Container {
  constructor(seconds: number, scale: number) {
    super({ scale, eventMode: 'none', isRenderGroup: true });
    const phases = Array.from({ length: COIN.phases }, (_, n) => g.texture(`coin_0${n + 1}.png`));
    const coins = Array.from({ length: seconds / COIN.everySeconds }, (_, n) => {
      const sprite = this.addChild(g.sprite('coin_01.png'));
      sprite.anchor.set(0.5);
      sprite.visible = false;
      // The coin flies up, at most 20 degrees aside, in the direction of its rotation.
      sprite.rotation = ((250 + 40 * Math.random()) * Math.PI) / 180;
      return {
        sprite,
        leaves: n * COIN.everySeconds,
        x: 200 * Math.random() - 100,
        speed: COIN.speed * (1 + Math.random() / 5),
      };
    });
    const whole = seconds + COIN.flightSeconds;
    const draw = (p: number) => {
      for (const [n, { sprite, leaves, x, speed }] of coins.entries()) {
        const age = p * whole - leaves;
        sprite.visible = age > 0 && age < COIN.flightSeconds;
        if (!sprite.visible) continue;
        sprite.x = x + Math.cos(sprite.rotation) * speed * age;
        sprite.y = Math.sin(sprite.rotation) * speed * age + (COIN.gravity * age ** 2) / 2;
        sprite.alpha = Math.min(1, (COIN.flightSeconds - age) * 5);
        sprite.texture = phases[(n + Math.floor(age * 15)) % COIN.phases] ?? sprite.texture;
      }
    };
    TimeTween.instance.run(whole, draw, { object: this, onComplete: () => this.destroy({ children: true }) });
  }
}
