import { $app } from '../../../app/app';
import { infoBox } from '../../../app/dialogs/dialogs';
import { showNotice } from '../../../app/dialogs/notices';
import { type StopRecord, startRecord } from '../../../app/media/microphone';
import type { Scope } from '../../../app/scope';
import { store } from '../../../app/store';
import { translate } from '../../../app/texts/texts';
import { type MediaTable, reportException, sitsAt, tell } from './MediaTable';

/** What the microphone button does: the player speaks for as long as he holds it. */
export interface Talk {
  press(): Promise<void>;
  /** Sends the recording when the finger is lifted on the button, and deletes it when it is lifted beside it. */
  release(isOnButton: boolean): void;
  stopRecord(send: boolean): void;
  /** Ends a recording when something else is tapped. Returns whether one ran: then the tap does nothing else. */
  checkRecorder(): boolean;
}

/** What the box tells: the second that is being recorded, from 1 on, or "canceled"; undefined when the box goes. */
export type Shown = number | 'canceled' | undefined;

/** The length from which on a recording is sent: a shorter one was a slip of the finger. */
const SHORTEST_SECONDS = 1;
/** The time after which a recording ends, and is sent as it is. */
const LONGEST_SECONDS = 10;
/**
 * The time after which a microphone comes too late: it has asked the player something, and his finger is elsewhere by
 * now.
 */
const LATE_MS = 2000;
/** The time for which "canceled" can be read. */
const READING_MS = 500;
/** The time that another tap takes to end a recording. */
const TAP_MS = 100;

const NO_MICROPHONE = 'Microphone Access is required. Turn on Microphone Access under Settings';

export function createTalk(table: MediaTable, show: (shown: Shown) => void): Talk {
  let pending: { isHeld: boolean } | undefined;
  let running: { stop: StopRecord; scope: Scope; seconds: number; isCanceled: boolean } | undefined;
  table.scope.add(() => stopRecord(false));

  async function press(): Promise<void> {
    if (pending || $app.voiceRecording || !sitsAt(table)) return;
    const clickedTime = Date.now();
    const finger = { isHeld: true };
    pending = finger;
    const stop = await startRecord().catch(refused);
    pending = undefined;
    if (!stop) return;
    if (finger.isHeld && !$app.voiceRecording && sitsAt(table) && Date.now() - clickedTime <= LATE_MS) begin(stop);
    else discard(stop);
  }

  function refused(error: unknown): undefined {
    reportException(table, error);
    if (globalThis.nativeShell?.media) alert(translate(NO_MICROPHONE));
    else infoBox(NO_MICROPHONE, 'notice');
  }

  function begin(stop: StopRecord): void {
    const recording = { stop, scope: table.scope.child(), seconds: 0, isCanceled: false };
    running = recording;
    $app.voiceRecording = true;
    show(1);
    recording.scope.every(1000, () => {
      if (++recording.seconds >= LONGEST_SECONDS) stopRecord(true);
      else if (!recording.isCanceled) show(recording.seconds + 1);
    });
  }

  function cancel(ms: number): void {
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
      cancel(READING_MS);
    },
    checkRecorder() {
      cancel(TAP_MS);
      return running !== undefined;
    },
  };
}

/** Ends a recording that nobody will hear. If it can't be read, nobody misses it. */
const discard = (stop: StopRecord) => void stop().catch(() => {});
