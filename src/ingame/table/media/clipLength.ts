import type { Bytes } from '../../../wire/tableSocket';

/** Seconds. Nobody records half as much, and a longer clip could fill the memory of all who hear it. */
const LONGEST = 30;
/** Of AAC, at the highest rate that voices are recorded with. */
const MOST_FRAMES = (LONGEST * 48_000) / 1024;

/**
 * Whether a voice clip of another player can be decoded without harm. The length in its header may be a lie, so what
 * counts is how much sound the file has room for. These are the forms in which clients record: WAV, and AAC with or
 * without a container.
 */
export function isShortClip(clip: Bytes): boolean {
  const bytes = clip instanceof Uint8Array ? clip : new Uint8Array(clip);
  const file = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const text = new TextDecoder('latin1').decode(bytes);
  try {
    if (/^RIFF.{4}WAVEfmt /s.test(text)) return secondsOfWav(file) <= LONGEST;
    if (text.startsWith('ftyp', 4)) return framesOfM4a(file, text) <= MOST_FRAMES;
    return /^\xff[\xf0\xf1\xf8\xf9]/.test(text) && placesOf(/\xff[\xf0\xf1\xf8\xf9]/g, text).length <= MOST_FRAMES;
  } catch {
    // It ends too early.
    return false;
  }
}

/** Of plain samples. In any other form a few bytes could be an hour. */
function secondsOfWav(file: DataView): number {
  const [format, channels, bits] = [20, 22, 34].map((at) => file.getUint16(at, true)) as [number, number, number];
  const isPlain = format === 1 || format === 3;
  return isPlain ? (file.byteLength * 8) / (file.getUint32(24, true) * channels * bits) : Number.POSITIVE_INFINITY;
}

/** Whatever a decoder looks for has its name somewhere in the file: all that bear it are counted. */
function framesOfM4a(file: DataView, text: string): number {
  const sounds = placesOf(/stsd/g, text);
  const isAac =
    sounds.length === 1 &&
    sounds.every((at) => file.getUint32(at + 8) === 1 && text.startsWith('mp4a', at + 16)) &&
    placesOf(/esds/g, text).every((at) => codecOf(file, at) === 0x40);
  // Fragments, packed tables and repeated cuts: a recorder writes none.
  const cuts = placesOf(/elst/g, text).reduce((sum, at) => sum + file.getUint32(at + 8), 0);
  if (!isAac || cuts > 2 || /moof|trun|stz2|cmov/.test(text)) return Number.POSITIVE_INFINITY;
  return placesOf(/stsz/g, text).reduce((sum, at) => sum + file.getUint32(at + 12), 0);
}

/** The number of the codec stands behind two heads, whose lengths take one byte or more. */
function codecOf(file: DataView, esds: number): number {
  let at = esds + 8;
  const skipHead = () => {
    at++;
    while (file.getUint8(at++) & 0x80);
  };
  skipHead();
  at += 3;
  skipHead();
  return file.getUint8(at);
}

const placesOf = (name: RegExp, text: string) => [...text.matchAll(name)].map(({ index }) => index);
