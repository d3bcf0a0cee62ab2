import { $app } from './app';
import type { Media } from './contracts/shell';

/*
 * Plays recordings and sound files through the native shell. Nothing in this edition has any to play: the sounds of the
 * games and the voices of their players are in sound.ts. Camera and microphone are in media/, which is fetched where
 * they are needed.
 */
Object.assign($app, { playBlob: play, playAudioFile, stopAllPlayMedia } satisfies Media);

/** The files that are playing, by what ends each of them. */
const mediaQue = new Set<AbortController>();

async function play(file: Parameters<Media['playBlob']>[0] | string): Promise<void> {
  const playing = new AbortController();
  mediaQue.add(playing);
  await globalThis.nativeShell?.media?.play(file, playing.signal).catch(console.warn);
  mediaQue.delete(playing);
}

async function playAudioFile(path: string): Promise<void> {
  if (!$app.voiceRecording) await play(path);
}

function stopAllPlayMedia(): void {
  for (const playing of mediaQue) playing.abort();
}
