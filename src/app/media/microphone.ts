import type { Bytes } from '../../wire/tableSocket';
import { _getUserMedia, checkMicPermission, release } from './permissions';
import { SAMPLE_RATE, wavOf } from './wav';

/** Ends a recording, lets go of the microphone, and resolves with the sound. Fails when nothing was recorded. */
export type StopRecord = () => Promise<Bytes>;

/**
 * Starts a recording. Resolves as soon as the microphone listens; fails when the player has not allowed it, or when it
 * does not work.
 */
export async function startRecord(): Promise<StopRecord> {
  const shell = globalThis.nativeShell?.media;
  if (!shell) return startRecord_browser();
  await checkMicPermission();
  await shell.startRecord();
  return () => shell.stopRecord();
}

/**
 * Records in a browser. Browsers record in different formats, so the sound is turned into WAV, which all players can
 * hear.
 */
async function startRecord_browser(): Promise<StopRecord> {
  const stream = await _getUserMedia({ audio: true });
  try {
    const recorder = new MediaRecorder(stream);
    const recorded = new Promise<Blob>((resolve) => {
      recorder.ondataavailable = ({ data }) => resolve(data);
    });
    recorder.start();
    return async function stopRecord_browser() {
      if (recorder.state !== 'inactive') recorder.stop();
      release(stream);
      // This context plays nothing: it only decodes the sound, at `SAMPLE_RATE`.
      const sound = await new OfflineAudioContext(1, 1, SAMPLE_RATE).decodeAudioData(
        await (await recorded).arrayBuffer(),
      );
      return wavOf(sound.getChannelData(0));
    };
  } catch (error) {
    release(stream);
    throw error;
  }
}
