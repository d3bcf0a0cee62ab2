import type { Container } from 'pixi.js';
import { Skeleton } from '../../canvas/Skeleton';

const FOLDER = 'dist/images/variation-img/game_spine/throw_emoji';

/** The files of a thing to throw: its animation, and the pictures that all these things share. */
export const throwEmojiFiles = (idx: number) =>
  [`${FOLDER}/spine_throwEmoji${idx}.json`, `${FOLDER}/parts.json`] as const;

/**
 * Makes a thing to throw, which has a number from 0 to 15. Its animation stands still while it flies. Set `timeScale`
 * to 1 when it lands: the animation plays then, and the thing is destroyed at its end.
 */
export function getThrowEmoji(root: Container, idx: number): Skeleton {
  const emoji = new Skeleton(throwEmojiFiles(idx)[0]);
  emoji.timeScale = 0;
  emoji.onComplete = () => emoji.destroy();
  emoji.play('ani');
  root.addChild(emoji);
  return emoji;
}
