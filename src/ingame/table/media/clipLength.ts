import { isBytes } from '../../../app/helpers/encodings';

/**
 * The greatest length of a clip that is decoded. Clients record 10 seconds at most, and a much longer clip could fill
 * the memory of everybody who hears it.
 */
const LONGEST_SECONDS = 30;
/** The samples in a second. An AAC file names its rate by the index in this list. */
const RATES = [96_000, 88_200, 64_000, 48_000, 44_100, 32_000, 24_000, 22_050, 16_000, 12_000, 11_025, 8000, 7350];

/**
 * Whether a voice clip of another player is short enough to be decoded. Its header may tell a wrong length, so the
 * length is calculated: from the size of a WAV file, or from the number of frames of AAC, with or without a container.
 * Any other format is refused.
 */
export function isShortClip(clip: unknown): boolean {
  // `Uint8Array` would take a number as the size of the memory to reserve.
  if (!isBytes(clip)) return false;
  const bytes = clip instanceof Uint8Array ? clip : new Uint8Array(clip);
  const file = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  // In Latin-1 each byte is one character, so that patterns find bytes.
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

/** The length of a WAV with uncompressed samples. Any other is refused: a few bytes of it could be an hour of sound. */
function secondsOfWav(file: DataView): number {
  // The header has the format at byte 20, the channels at 22, the sample rate at 24, and the bits of a sample at 34.
  const [format, channels, bits] = [20, 22, 34].map((at) => file.getUint16(at, true)) as [number, number, number];
  // Formats 1 and 3 are uncompressed samples: whole numbers, and floating-point ones.
  const isPlain = format === 1 || format === 3;
  return isPlain ? (file.byteLength * 8) / (file.getUint32(24, true) * channels * bits) : Number.POSITIVE_INFINITY;
}

/**
 * The length of so many frames of AAC, each of 1024 samples. `rate` is an index of `RATES`. A voice has one or two
 * channels.
 */
function secondsOfAac(frames: number, rate: number, channels: number): number {
  return channels === 1 || channels === 2 ? (frames * 1024) / (RATES[rate] ?? 0) : Number.POSITIVE_INFINITY;
}

/**
 * The length of AAC without a container. Each frame begins with a head, whose first bytes are ff and one of f0, f1, f8
 * and f9. The first head has the rate and the channels.
 */
function secondsOfBareAac(file: DataView, text: string): number {
  const head = file.getUint16(2);
  return secondsOfAac(placesOf(/\xff[\xf0\xf1\xf8\xf9]/g, text).length, (head >> 10) & 15, (head >> 6) & 7);
}

/**
 * The length of an M4A file. Its parts have names of four letters: "stsd" and "esds" describe the sound, "stsz" counts
 * its frames, and "elst" lists cuts. A decoder may read any part with such a name, wherever it stands, so all are
 * counted.
 */
function secondsOfM4a(file: DataView, text: string): number {
  const sounds = placesOf(/stsd/g, text);
  // "stsd" gives the number of descriptions, and then the format of the first one.
  const isSound =
    sounds.length === 1 && sounds.every((at) => file.getUint32(at + 8) === 1 && text.startsWith('mp4a', at + 16));
  // Fragments, compressed tables and more than two cuts could make a small file a long sound.
  const cuts = placesOf(/elst/g, text).reduce((sum, at) => sum + file.getUint32(at + 8), 0);
  if (!isSound || cuts > 2 || /moof|trun|stz2|cmov/.test(text)) return Number.POSITIVE_INFINITY;
  const frames = placesOf(/stsz/g, text).reduce((sum, at) => sum + file.getUint32(at + 12), 0);
  const lengths = placesOf(/esds/g, text).map((at) => secondsAsDescribed(file, at, frames));
  return lengths.length ? Math.max(...lengths) : Number.POSITIVE_INFINITY;
}

/**
 * The length of so many frames, by the description of the sound at `esds`. The description is nested: each of its three
 * levels begins with a head, which is a byte for its kind and one or more for its length.
 */
function secondsAsDescribed(file: DataView, esds: number, frames: number): number {
  let at = esds + 8;
  const skipHead = () => {
    at++;
    while (file.getUint8(at++) & 0x80);
  };
  // The first level has 3 bytes of its own. The second has 13, of which the first names the codec.
  skipHead();
  at += 3;
  skipHead();
  const codec = file.getUint8(at);
  at += 13;
  skipHead();
  const sound = file.getUint16(at);
  // 2, 5 and 29 are the usual kinds of AAC. The frames of other kinds may be longer.
  const isAac = codec === 0x40 && [2, 5, 29].includes(sound >> 11);
  return isAac ? secondsOfAac(frames, (sound >> 7) & 15, (sound >> 3) & 15) : Number.POSITIVE_INFINITY;
}

const placesOf = (pattern: RegExp, text: string) => [...text.matchAll(pattern)].map(({ index }) => index);
