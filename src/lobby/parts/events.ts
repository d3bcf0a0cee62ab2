import { $app } from '../../app/app';
import { initialPage } from '../../app/pages/fragments';
import { createScope } from '../../app/scope';
import { webStorePage } from './embedded';

/** The store's page of events; undefined until it is first asked for. */
let eventsPage: ReturnType<typeof webStorePage> | undefined;

/**
 * Loads the store's page of events, out of sight until the player wants it. Its frame shimmers until the page says that
 * it is ready. Resolves with the pop-up around the frame; undefined when it can't be had.
 */
export async function makePopupIframe(): Promise<HTMLElement | undefined> {
  if (!BUILD_SETTINGS.hasGameStore) return undefined;
  const popup = await initialPage('popupIframe', 'dist/html/popup-iframe.html');
  const frame = popup?.querySelector('iframe');
  if (!popup || !frame || eventsPage) return popup;
  document.body.prepend(popup);
  $app.libComm.on('popupReady', () => frame.classList.remove('skeleton'));
  eventsPage = webStorePage(frame, 'event');
  eventsPage.visit();
  return popup;
}

/**
 * Opens the store's page of events above the lobby. `onClose` is called when the player closes it, or when it can't be
 * had. It also closes when another page opens, without a call.
 */
export async function openEvents(onClose: () => void): Promise<void> {
  const address = location.hash;
  const popup = await makePopupIframe();
  // The player may have gone on to another page.
  if (location.hash !== address) return;
  const closeIcon = popup?.querySelector<HTMLElement>('#eventsCloseIcon');
  if (!popup || !closeIcon) return onClose();

  const visit = createScope();
  const focusBefore = document.activeElement;
  visit.add(() => {
    popup.hidden = true;
    if (focusBefore instanceof HTMLElement) focusBefore.focus({ preventScroll: true });
    eventsPage?.close();
  });
  visit.listen(window, 'hashchange', () => visit.close());
  // The focus can't go back to the lobby below: it stays here, or in a dialog that has opened above.
  visit.listen(document, 'focusin', ({ target }) => {
    if (target instanceof Element && !target.closest('[aria-modal]')) closeIcon.focus({ preventScroll: true });
  });
  const close = () => {
    visit.close();
    onClose();
  };
  popup.onclick = ({ target }) => {
    if (target === popup) close();
  };
  popup.onkeydown = ({ key }) => {
    if (key === 'Escape') close();
  };
  closeIcon.onclick = close;

  popup.hidden = false;
  closeIcon.focus({ preventScroll: true });
  eventsPage?.visit();
}
