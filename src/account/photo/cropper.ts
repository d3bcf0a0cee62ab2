import Cropper from 'cropperjs';
import { fillSlider, make } from '../../app/pages/elements';
import 'cropperjs/dist/cropper.css';
import './cropper.css';

/** The size in pixels in which servers get a player's photo, and that of the round window over it. */
const CIRCLE = { width: 183, height: 182 };
/**
 * The longest side of the photo that is moved: a phone's camera makes photos far larger than a finger can move
 * smoothly.
 */
const LONGEST_SIDE = 1400;
/** The highest zoom, as a multiple of that at which the photo just fills the circle. */
const MOST_ZOOM = 5;

/** Shows a photo behind a round window: the player moves it, zooms it with a slider, and turns it with a button. */
export function cropper(area: HTMLElement, zoomSlider: HTMLInputElement, turnButton: HTMLButtonElement) {
  let tool: Cropper | undefined;

  /** The zoom at which the photo just fills the circle. */
  function leastZoom(): number {
    const { naturalWidth = 1, naturalHeight = 1 } = tool?.getCanvasData() ?? {};
    return Math.max(CIRCLE.width / naturalWidth, CIRCLE.height / naturalHeight);
  }
  function showZoom(ratio: number): void {
    zoomSlider.value = String((ratio / leastZoom() - 1) / (MOST_ZOOM - 1));
    fillSlider(zoomSlider, Number(zoomSlider.value));
  }
  const followSlider = () => tool?.zoomTo(leastZoom() * (1 + Number(zoomSlider.value) * (MOST_ZOOM - 1)));
  zoomSlider.oninput = followSlider;
  turnButton.onclick = () => {
    tool?.rotate(90);
    followSlider();
  };

  function clear(): void {
    tool?.destroy();
    tool = undefined;
    area.replaceChildren(make('i', 'icon-user2'));
    zoomSlider.disabled = true;
    turnButton.disabled = true;
  }

  /** Lays the circle over the middle of a new photo. */
  function begin(): void {
    if (!tool) return;
    const { width, height } = tool.getContainerData();
    tool.setCropBoxData({ ...CIRCLE, left: (width - CIRCLE.width) / 2, top: (height - CIRCLE.height) / 2 });
    zoomSlider.disabled = false;
    turnButton.disabled = false;
    // At first the photo is a little larger than the circle.
    zoomSlider.value = '0.05';
    followSlider();
  }

  clear();
  return {
    clear,

    /** Shows another photo; false when it is no picture, and the one before stays. */
    async show(photo: Blob): Promise<boolean> {
      const picture = await preparePhoto(photo).catch(() => undefined);
      if (!picture) return false;
      clear();
      area.replaceChildren(picture);
      tool = new Cropper(picture, {
        // With 1 the photo always fills the circle.
        viewMode: 1,
        dragMode: 'move',
        aspectRatio: CIRCLE.width / CIRCLE.height,
        ...{ cropBoxMovable: false, cropBoxResizable: false, toggleDragModeOnDblclick: false },
        ...{ guides: false, center: false, highlight: false, background: false, checkOrientation: false },
        ready: begin,
        zoom(event) {
          // The slider's own steps may pass the limit by a rounding error.
          if (event.detail.ratio > leastZoom() * MOST_ZOOM * 1.001) event.preventDefault();
          else showZoom(event.detail.ratio);
        },
      });
      return true;
    },

    /** Resolves with the part of the photo in the circle, as a PNG; null without a photo. */
    async cut(): Promise<Blob | null> {
      // The photo is cut out in double size, and looks smoother when it is drawn smaller below.
      const square = tool?.getCroppedCanvas({ width: CIRCLE.width * 2, imageSmoothingQuality: 'high' });
      if (!square) return null;
      const { width, height } = CIRCLE;
      const round = Object.assign(make('canvas'), CIRCLE);
      const pen = round.getContext('2d') as CanvasRenderingContext2D;
      pen.ellipse(width / 2, height / 2, width / 2, height / 2, 0, 0, 2 * Math.PI);
      pen.clip();
      pen.drawImage(square, 0, 0, width, height);
      return new Promise((resolve) => round.toBlob(resolve, 'image/png'));
    },
  };
}

/** Turns a photo upright, however the camera was held, and makes it no larger than needed. */
async function preparePhoto(photo: Blob): Promise<HTMLCanvasElement> {
  const bitmap = await createImageBitmap(photo, { imageOrientation: 'from-image' });
  const scale = Math.min(1, LONGEST_SIDE / Math.max(bitmap.width, bitmap.height));
  const [width, height] = [Math.ceil(bitmap.width * scale), Math.ceil(bitmap.height * scale)];
  const canvas = Object.assign(make('canvas'), { width, height });
  const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(bitmap, 0, 0, width, height);
  bitmap.close();
  return canvas;
}
