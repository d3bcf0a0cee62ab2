/**
 * Sounds from arithmetic. Every sound is one channel of samples; they are made of tones, noise and knocks, and put
 * together with `mix`. Loudness does not matter here: `level` evens it out for all sounds.
 */

/** One channel of samples. */
export type Sound = Float32Array;

/** The number of samples in a second. */
export const RATE = 44100;

/** A value that may change over the seconds of a sound. */
type Curve = number | ((t: number) => number);
/** The value of a curve at a time, in seconds. */
const at = (curve: Curve, t: number) => (typeof curve === 'number' ? curve : curve(t));

/** A sound of some seconds. `sample` gives its value at a time, in seconds. */
function make(seconds: number, sample: (t: number) => number): Sound {
  const sound = new Float32Array(Math.round(seconds * RATE));
  for (let i = 0; i < sound.length; i++) sound[i] = sample(i / RATE);
  return sound;
}

/** Leads from one value to another over a time, in equal steps of pitch. */
export const glide = (from: number, to: number, seconds: number) => (t: number) =>
  from * (to / from) ** Math.min(1, t / seconds);

/** The frequency of a note counted in half tones from the A of 440 Hz. */
export const pitch = (halfTones: number) => 440 * 2 ** (halfTones / 12);

/** A source of random numbers from 0 to 1, which are the same in every run. */
export function random(seed = 1): () => number {
  let state = seed * 2654435761;
  return () => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9) | 0;
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32;
  };
}

export interface ToneStyle {
  /** Seconds until the tone has fallen to a third. */
  decay?: number;
  /** Seconds until the tone is at its loudest. */
  attack?: number;
  /** The tone itself and its overtones: times the pitch, loudness, and how many times as fast they fade. */
  partials?: readonly (readonly [ratio: number, gain: number, haste?: number])[];
}

/** No overtones: a pure tone. */
const PURE = [[1, 1]] as const;
/** The overtones of a wooden bar: round, with a short bright knock on top. */
export const WOOD = [
  [1, 1],
  [3.93, 0.22, 5],
  [9.2, 0.05, 12],
] as const;
/** The overtones of a small bell. */
export const BELL = [
  [0.5, 0.18, 0.8],
  [1, 1],
  [2, 0.42, 1.6],
  [2.76, 0.2, 2.6],
  [5.4, 0.07, 6],
] as const;
/** The overtones of glass. */
export const GLASS = [
  [1, 1],
  [2.32, 0.5, 1.5],
  [4.25, 0.18, 3],
] as const;
/** The first overtones of a string: something that hums. */
export const STRING = [
  [1, 1],
  [2, 0.5],
  [3, 0.33],
  [4, 0.2],
  [5, 0.12],
  [6, 0.08],
] as const;

/** A tone of this frequency (Hz) that rings out. */
export function tone(frequency: Curve, seconds: number, style: ToneStyle = {}): Sound {
  const { decay = seconds / 4, attack = 0.003, partials = PURE } = style;
  const waves = partials.map(([ratio, gain, haste = 1]) => ({
    ratio,
    gain,
    fade: Math.exp(-haste / decay / RATE),
    phase: 0,
  }));
  return make(seconds, (t) => {
    const step = (2 * Math.PI * at(frequency, t)) / RATE;
    let sum = 0;
    for (const wave of waves) {
      wave.phase += step * wave.ratio;
      wave.gain *= wave.fade;
      sum += wave.gain * Math.sin(wave.phase);
    }
    // The end fades out: a tone that is cut off while it rings would click.
    return sum * Math.min(1, t / attack, (seconds - t) / Math.min(0.04, seconds / 4));
  });
}

export interface NoiseStyle {
  /** Where in its time the noise is loudest, 0 to 1. */
  peak?: number;
  /** How close the noise is to a tone: 0.5 is breath, 8 nearly a tone. */
  sharpness?: number;
  /** Another number gives other chance values. */
  seed?: number;
}

