import type { Bytes } from '../../wire/tableSocket';
import { _getUserMedia, checkMicPermission, release } from './permissions';
import { SAMPLE_RATE, wavOf } from './wav';

/** Ends a recording and lets go of the device. Fails when there is nothing to be had of it. */
export type StopRecord = () => Promise<Bytes>;

/** Starts a recording; resolves as soon as the microphone listens, and fails when it may not, or can't. */
export async function startRecord(): Promise<StopRecord> {
  const shell = globalThis.nativeShell?.media;
  if (!shell) return startRecord_browser();
  await checkMicPermission();
  await shell.startRecord();
  return () => shell.stopRecord();
}

/** Records in a browser. Each has a form of its own; what goes out is one that all of them can play. */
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
