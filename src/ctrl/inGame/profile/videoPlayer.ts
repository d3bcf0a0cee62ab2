import { showDlgOther } from '../../../app/dialogs/dialogs';
import { showNotice } from '../../../app/dialogs/notices';
import { ArrayBufferToBase64, isBytes } from '../../../app/helpers/encodings';
import { make } from '../../../app/pages/elements';
import { loadPicture } from '../../../app/pictures';
import type { VideoClip } from '../../../wire/tableSocket';
import './profile.css';

/** Shows the clip that a player has sent, under his name. Resolves when it is closed. */
export async function showVideoPlayer(clip: VideoClip, title: string): Promise<void> {
  const clipElement = await clipElementOf(sourceOf(clip), title);
  if (!clipElement) {
    showNotice({ msg: 'Media data not found.', class: 'error' });
    return;
  }
  const videoContainer = make('div', 'videoContainer', clipElement);
  await new Promise<void>((closed) => {
    void showDlgOther(
      { title: 'Video Player' },
      {
        before: ({ body }) => body.replaceChildren(videoContainer),
        // The title is a player's name. The element `modal-title` gets it here: in the options it would be translated.
        after: ({ title: header }) => title && header.querySelector('modal-title')?.replaceChildren(title),
        onClose: closed,
        onClosedByApp: closed,
      },
    );
  });
  // A closed dialog stays in the page, hidden: a video would play on in it.
  videoContainer.replaceChildren();
}

/** The video or picture with this address; undefined without one, and when a picture can't be loaded. */
async function clipElementOf(src: string | undefined, alt: string): Promise<HTMLElement | undefined> {
  if (src?.startsWith('data:video/'))
    return Object.assign(make('video'), { src, autoplay: true, loop: true, playsInline: true });
  const image = Object.assign(make('img'), { alt });
  return src && (await loadPicture(image, src)) ? image : undefined;
}

/** The address of a clip. Another player has chosen it, so it must hold the clip itself and lead to no other site. */
export function sourceOf({ type, mediaData }: VideoClip): string | undefined {
  if (typeof mediaData === 'string') {
    return type === 'base64' && /^data:(image|video)\//.test(mediaData) ? mediaData : undefined;
  }
  const isKnown = type === 'video/mp4' || type === 'image/gif';
  return isKnown && isBytes(mediaData) && mediaData.byteLength
    ? `data:${type};base64,${ArrayBufferToBase64(mediaData)}`
    : undefined;
}
