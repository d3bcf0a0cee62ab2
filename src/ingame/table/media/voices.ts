import { $app } from '../../../app/app';
import type { Scope } from '../../../app/contracts/table';
import type { Id } from '../../../wire/basics';
import type { VoiceClip } from '../../../wire/tableSocket';

/** Silence between two voices (ms). */
const PAUSE = 1000;

/** Lets the voices of a table be heard one after the other; `show` marks the one who speaks. */
export function createVoices(scope: Scope, show: (uid: Id, speaks: boolean) => void): (clip: VoiceClip) => void {
  const voiceQueue: VoiceClip[] = [];
  const closed = new AbortController();
  let isBusy = false;
  scope.add(() => closed.abort());

  async function consumeVoiceQueue(): Promise<void> {
    isBusy = true;
    for (let clip = voiceQueue.shift(); clip; clip = voiceQueue.shift()) {
      show(clip.uid, true);
      await $app.playVoice(clip.mediaData, closed.signal);
      // Nothing of a closed table is heard, nor drawn.
      if (closed.signal.aborted) return;
      show(clip.uid, false);
      await new Promise<void>((resolve) => scope.after(PAUSE, resolve));
    }
    isBusy = false;
  }

  return (clip) => {
    voiceQueue.push(clip);
    if (!isBusy) void consumeVoiceQueue();
  };
}
