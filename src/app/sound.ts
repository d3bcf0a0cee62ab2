import type { Preference } from '../wire/records';
import type { Bytes } from '../wire/tableSocket';
import { $app } from './app';
import type { Sounds } from './contracts/shell';
import { soundFile } from './soundFiles';
import { store } from './store';

/** Plays short sounds by their names, and voice messages. Many may play at a time. */
const sounds: Sounds = { playSound, playVoice, stopSound, stopAllSound };
Object.assign($app, sounds);

/**
 * Whether the player's settings let this sound play. Emojis, "emo-…", are silent until the device has a setting for
 * them. Thrown things, "spineEmo-…", follow the setting for the sounds of the game.
 */
function isWanted(name: string, { gameSFX = true, emojiSFX = false }: Preference): boolean {
  return name.startsWith('emo-') ? emojiSFX : gameSFX;
}

/* ---------- Playing ---------- */

/** The delay after which a sound has missed its moment, and is not played. Loops and voice messages are never late. */
const LATE_MS = 1000;

/** A sound that plays, or is about to. */
interface Playing {
  /** The name of the sound; a voice message has none. */
  name?: string;
  /** What plays the sound; absent until it begins. */
  source?: AudioBufferSourceNode;
  /** Called when the sound has ended or was stopped, or can't be played. */
  ended?(): void;
}

const playing = new Set<Playing>();
/** The sounds that were fetched, by name. */
const decoded = new Map<string, Promise<AudioBuffer | undefined>>();

function playSound(name: string, loop = false): void {
  const file = soundFile(name);
  const mayPlay = isWanted(name, store.get('preference') ?? {}) && document.hasFocus() && !$app.voiceRecording;
  if (file && context && mayPlay) void start({ name }, load(name, file), loop);
}

function playVoice(clip: Bytes, until?: AbortSignal): Promise<void> {
  return new Promise((ended) => {
    const voice = { ended };
    until?.addEventListener('abort', () => finish(voice));
    void start(voice, decode(clip), false);
  });
}

async function start(sound: Playing, data: Promise<AudioBuffer | undefined>, loop: boolean): Promise<void> {
  playing.add(sound);
  const askedAt = performance.now();
  const buffer = await data;
  await context?.resume();
  const isTooLate = sound.name && !loop && performance.now() - askedAt > LATE_MS;
  if (!buffer || !context || isTooLate) finish(sound);
  if (!playing.has(sound) || !buffer || !context) return;
  const source = context.createBufferSource();
  Object.assign(source, { buffer, loop, onended: () => finish(sound) });
  source.connect(context.destination);
  source.start();
  sound.source = source;
}

function finish(sound: Playing): void {
  if (!playing.delete(sound)) return;
  sound.source?.stop();
  sound.ended?.();
}

function stopSound(name: string): void {
  for (const sound of [...playing]) if (sound.name === name) finish(sound);
}

function stopAllSound(): void {
  for (const sound of [...playing]) finish(sound);
}

/* ---------- Files ---------- */

function load(name: string, file: string): Promise<AudioBuffer | undefined> {
  const known = decoded.get(name);
  if (known) return known;
  const sound = fetch(`${$app.gameHtmlPath}dist/sfx/${encodeURI(file)}.mp3`)
    .then((reply) => (reply.ok ? reply.arrayBuffer() : undefined))
    .then((data) => data && decode(data))
    .catch(() => undefined);
  decoded.set(name, sound);
  // A file that could not be had is forgotten: the next call may have more luck.
  void sound.then((buffer) => buffer ?? decoded.delete(name));
  return sound;
}

async function decode(data: Bytes): Promise<AudioBuffer | undefined> {
  try {
    // Decoding empties the data, so it gets a copy: a clip may be heard again.
    return await context?.decodeAudioData(data instanceof Uint8Array ? data.slice().buffer : data.slice(0));
  } catch (error) {
    console.warn('A sound could not be decoded', error);
    return undefined;
  }
}

/* ---------- The first tap ---------- */

/**
 * The output of the sounds. Browsers are silent until the player taps the page or presses a key, so it is undefined
 * before.
 */
let context: AudioContext | undefined;

const TOUCHES = ['pointerdown', 'pointerup', 'touchstart', 'touchend', 'keydown'];

function unlock(): void {
  context ??= new AudioContext();
  void context.resume().then(() => {
    for (const type of TOUCHES) window.removeEventListener(type, unlock, true);
  });
}

for (const type of TOUCHES) window.addEventListener(type, unlock, true);
