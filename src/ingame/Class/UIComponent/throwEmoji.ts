import type { Container } from 'pixi.js';
import { Skeleton } from '../../canvas/Skeleton';

/** A thing to throw, 0 to 15, as it flies. With `timeScale` 1 it bursts, and then it is gone. */
export function getThrowEmoji(root: Container, idx: number): Skeleton {
  const emoji = new Skeleton(`dist/images/variation-img/game_spine/throw_emoji/spine_throwEmoji${idx}.json`);
  emoji.timeScale = 0;
  emoji.onComplete = () => emoji.destroy();
  emoji.play('ani');
  root.addChild(emoji);
  return emoji;
}
