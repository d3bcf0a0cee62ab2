import type { Container } from 'pixi.js';
import { Skeleton } from '../../canvas/Skeleton';

const FOLDER = 'dist/images/variation-img/game_spine/throw_emoji';

/** The files of a thing to throw: how it moves, and what it is made of. */
export const throwEmojiFiles = (idx: number) =>
  [`${FOLDER}/spine_throwEmoji${idx}.json`, `${FOLDER}/parts.json`] as const;

/** A thing to throw, 0 to 15, as it flies. With `timeScale` 1 it bursts, and then it is gone. */
export function getThrowEmoji(root: Container, idx: number): Skeleton {
  const emoji = new Skeleton(throwEmojiFiles(idx)[0]);
  emoji.timeScale = 0;
  emoji.onComplete = () => emoji.destroy();
  emoji.play('ani');
  root.addChild(emoji);
  return emoji;
}
