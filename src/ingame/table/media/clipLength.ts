import { isBytes } from '../../../app/helpers/encodings';

/**
 * The length up to which a clip is decoded. Nobody records half as much, and a longer clip could fill the memory of all
 * who hear it.
 */
const LONGEST_SECONDS = 30;
/** The samples in a second, by the number that stands for them in an AAC file. */
const RATES = [96_000, 88_200, 64_000, 48_000, 44_100, 32_000, 24_000, 22_050, 16_000, 12_000, 11_025, 8000, 7350];

/**
 * Whether a voice clip of another player can be decoded without harm. The length in its header may be a lie, so what
 * counts is how much sound the file has room for. These are the forms in which clients record: WAV, and AAC with or
 * without a container.
 */
export function isShortClip(clip: unknown): boolean {
  // From a number, `Uint8Array` would make a memory of that size.
  if (!isBytes(clip)) return false;
  const bytes = clip instanceof Uint8Array ? clip : new Uint8Array(clip);
  const file = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const text = new TextDecoder('latin1').decode(bytes);
  try {
    if (/^RIFF.{4}WAVEfmt /s.test(text)) return secondsOfWav(file) <= LONGEST_SECONDS;
    if (text.startsWith('ftyp', 4)) return secondsOfM4a(file, text) <= LONGEST_SECONDS;
    return /^\xff[\xf0\xf1\xf8\xf9]/.test(text) && secondsOfBareAac(file, text) <= LONGEST_SECONDS;
  } catch {
    // The file ends too early.
    return false;
  }
}

/** The length of a WAV with plain samples. In any other form a few bytes could be an hour. */
function secondsOfWav(file: DataView): number {
  const [format, channels, bits] = [20, 22, 34].map((at) => file.getUint16(at, true)) as [number, number, number];
  const isPlain = format === 1 || format === 3;
  return isPlain ? (file.byteLength * 8) / (file.getUint32(24, true) * channels * bits) : Number.POSITIVE_INFINITY;
}

/**
 * The length of so many frames of AAC. Slow samples last longer, and each channel takes as much memory again: a voice
 * has two at most.
 */
function secondsOfAac(frames: number, rate: number, channels: number): number {
  return channels === 1 || channels === 2 ? (frames * 1024) / (RATES[rate] ?? 0) : Number.POSITIVE_INFINITY;
}

/** The length of AAC without a container. Each frame has a head; the first one tells the rate and channels of all. */
function secondsOfBareAac(file: DataView, text: string): number {
  const head = file.getUint16(2);
  return secondsOfAac(placesOf(/\xff[\xf0\xf1\xf8\xf9]/g, text).length, (head >> 10) & 15, (head >> 6) & 7);
}

/**
 * The length of an M4A file. Its parts are found by their names, wherever these stand: a decoder may read any of them, so
 * all are counted.
 */
function secondsOfM4a(file: DataView, text: string): number {
  const sounds = placesOf(/stsd/g, text);
  const isSound =
    sounds.length === 1 && sounds.every((at) => file.getUint32(at + 8) === 1 && text.startsWith('mp4a', at + 16));
  // No recorder writes fragments, packed tables or repeated cuts, in which a small file could hide a long sound.
  const cuts = placesOf(/elst/g, text).reduce((sum, at) => sum + file.getUint32(at + 8), 0);
  if (!isSound || cuts > 2 || /moof|trun|stz2|cmov/.test(text)) return Number.POSITIVE_INFINITY;
  const frames = placesOf(/stsz/g, text).reduce((sum, at) => sum + file.getUint32(at + 12), 0);
  return Math.max(...placesOf(/esds/g, text).map((at) => secondsAsDescribed(file, at, frames)));
}

/**
 * The length of so many frames, as the description at `esds` has them. It stands behind three heads, whose lengths take
 * one byte or more.
 */
function secondsAsDescribed(file: DataView, esds: number, frames: number): number {
  let at = esds + 8;
  const skipHead = () => {
    at++;
    while (file.getUint8(at++) & 0x80);
  };
  skipHead();
  at += 3;
  skipHead();
  const codec = file.getUint8(at);
  at += 13;
  skipHead();
  const sound = file.getUint16(at);
  // These are the usual kinds of AAC; the frames of others may be longer.
  const isAac = codec === 0x40 && [2, 5, 29].includes(sound >> 11);
  return isAac ? secondsOfAac(frames, (sound >> 7) & 15, (sound >> 3) & 15) : Number.POSITIVE_INFINITY;
}

/** The places in the file at which this name stands. */
const placesOf = (name: RegExp, text: string) => [...text.matchAll(name)].map(({ index }) => index);