/** Noise around a frequency (Hz) that swells and fades, as of paper, cloth or air. */
export function noise(frequency: Curve, seconds: number, style: NoiseStyle = {}): Sound {
  const { peak = 0.3, sharpness = 0.8, seed = 1 } = style;
  const nextRandom = random(seed);
  let low = 0;
  let band = 0;
  return make(seconds, (t) => {
    // A filter parts the noise into what lies above, near and below the frequency: only what is near is heard.
    // Its values would grow without end if it were tuned much higher than a seventh of the rate.
    const tuning = 2 * Math.sin((Math.PI * Math.min(at(frequency, t), RATE / 7)) / RATE);
    const high = nextRandom() * 2 - 1 - low - band / sharpness;
    band += tuning * high;
    low += tuning * band;
    const progress = t / seconds;
    const swell = progress < peak ? progress / peak : (1 - progress) / (1 - peak);
    return band * swell ** 1.6;
  });
}

/**
 * A knock, as on wood or felt: a low tone that falls, and a short noise. The higher `tap` is, the louder is the noise;
 * 0 leaves it out.
 */
export function knock(frequency: number, seconds = 0.12, tap = 0.4): Sound {
  const body = tone(glide(frequency * 1.5, frequency, 0.02), seconds, { decay: seconds / 4, attack: 0.001 });
  return mix([0, body], [0, noise(frequency * 7, 0.012, { peak: 0.1, seed: frequency }), tap * 2]);
}

/** Puts sounds on top of each other, each at its second and with its loudness. */
export function mix(...parts: (readonly [start: number, sound: Sound, gain?: number])[]): Sound {
  const length = Math.max(...parts.map(([start, sound]) => Math.round(start * RATE) + sound.length));
  const sum = new Float32Array(length);
  for (const [start, sound, gain = 1] of parts) {
    const offset = Math.round(start * RATE);
    for (let i = 0; i < sound.length; i++) sum[offset + i]! += sound[i]! * gain;
  }
  return sum;
}

/** Sounds of one kind at several moments, for instance the notes of a melody or the chips of a stack. */
export const series = (starts: number[], sound: (i: number) => Sound, gain: (i: number) => number = () => 1) =>
  mix(...starts.map((start, i) => [start, sound(i), gain(i)] as const));

/**
 * Cuts a sound to its length, rounds off what is shrill, and brings it to the loudness of the others, as far as its
 * peaks allow. The ear adds up about a fifth of a second, so a short click may be stronger than a long tone.
 */
export function level(sound: Sound, seconds: number): Sound {
  const length = Math.round(seconds * RATE);
  const out = new Float32Array(length);
  // What is higher than 5500 Hz becomes softer, and so does what is lower than 70 Hz.
  const soften = 1 - Math.exp((-2 * Math.PI * 5500) / RATE);
  const keep = Math.exp((-2 * Math.PI * 70) / RATE);
  let dull = 0;
  let before = 0;
  let clear = 0;
  for (let i = 0; i < length; i++) {
    dull += soften * ((sound[i] ?? 0) - dull);
    clear = keep * (clear + dull - before);
    before = dull;
    const secondsLeft = (length - i) / RATE;
    out[i] = clear * Math.min(1, secondsLeft / Math.min(0.03, seconds / 4));
  }
  const gain = Math.min(LOUD / loudest(out), LIMIT / peakOf(out));
  // Single peaks bend instead of holding the whole sound down.
  return out.map((value) => Math.tanh(value * gain * 1.1) / 1.1);
}

/** The value that a sound may reach; single peaks may go beyond it. */
const LIMIT = 0.8;
/** The strength, as `loudest` measures it, to which `level` brings a sound if its peaks allow. */
const LOUD = 0.13;

/** The mean strength of the loudest fifth of a second, low tones counted less, as the ear does. */
function loudest(sound: Sound): number {
  const window = Math.round(0.2 * RATE);
  const hear = 1 - Math.exp((-2 * Math.PI * 250) / RATE);
  let low = 0;
  let sum = 0;
  let most = 0;
  const squares = sound.map((value) => {
    low += hear * (value - low);
    return (value - low * 0.7) ** 2;
  });
  for (let i = 0; i < squares.length; i++) {
    sum += squares[i]! - (squares[i - window] ?? 0);
    most = Math.max(most, sum);
  }
  return Math.sqrt(most / window) || 1;
}

/** The highest value of a sound, divided by 2.2: single peaks may reach so many times the limit. */
function peakOf(sound: Sound): number {
  let peak = 0;
  for (const value of sound) peak = Math.max(peak, Math.abs(value));
  // Beyond that `level` would bend them so much that it is heard.
  return peak / 2.2 || 1;
}
