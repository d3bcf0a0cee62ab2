import { $app } from '../../../app/app';
import type { Scope } from '../../../app/scope';
import type { Id } from '../../../wire/basics';
import type { VoiceClip } from '../../../wire/tableSocket';

const PAUSE_MS = 1000;
/** A new clip beyond this number drops the first of those that wait to be heard. */
const MOST_WAITING = 20;

export interface Voices {
  /** Plays a clip after those that already wait. */
  add(clip: VoiceClip): void;
  /** Plays a clip before those that wait, and cuts off the one that is playing. */
  replay(clip: VoiceClip): void;
}

/** Plays the voices of a table one after the other. `show` is called when a player begins and ends to speak. */
export function createVoices(scope: Scope, show: (uid: Id, speaks: boolean) => void): Voices {
  const voiceQueue: VoiceClip[] = [];
  /** Aborts the clip that is playing, or the pause after it; undefined when no clip is left. */
  let playing: AbortController | undefined;
  scope.add(() => playing?.abort());

  const pause = ({ signal }: AbortController) =>
    new Promise<void>((resolve) => {
      if (signal.aborted) resolve();
      signal.addEventListener('abort', () => resolve());
      scope.after(PAUSE_MS, resolve);
    });

  async function consumeVoiceQueue(): Promise<void> {
    while (voiceQueue.length && !scope.isClosed) {
      playing = new AbortController();
      // While the player himself is recorded, no clip begins.
      const clip = $app.voiceRecording ? undefined : voiceQueue.shift();
      if (clip) {
        show(clip.uid, true);
        await $app.playVoice(clip.mediaData, playing.signal);
        // Nothing of a closed table is drawn.
        if (!scope.isClosed) show(clip.uid, false);
      }
      await pause(playing);
    }
    playing = undefined;
  }

  return {
    add(clip) {
      if (voiceQueue.push(clip) > MOST_WAITING) voiceQueue.shift();
      if (!playing) void consumeVoiceQueue();
    },
    replay(clip) {
      voiceQueue.unshift(clip);
      if (playing) playing.abort();
      else void consumeVoiceQueue();
    },
  };
}
