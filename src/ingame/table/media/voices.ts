import { $app } from '../../../app/app';
import type { Scope } from '../../../app/scope';
import type { Id } from '../../../wire/basics';
import type { VoiceClip } from '../../../wire/tableSocket';

/** The silence between two voices. */
const PAUSE_MS = 1000;
/** The number of clips that can wait to be heard. Beyond it the oldest is dropped: it was about something long past. */
const MOST_WAITING = 20;

export interface Voices {
  /** Lets a clip be heard after those that wait. */
  add(clip: VoiceClip): void;
  /** Lets a clip be heard at once, in the place of the one that is heard now. */
  replay(clip: VoiceClip): void;
}

/** Lets the voices of a table be heard one after the other; `show` marks the one who speaks. */
export function createVoices(scope: Scope, show: (uid: Id, speaks: boolean) => void): Voices {
  const voiceQueue: VoiceClip[] = [];
  /** Ends the clip that is heard, and the pause after it; undefined when all is quiet. */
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
      // While the player speaks himself, the others wait.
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
