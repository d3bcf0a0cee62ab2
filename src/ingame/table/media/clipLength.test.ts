import { expect, test } from 'vitest';
import { wavOf } from '../../../app/media/wav';
import { isShortClip } from './clipLength';

const bytes = (...parts: (string | number[])[]) =>
  Uint8Array.from(parts.flatMap((part) => (typeof part === 'string' ? [...part].map((c) => c.charCodeAt(0)) : part)));
const long = (value: number) => [24, 16, 8, 0].map((shift) => (value >> shift) & 0xff);

/** Makes a silent WAV. `value` replaces the two bytes of its header at `at`: 20 has the format, 24 the sample rate. */
function wav(seconds: number, at = 24, value = 44_100): ArrayBuffer {
  const file = wavOf(new Float32Array(44_100 * seconds));
  new DataView(file).setUint16(at, value, true);
  return file;
}

/**
 * Makes the parts of an M4A that count, with lengths in one byte or in four as recorders write them. `sound` holds
 * kind, rate and channels.
 */
function m4a(frames: number, { format = 'mp4a', codec = 0x40, sound = 0x1208, cuts = 1, more = '' } = {}): Uint8Array {
  const heads = [3, 0x80, 0x80, 0x80, 34, 0, 0, 0, 4, 20, codec, ...Array(12).fill(0), 5, 0x80, 0x80, 0x80, 2];
  return bytes(
    ...[long(28), 'ftypM4A ', more, 'elst', long(0), long(cuts), 'stsd', long(0), long(1), long(80), format],
    ...['esds', long(0), heads, [sound >> 8, sound & 0xff], 'stsz', long(0), long(0), long(frames)],
  );
}

const aac = (frames: number, sound = [0x50, 0x40]) =>
  bytes(...Array(frames).fill([0xff, 0xf1, ...sound, 1, 0x7f, 0xfc, 1, 0x20]));

test.each<[string, boolean, unknown]>([
  ['ten seconds from a browser', true, wav(10)],
  ['ten seconds from a phone', true, m4a(432)],
  ['ten seconds from a phone, without a container', true, aac(432)],
  ['a minute', false, wav(60)],
  ['an hour in few samples', false, wav(1, 24, 12)],
  ['packed samples in a WAV', false, wav(1, 20, 0x55)],
  ['an hour of AAC', false, m4a(155_000)],
  ['more than a minute of AAC, without a container', false, aac(3000)],
  ['three minutes of slow samples', false, m4a(1400, { sound: 0x1608 })],
  ['eight channels, without a container', false, aac(432, [0x51, 0xc0])],
  ['a form whose frames may be long', false, m4a(400, { format: 'fLaC' })],
  ['such a form under the name of AAC', false, m4a(400, { codec: 0xc1 })],
  ['a second, over and over', false, m4a(43, { cuts: 3600 })],
  ['a table of frames that is hidden elsewhere', false, m4a(0, { more: 'moof' })],
  ['a form that nobody records', false, bytes('OggS')],
  ['a torn file', false, m4a(432).slice(0, 60)],
  ['a number, which would be as many bytes', false, 1e16],
  ['what only looks like bytes', false, { length: 1e16 }],
])('%s: is it decoded? %s', (_, expected, clip) => {
  expect(isShortClip(clip)).toBe(expected);
});
