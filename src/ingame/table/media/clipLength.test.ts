import { expect, test } from 'vitest';
import { wavOf } from '../../../app/media/wav';
import { isShortClip } from './clipLength';

/** Puts texts and numbers together as the bytes of a file. */
const bytes = (...parts: (string | number[])[]) =>
  Uint8Array.from(parts.flatMap((part) => (typeof part === 'string' ? [...part].map((c) => c.charCodeAt(0)) : part)));
/** The four bytes of a number, as M4A files have them. */
const int32 = (value: number) => [24, 16, 8, 0].map((shift) => (value >> shift) & 0xff);

/** Makes a silent WAV. `value` replaces the two bytes of its header at `at`: 20 has the format, 24 the sample rate. */
function wav(seconds: number, at = 24, value = 44_100): ArrayBuffer {
  const file = wavOf(new Float32Array(44_100 * seconds));
  new DataView(file).setUint16(at, value, true);
  return file;
}

/**
 * Makes those parts of an M4A file that tell its length. 432 `frames` last ten seconds. `format` and `codec` both say
 * that it is AAC. `sound` packs the kind of AAC, the sample rate and the channels into 16 bits; `cuts` is how often the
 * sound is played, `esds` the name of the part that describes it, and `more` that of one more part.
 */
function m4a(
  frames: number,
  { format = 'mp4a', codec = 0x40, sound = 0x1208, cuts = 1, esds = 'esds', more = '' } = {},
): Uint8Array {
  // The heads of the three levels in the description of the sound, with what stands between them.
  const heads = [3, 0x80, 0x80, 0x80, 34, 0, 0, 0, 4, 20, codec, ...Array(12).fill(0), 5, 0x80, 0x80, 0x80, 2];
  return bytes(
    ...[int32(28), 'ftypM4A ', more, 'elst', int32(0), int32(cuts), 'stsd', int32(0), int32(1), int32(80), format],
    ...[esds, int32(0), heads, [sound >> 8, sound & 0xff], 'stsz', int32(0), int32(0), int32(frames)],
  );
}

/** Makes AAC without a container: so many frames with the same head. `sound` has its bytes for rate and channels. */
const bareAac = (frames: number, sound = [0x50, 0x40]) =>
  bytes(...Array(frames).fill([0xff, 0xf1, ...sound, 1, 0x7f, 0xfc, 1, 0x20]));

// Each case: the clip in words, whether it is short enough to be decoded, and its file.
test.each<[string, boolean, unknown]>([
  ['ten seconds from a browser', true, wav(10)],
  ['ten seconds from a phone', true, m4a(432)],
  ['ten seconds from a phone, without a container', true, bareAac(432)],
  ['a minute', false, wav(60)],
  ['an hour in few samples', false, wav(1, 24, 12)],
  ['packed samples in a WAV', false, wav(1, 20, 0x55)],
  ['an hour of AAC', false, m4a(155_000)],
  ['more than a minute of AAC, without a container', false, bareAac(3000)],
  ['three minutes of slow samples', false, m4a(1400, { sound: 0x1608 })],
  ['eight channels, without a container', false, bareAac(432, [0x51, 0xc0])],
  ['a codec whose frames may be long', false, m4a(400, { format: 'fLaC' })],
  ['another codec under the name of AAC', false, m4a(400, { codec: 0xc1 })],
  ['a sound that is described nowhere', false, m4a(155_000, { esds: 'free' })],
  ['a second that is repeated 3600 times', false, m4a(43, { cuts: 3600 })],
  ['a file whose frames are listed in other parts', false, m4a(0, { more: 'moof' })],
  ['a format that no client records', false, bytes('OggS')],
  ['a torn file', false, m4a(432).slice(0, 60)],
  ['a number instead of a file', false, 1e16],
  ['an object that only has a length', false, { length: 1e16 }],
])('%s: short enough is %s', (_, expected, clip) => {
  expect(isShortClip(clip)).toBe(expected);
});
