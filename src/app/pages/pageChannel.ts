/*
 * Carries messages between the client and the pages embedded in frames. `add` registers a frame
 * with its origin and returns the way to send to it; `on` subscribes to a message by name. A
 * single listener on the window receives what comes in, drops what is not from a registered frame,
 * then runs the common handler before the subscribed ones.
 */
import type { FromPages, ToPages } from '../../wire/pages';
import { $app } from '../app';
import type { PageChannel } from '../contracts/shell';
import { showNotice } from '../dialogs/notices';

interface FrameMessage {
  message: string;
  data?: unknown;
}

/** The frames whose messages are heard, each with the origin of its page. */
const origins = new Map<HTMLIFrameElement, string>();
const handlers = new Map<string, Set<(data: never) => void>>();

const libComm: PageChannel = {
  on(message, handler) {
    const listeners = handlers.get(message) ?? new Set();
    // `Set.add` returns the set itself, so the set stored here is the one from which the returned
    // function later deletes.
    handlers.set(message, listeners.add(handler));
    return () => void listeners.delete(handler);
  },

  add(frame) {
    // Read once, so `src` has to be set before `add`. A frame that moves on to another origin is
    // no longer heard.
    const origin = new URL(frame.src, location.href).origin;
    origins.set(frame, origin);
    return {
      emit<M extends keyof ToPages>(message: M, data: ToPages[M]) {
        // With the origin given, the browser delivers the message only while the frame still shows
        // a page from there.
        frame.contentWindow?.postMessage({ message, data } satisfies FrameMessage, origin);
      },
    };
  },
};
$app.libComm = libComm;

window.addEventListener('message', ({ source, origin, data: letter }: MessageEvent<FrameMessage | null>) => {
  const isFromFrame = [...origins].some(
    ([frame, frameOrigin]) => frame.contentWindow === source && frameOrigin === origin,
  );
  // A frame outside the document has a `contentWindow` of null, which would match a `source` of
  // null; hence the check of `source`.
  if (!isFromFrame || !source || typeof letter?.message !== 'string') return;
  const { message, data = {} } = letter;
  // `hasOwn` keeps a message called "constructor" from reaching a function that the object
  // inherits.
  if (Object.hasOwn(commonHandlers, message)) commonHandlers[message as keyof FromPages]?.(data as never);
  // Runs over a copy, so that a handler may unsubscribe itself, or add another, without changing
  // this round.
  for (const handler of [...(handlers.get(message) ?? [])]) handler(data as never);
});

/** Refreshes name, photo and balances in the header. */
function refreshHeader(): void {
  void $app.clubInfo?.getMyClubInfoApi();
}

/** The messages that a page may send wherever it is shown. */
const commonHandlers: { [M in keyof FromPages]?: (data: FromPages[M]) => void } = {
  APIerror: ({ errMsg }) => showNotice({ msg: errMsg, class: 'error' }),
  // With `false` the player is not asked.
  isLogout: () => $app.logout(false, 'embedded page'),
  toProfile() {
    location.hash = '#/display_photo';
  },
  rename({ newName }) {
    $app.updateProfile('name', newName);
    refreshHeader();
  },
  profileUpdate({ avatar, msg }) {
    $app.updateProfile('head', avatar);
    showNotice({ msg, class: 'success' });
    refreshHeader();
  },
  buyItem({ msg }) {
    if (msg) showNotice({ msg, class: 'success' });
    refreshHeader();
  },
  amountUpdate: refreshHeader,
};
