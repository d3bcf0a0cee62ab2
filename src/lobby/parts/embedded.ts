import { $app } from '../../app/app';
import { currentClub } from '../../app/pages/screens';
import { sessionFields } from '../../app/session/sessionIds';
import { store } from '../../app/store';
import { getDefaultLanguage } from '../../app/texts/texts';

/** For each of our frames, the function that loads its page anew if the address has changed. */
const followers = new Set<() => boolean>();

/**
 * Prepares a frame for an outside page. The function that it returns loads the page if `address` has changed since the
 * last call, and tells whether it has.
 */
export function embed(frame: HTMLIFrameElement, address: () => string): () => boolean {
  let shown = '';
  function follow(): boolean {
    const [before, now] = [shown, address()];
    shown = now;
    if (now !== before) frame.src = now;
    return now !== before;
  }
  frame.referrerPolicy = 'no-referrer';
  followers.add(follow);
  return follow;
}

/** Reloads those pages in our frames whose address has changed, as it may with the language or the sound. */
export function refreshEmbeddedPages(): void {
  for (const follow of followers) follow();
}

/**
 * What each page of the web store is asked to look up again when the player comes back to it: the balance, the red dots
 * at new events, or the pictures for his profile.
 */
const STORE_PAGES = { store: 'getAmount', event: 'getReddot', setProfile: 'getProduct' } as const;

/** Prepares a frame for a page of the web store, which stays there from visit to visit. */
export function webStorePage(frame: HTMLIFrameElement, route: keyof typeof STORE_PAGES) {
  const follow = embed(frame, () => webStoreAddress(route));
  let channel: ReturnType<typeof $app.libComm.add> | undefined;
  return {
    visit(): void {
      const isNew = follow();
      channel ??= $app.libComm.add(frame);
      if (!isNew) channel.emit('update', { action: STORE_PAGES[route] });
    },
    /** Tells the page that it is hidden. */
    close: () => channel?.emit('close', { action: 'close' }),
  };
}

/** The address of a page of the web store. It holds the session, so it is for the frame only. */
function webStoreAddress(route: keyof typeof STORE_PAGES): string {
  const { _sessid, sid } = sessionFields();
  const { showStoreGems, showStoreEventsNews } = $app.lgParamSetting;
  const fields = {
    site: BUILD_SETTINGS.productName,
    ...(route !== 'setProfile' && { hideStoreGems: !showStoreGems, hideStoreEventsNews: !showStoreEventsNews }),
    lang: getDefaultLanguage(),
    _sessid,
    cid: currentClub(),
    sid,
    gameSFX: store.get('preference')?.gameSFX ?? true,
    apiUrl: $app.gameApiUrl,
  };
  // Only what would break the query is encoded: the store expects all other signs as they are.
  const query = Object.entries(fields).map(
    ([name, value]) => `${name}=${String(value).replace(/[&#+% ]/g, encodeURIComponent)}`,
  );
  return `${BUILD_SETTINGS.zuvrelIframeUrl}${query.join('&')}#/${route}`;
}
