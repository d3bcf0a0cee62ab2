import { $app } from '../../../app/app';
import { infoBox } from '../../../app/dialogs/dialogs';
import { showNotice } from '../../../app/dialogs/notices';
import { type StopRecord, startRecord } from '../../../app/media/microphone';
import type { Scope } from '../../../app/scope';
import { store } from '../../../app/store';
import { translate } from '../../../app/texts/texts';
import { type MediaTable, reportException, sitsAt, tell } from './MediaTable';

/** The actions of the microphone button. The player is recorded while he holds it, for 10 seconds at most. */
export interface Talk {
  press(): Promise<void>;
  /** Sends the recording when the finger is lifted on the button, and deletes it when it is lifted beside it. */
  release(isOnButton: boolean): void;
  /** Ends a recording at once, and sends or deletes it. */
  stopRecord(send: boolean): void;
  /** Cancels a recording because something else was tapped. Returns false when there was none. */
  checkRecorder(): boolean;
}

/**
 * The content of the box while the player speaks: the number of the second, from 1 on, or "canceled". Undefined hides
 * it.
 */
export type Shown = number | 'canceled' | undefined;

/** The least length of a recording that is sent. A shorter one was a slip of the finger. */
const SHORTEST_SECONDS = 1;
/** The time after which a recording ends, and is sent as it is. */
const LONGEST_SECONDS = 10;
/**
 * The longest wait for the microphone. If it takes longer, the player was probably asked for permission first: his
 * finger has left the button then, though the page may not have heard of it.
 */
const LATE_MS = 2000;
/** The time for which the box says "canceled" before it goes. */
const READING_MS = 500;
/**
 * The time between a tap elsewhere and the end of the recording. Meanwhile the layer with the box still covers the
 * table, and takes the rest of the tap.
 */
const TAP_MS = 100;

const NO_MICROPHONE = 'Microphone Access is required. Turn on Microphone Access under Settings';

/** Makes the actions of a table's microphone button. `show` is called with each new content of the box. */
export function createTalk(table: MediaTable, show: (shown: Shown) => void): Talk {
  /** The press that waits for the microphone; `isHeld` is false once that press is over. */
  let pending: { isHeld: boolean } | undefined;
  let running: { stop: StopRecord; scope: Scope; seconds: number; isCanceled: boolean } | undefined;
  table.scope.add(() => stopRecord(false));

  async function press(): Promise<void> {
    if (pending || $app.voiceRecording || !sitsAt(table)) return;
    const clickedTime = Date.now();
    const finger = { isHeld: true };
    pending = finger;
    const stop = await startRecord().catch(explainRefusal);
    pending = undefined;
    if (!stop) return;
    if (finger.isHeld && !$app.voiceRecording && sitsAt(table) && Date.now() - clickedTime <= LATE_MS)
      beginRecording(stop);
    else discard(stop);
  }

  function explainRefusal(error: unknown): undefined {
    reportException(table, error);
    if (globalThis.nativeShell?.media) alert(translate(NO_MICROPHONE));
    else infoBox(NO_MICROPHONE, 'notice');
  }

  function beginRecording(stop: StopRecord): void {
    const recording = { stop, scope: table.scope.child(), seconds: 0, isCanceled: false };
    running = recording;
    $app.voiceRecording = true;
    show(1);
    recording.scope.every(1000, () => {
      if (++recording.seconds >= LONGEST_SECONDS) stopRecord(true);
      else if (!recording.isCanceled) show(recording.seconds + 1);
    });
  }

  /** Cancels the running recording, and ends it after so many ms. */
  function cancelAfter(ms: number): void {
    if (!running) return;
    running.isCanceled = true;
    running.scope.after(ms, () => stopRecord(false));
  }

  function stopRecord(send: boolean): void {
    if (pending) pending.isHeld = false;
    if (!running) return;
    const { stop, scope, seconds, isCanceled } = running;
    running = undefined;
    scope.close();
    $app.voiceRecording = false;
    if (!table.isDestroyed) show(undefined);
    if (send && !isCanceled && seconds >= SHORTEST_SECONDS) void sendMedia(stop);
    else discard(stop);
  }

  async function sendMedia(stop: StopRecord): Promise<void> {
    try {
      const mediaData = await stop();
      const username = store.get('gameUser')?.userName ?? '';
      const clip = { uid: table.selfUid, seatId: table.selfSeatId, mediaData, type: 'audio', username } as const;
      if (!tell(table, 'sendMedia', clip)) showNotice({ msg: 'LatencyErrorMsg', class: 'warn' });
    } catch (error) {
      reportException(table, error, { msg: 'Sound channel error', errMsg: (error as Error | undefined)?.message });
    }
  }

  return {
    press,
    stopRecord,
    release(isOnButton) {
      if (isOnButton || !running) return stopRecord(true);
      show('canceled');
      cancelAfter(READING_MS);
    },
    checkRecorder() {
      cancelAfter(TAP_MS);
      return running !== undefined;
    },
  };
}

/** Ends a recording that is not sent. An error on the way doesn't matter. */
const discard = (stop: StopRecord) => void stop().catch(() => {});
