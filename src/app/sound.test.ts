import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from './app';
import { store } from './store';

let heard: string[];

/** An audio context without sound, whose clips are the addresses that they came from. */
class Audio {
  resume = async () => {};
  decodeAudioData = async (data: ArrayBuffer) => {
    if (!data.byteLength) throw new Error('No sound');
    return new TextDecoder().decode(data);
  };
  createBufferSource = () => {
    const source = { buffer: '', onended: () => {}, connect() {}, stop() {}, start: () => heard.push(source.buffer) };
    return source;
  };
}
vi.stubGlobal('AudioContext', Audio);
vi.stubGlobal('BUILD_SETTINGS', {});
vi.stubGlobal('fetch', async (url: string) => new Response(url));
await import('./sound');

const play = async (name: string) => {
  heard = [];
  $app.playSound(name);
  await new Promise((resolve) => setTimeout(resolve));
  return heard.length > 0;
};

beforeEach(() => {
  localStorage.clear();
  $app.voiceRecording = false;
  vi.spyOn(document, 'hasFocus').mockReturnValue(true);
});

test('nothing sounds before the first tap', async () => {
  expect(await play('menuTap')).toBe(false);
  window.dispatchEvent(new Event('touchend'));
  expect(await play('menuTap')).toBe(true);
});

// Each case: the circumstances, the sound, what brings them about, and whether the sound is heard. Emojis have a
// setting of their own, which counts as off while the device has none. Thrown things follow the setting of the game
// sounds, which then counts as on.
test.each<[string, string, () => void, boolean]>([
  ['with the game sounds off', 'menuTap', () => store.set('preference', { gameSFX: false }), false],
  [
    'an emoji with the game sounds off',
    'emo-kiss',
    () => store.set('preference', { gameSFX: false, emojiSFX: true }),
    true,
  ],
  ['an emoji while the device has no settings', 'emo-kiss', () => {}, false],
  ['a thrown thing while the device has no settings', 'spineEmo-kiss', () => {}, true],
  ['in a window behind others', 'menuTap', () => vi.spyOn(document, 'hasFocus').mockReturnValue(false), false],
  ['into a voice message', 'menuTap', () => Object.assign($app, { voiceRecording: true }), false],
  ['a name without a file', 'takeSeat', () => {}, false],
])('%s (%s)', async (_, name, given, expected) => {
  given();
  expect(await play(name)).toBe(expected);
});

test('a voice message that cannot be decoded ends at once, so that the next one may come', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // What another player sends may be an empty clip, or no clip but a number.
  for (const clip of [new Uint8Array(), -1 as never]) await $app.playVoice(clip);
});
