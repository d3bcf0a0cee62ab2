import { AnimatedSprite, type Container, type PointData, type Texture } from 'pixi.js';
import { g } from '../../canvas/g';
import { TimeTween } from '../../TimeTween';

/** Coins that have arrived, and are used again for the next flights. */
const resting: AnimatedSprite[] = [];

/**
 * Sends a coin from about one place of the canvas to another. `speed` is the least, in units of `root` a second: chance
 * makes a coin up to twice as fast. `ahead` has the seconds by which the coin is already on its way.
 */
export function flyCoin(root: Container, from: PointData, to: PointData, speed: number, ahead = 0): void {
  const coin = resting.pop() ?? makeCoin();
  root.addChild(coin);
  const end = root.toLocal(to);
  const start = root.toLocal(from);
  coin.position.set(start.x + random(-200, 200), start.y - random(0, 100));
  coin.rotation = random(0, 2 * Math.PI);
  coin.scale.set(random(0.3, 0.8));
  coin.play();
  const seconds = (Math.hypot(end.x - coin.x, end.y - coin.y) / speed) * random(0.5, 1);
  const onComplete = () => {
    coin.stop();
    coin.removeFromParent();
    resting.push(coin);
  };
  TimeTween.instance.to(coin, { x: end.x, y: end.y }, seconds, { onComplete }).update(ahead);
}

function makeCoin(): AnimatedSprite {
  const coin = new AnimatedSprite([1, 2, 3, 4, 5, 6, 7].map((n): Texture => g.texture(`coin_0${n}.png`)));
  coin.animationSpeed = 0.5;
  coin.anchor.set(0.5);
  return coin;
}

const random = (from: number, to: number) => from + Math.random() * (to - from);
