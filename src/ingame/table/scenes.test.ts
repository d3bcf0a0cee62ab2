import { beforeEach, expect, it, vi } from 'vitest';
import { createScope } from '../../app/scope';
import { frameLoop } from '../canvas/frameLoop';
import { TimeTween } from '../TimeTween';
import { createScenes, type Scenes } from './scenes';

let seen: string[];
let scenes: Scenes;
/** Plays `name`, which takes a second. */
const play = (name: string) =>
  scenes.play(async ({ wait }) => {
    seen.push(`${name} begins`);
    await wait(1);
    seen.push(`${name} ends`);
  });
async function seconds(count: number): Promise<void> {
  for (let i = 0; i < count * 10; i++) {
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

it('shows one thing after the other, then the table as it is', async () => {
  play('deal');
  play('flop');
  scenes.update();
  await seconds(3);
  expect(seen).toEqual(['deal begins', 'deal ends', 'flop begins', 'flop ends', 'as it is now']);
});

it('drops all that is shown when the player can’t wait for it', async () => {
  play('show-down');
  play('pots');
  await seconds(0.5);
  scenes.settle();
  await seconds(3);
  expect(seen).toEqual(['show-down begins', 'as it is now']);
});

it('does not fall behind a game that is faster', async () => {
  for (const name of ['deal', 'flop', 'turn', 'river']) play(name);
  await seconds(5);
  expect(seen).toEqual(['deal begins', 'as it is now']);
});

it('moves nothing while nobody looks', () => {
  vi.spyOn(frameLoop, 'isRunning', 'get').mockReturnValue(false);
  play('deal');
  expect(seen).toEqual(['as it is now']);
});
