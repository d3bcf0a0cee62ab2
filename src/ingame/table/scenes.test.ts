import { beforeEach, expect, it, vi } from 'vitest';
import { createScope } from '../../app/scope';
import { frameLoop } from '../canvas/frameLoop';
import { TimeTween } from '../TimeTween';
import { createScenes, type Scenes } from './scenes';

/** What the player has seen, in order. "as it is now" stands for the whole table, drawn without a movement. */
let seen: string[];
let scenes: Scenes;
/** Plays a scene of this name, which takes a second. */
const play = (name: string) =>
  scenes.play(async ({ wait }) => {
    seen.push(`${name} begins`);
    await wait(1);
    seen.push(`${name} ends`);
  });
/** Lets so many seconds pass on the canvas, in steps a little longer than a tenth: rounding must not hold up an end. */
async function pass(seconds: number): Promise<void> {
  for (let i = 0; i < seconds * 10; i++) {
    TimeTween.instance.update(0.1001);
    // The code that waited for the movement goes on.
    await new Promise((goOn) => setTimeout(goOn));
  }
}

beforeEach(() => {
  vi.spyOn(frameLoop, 'isRunning', 'get').mockReturnValue(true);
  seen = [];
  scenes = createScenes(createScope(), () => seen.push('as it is now'));
});

it('a table shows one scene after the other, then all as it is now', async () => {
  play('deal');
  play('flop');
  scenes.update();
  await pass(3);
  expect(seen).toEqual(['deal begins', 'deal ends', 'flop begins', 'flop ends', 'as it is now']);
});

it('the running scene and those that wait are dropped when the table is settled', async () => {
  play('show-down');
  play('pots');
  await pass(0.5);
  scenes.settle();
  await pass(3);
  expect(seen).toEqual(['show-down begins', 'as it is now']);
});

it('all scenes are dropped when the game is faster than they are', async () => {
  // While the first scene is played, two may wait: the fourth is one too many.
  for (const name of ['deal', 'flop', 'turn', 'river']) play(name);
  await pass(5);
  expect(seen).toEqual(['deal begins', 'as it is now']);
});

it('no scene is played while the canvas rests', () => {
  vi.spyOn(frameLoop, 'isRunning', 'get').mockReturnValue(false);
  play('deal');
  expect(seen).toEqual(['as it is now']);
});
