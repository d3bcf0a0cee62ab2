import { $app } from '../../../app/app';
import { showNotice } from '../../../app/dialogs/notices';
import { sameId } from '../../../app/ids';
import { captureImage, filmClip } from '../../../app/media/camera';
import { checkCameraPermission } from '../../../app/media/permissions';
import { ajaxJsonp } from '../../../app/requests';
import { wait } from '../../../app/wait';
import type { Id } from '../../../wire/basics';
import type { VideoClip } from '../../../wire/tableSocket';
import { checkPlayerCameraPermission, explainCamera } from './gates';
import { isLiveVideoTable, type MediaTable, reportException, sitsAt, tell } from './MediaTable';

/*
 * The player's camera shows him to the others: by a video clip when one of them asks, and by a new photo each minute.
 */

/** True while a photo is taken. All tables share the camera. */
let cameraOccupied = false;

/* ---------- Clips ---------- */

const CLIP_MS = 3000;
/** The time for which a clip is also sent to others who ask. */
const FRESH_MS = 30_000;
/** The time after which a busy camera or microphone is checked again. */
const LOOK_AGAIN_MS = 1000;

/** The players who wait for a clip of this player, each with the table at which he has asked. */
let videoRequesterList: { table: MediaTable; uid: Id }[] = [];
/** The last clip; undefined when it is too old to be sent again. */
let recentVideo: VideoClip | undefined;

/** Sends a clip of the player, a new or a recent one, to the player `uid` of this table, who has asked for it. */
export async function recordVideo(table: MediaTable, uid: Id): Promise<void> {
  // With `false`, a player who no longer allows the camera need not stand up.
  if (!(await checkPlayerCameraPermission(table, 'receiveVideoRequest', false))) return;
  if (videoRequesterList.some((waiting) => waiting.table === table && sameId(waiting.uid, uid))) return;
  // All who ask while a clip is made get the same one.
  if (videoRequesterList.push({ table, uid }) > 1) return;
  const clip = recentVideo ?? (await filmNewClip());
  for (const { table, uid } of videoRequesterList) {
    if (clip && sitsAt(table)) tell(table, 'sendRequestedVideo', { uid }, { uid: table.selfUid, ...clip });
  }
  videoRequesterList = [];
}

/**
 * Films a clip as soon as the devices are free; undefined when the player has left the tables at which he was asked for
 * it, or the camera fails.
 */
async function filmNewClip(): Promise<VideoClip | undefined> {
  while ($app.voiceRecording || cameraOccupied) await wait(LOOK_AGAIN_MS);
  if (!videoRequesterList.some(({ table }) => sitsAt(table))) return undefined;
  try {
    recentVideo = await filmClip(CLIP_MS);
  } catch (error) {
    console.warn('No clip could be recorded', error);
    return undefined;
  }
  setTimeout(() => {
    recentVideo = undefined;
  }, FRESH_MS);
  return recentVideo;
}

/* ---------- Live photos ---------- */

/** The time between two photos. */
const REFRESH_MS = 60_000;

/** The open tables with live photos. */
const liveTables = new Set<MediaTable>();
let updateLiveProPicInterval: ReturnType<typeof setInterval> | undefined;

/** Sends a photo now and one each minute, as long as the player has a seat at a table with live photos. */
export function updateLiveProPic(table: MediaTable): void {
  if (!isLiveVideoTable(table)) return;
  if (!liveTables.has(table)) table.scope.add(() => liveTables.delete(table));
  if (!table.isDestroyed) liveTables.add(table);
  clearInterval(updateLiveProPicInterval);
  updateLiveProPicInterval = setInterval(takePhoto, REFRESH_MS);
  void takePhoto();
}

const photoTables = () => [...liveTables].filter(sitsAt);

/** Takes a photo, stores it on the server, and sends its address to the tables. */
async function takePhoto(): Promise<void> {
  if (!photoTables().length) return clearInterval(updateLiveProPicInterval);
  // A player who looks elsewhere is not photographed.
  if (cameraOccupied || videoRequesterList.length || $app.pauseAppTimer || document.hidden) return;
  const img = await captureFace();
  const file = img && (await ajaxJsonp('imageCirclize.php', { img }, { hidesProgress: true }))?.file;
  if (!file) return;
  for (const table of photoTables()) tell(table, 'updateLiveProPic', { uid: table.selfUid, filePath: file }, file);
}

/** Takes a photo. If that fails, the player has to stand up at all tables with live photos. */
async function captureFace(): Promise<string | undefined> {
  const inShell = Boolean(globalThis.nativeShell?.media);
  cameraOccupied = true;
  try {
    if (inShell) await checkCameraPermission();
    return await captureImage();
  } catch (error) {
    console.warn('No photo could be taken', error);
    clearInterval(updateLiveProPicInterval);
    showNotice({ msg: 'Camera Access is required. Turn it on under Settings', class: 'warn' });
    for (const table of photoTables()) {
      // In a browser, the tables of `src/Class/` say in a dialog, too, that they need the camera.
      if (!inShell && !table.rules.reportsMediaFaults) explainCamera();
      reportException(table, error, { selfUid: table.selfUid });
      table.playerAction('standUp');
    }
    return undefined;
  } finally {
    cameraOccupied = false;
  }
}
