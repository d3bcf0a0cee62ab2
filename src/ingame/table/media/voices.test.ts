import { expect, it, vi } from 'vitest';
import { $app } from '../../../app/app';
import { createScope } from '../../../app/scope';
import type { VoiceClip } from '../../../wire/tableSocket';
import { createVoices } from './voices';

it('players are heard one after the other, with a pause between, until the table closes', async () => {
  vi.useFakeTimers();
  const heard: string[] = [];
  // Each clip is two seconds long.
  $app.playVoice = (clip) => {
    heard.push(`plays ${clip}`);
    return new Promise((ended) => setTimeout(ended, 2000));
  };
  const table = createScope();
  const { add: hear } = createVoices(table, (uid, speaks) => heard.push(`${uid} ${speaks ? 'speaks' : 'is silent'}`));
  for (const uid of [1, 2, 3]) hear({ uid, mediaData: `clip ${uid}` } as unknown as VoiceClip);

  await vi.advanceTimersByTimeAsync(2999);
  // Clip 1 ends at 2000 ms and the pause lasts until 3000; `splice(0)` also empties the list, so
  // the next check sees only what is new.
  expect(heard.splice(0)).toEqual(['1 speaks', 'plays clip 1', '1 is silent']);
  await vi.advanceTimersByTimeAsync(1);
  expect(heard.splice(0)).toEqual(['2 speaks', 'plays clip 2']);
  table.close();
  await vi.advanceTimersByTimeAsync(9000);
  expect(heard).toEqual([]);
});

it('a clip that is replayed is heard at once, and those that wait follow', async () => {
  vi.useFakeTimers();
  const heard: unknown[] = [];
  // Each clip is two seconds long, and ends sooner when it is aborted.
  $app.playVoice = (clip, until) => {
    heard.push(clip);
    // `addEventListener` returns undefined, so the timer starts as well, and whichever comes first
    // ends the clip.
    return new Promise((ended) => until?.addEventListener('abort', () => ended()) ?? setTimeout(ended, 2000));
  };
  const voices = createVoices(createScope(), () => {});
  const clip = (mediaData: string) => ({ mediaData }) as unknown as VoiceClip;
  for (const words of ['first', 'second']) voices.add(clip(words));
  voices.replay(clip('again'));
  // The abort also skips the pause after "first": "again" starts at 0 ms, ends at 2000, and
  // "second" follows at 3000.
  await vi.advanceTimersByTimeAsync(2999);
  expect(heard).toEqual(['first', 'again']);
  await vi.advanceTimersByTimeAsync(1);
  expect(heard).toEqual(['first', 'again', 'second']);
});

it('of a hundred clips at once, the first is heard and the last twenty follow', async () => {
  vi.useFakeTimers();
  const heard: unknown[] = [];
  $app.playVoice = async (clip) => void heard.push(clip);
  const voices = createVoices(createScope(), () => {});
  // Clip 0 leaves the queue within its own `add`; from clip 21 on, each new one drops the oldest
  // that waits, which leaves 80 to 99.
  for (let mediaData = 0; mediaData < 100; mediaData++) voices.add({ mediaData } as unknown as VoiceClip);
  await vi.advanceTimersByTimeAsync(100_000);
  expect(heard).toEqual([0, ...Array.from({ length: 20 }, (_, place) => 80 + place)]);
});
