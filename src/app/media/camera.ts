import type { VideoClip } from '../../wire/tableSocket';
import { getOS } from '../helpers/device';
import { wait } from '../wait';
import { _getUserMedia, release } from './permissions';

/** The width and height in pixels that the camera is asked for. The GIF of a clip has this size too. */
const CLIP_SIZE = 350;
/** The width and height of a photo in pixels. */
const PICTURE_SIZE = 182;
/** The time between two pictures of a clip, and before a photo is taken. */
const FRAME_MS = 500;
/** The time after which a camera that has shown nothing is given up. */
const PATIENCE_MS = 10_000;

/** The camera of the app, which has one of its own on iOS only. */
const ownCamera = () => (getOS() === 'iOS' ? globalThis.nativeShell?.media : undefined);

/**
 * Films the player for so many milliseconds. Fails when the player has not allowed the camera, or when it does not
 * work.
 */
export async function filmClip(ms: number): Promise<VideoClip> {
  const shell = ownCamera();
  if (shell) {
    await shell.startRecordVideo();
    await wait(ms);
    return { type: 'video/mp4', mediaData: await shell.stopRecordVideo() };
  }
  const { GIFEncoder, quantize, applyPalette } = await import('gifenc');
  const frames = await withCamera(CLIP_SIZE, async (look) => {
    const seen: Uint8ClampedArray[] = [];
    while (seen.length < ms / FRAME_MS) {
      await wait(FRAME_MS);
      seen.push(look().getImageData(0, 0, CLIP_SIZE, CLIP_SIZE).data);
    }
    return seen;
  });
  const gif = GIFEncoder();
  for (const frame of frames) {
    const palette = quantize(frame, 256);
    gif.writeFrame(applyPalette(frame, palette), CLIP_SIZE, CLIP_SIZE, { palette, delay: FRAME_MS });
    // The table is drawn in the pause between two pictures.
    await wait(0);
  }
  gif.finish();
  return { type: 'image/gif', mediaData: gif.bytes().buffer };
}

/**
 * Takes a photo of the player, a JPEG in Base64. Fails when the player has not allowed the camera, or when it does not
 * work.
 */
export async function captureImage(): Promise<string> {
  const shell = ownCamera();
  if (!shell) return captureImage_browser();
  // The first photo may still be dark: it is thrown away.
  await shell.captureImage();
  return shell.captureImage();
}

function captureImage_browser(): Promise<string> {
  return withCamera(PICTURE_SIZE, async (look) => {
    // The first pictures of a camera may be dark.
    await wait(FRAME_MS);
    return look().canvas.toDataURL('image/jpeg').replace(/^.*?,/, '');
  });
}

/** Switches the camera on for as long as `use` takes, and no longer. `look` draws what it sees now. */
async function withCamera<T>(size: number, use: (look: () => CanvasRenderingContext2D) => Promise<T>): Promise<T> {
  const stream = await _getUserMedia({ video: { width: CLIP_SIZE, height: CLIP_SIZE, facingMode: 'user' } });
  try {
    const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true, srcObject: stream });
    const canvas = Object.assign(document.createElement('canvas'), { width: size, height: size });
    const pen = canvas.getContext('2d', { willReadFrequently: true });
    const isShowing = await Promise.race([video.play().then(() => true), wait(PATIENCE_MS)]);
    if (!isShowing || !pen) throw new Error('The camera shows nothing');
    return await use(() => {
      pen.drawImage(video, 0, 0, size, size);
      return pen;
    });
  } finally {
    release(stream);
  }
}
