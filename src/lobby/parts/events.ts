import { $app } from '../../app/app';
import { initialPage } from '../../app/pages/fragments';
import { createScope } from '../../app/scope';
import { webStorePage } from './embedded';

let page: ReturnType<typeof webStorePage> | undefined;

/**
 * Loads the store's page of events, out of sight until the player wants it. It shimmers until it says that it is ready.
 */
export async function makePopupIframe(): Promise<HTMLElement | undefined> {
  if (!BUILD_SETTINGS.hasGameStore) return undefined;
  const popup = await initialPage('popupIframe', 'dist/html/popup-iframe.html');
  const frame = popup?.querySelector('iframe');
  if (!popup || !frame || page) return popup;
  document.body.prepend(popup);
  $app.libComm.on('popupReady', () => frame.classList.remove('skeleton'));
  page = webStorePage(frame, 'event');
  page.visit();
  return popup;
}

/** Opens it above the lobby. `onClose`: the player has closed it; it also goes when another page opens. */
export async function openEvents(onClose: () => void): Promise<void> {
  const address = location.hash;
  const popup = await makePopupIframe();
  // The player may have gone on to another page.
  if (location.hash !== address) return;
  const cross = popup?.querySelector<HTMLElement>('#eventsCloseIcon');
  if (!popup || !cross) return onClose();

  const visit = createScope();
  const focusBefore = document.activeElement;
  visit.add(() => {
    popup.hidden = true;
    if (focusBefore instanceof HTMLElement) focusBefore.focus({ preventScroll: true });
    page?.close();
  });
  visit.listen(window, 'hashchange', () => visit.close());
  // The keyboard stays above the lobby, or in a dialog that lies higher still.
  visit.listen(document, 'focusin', ({ target }) => {
    if (target instanceof Element && !target.closest('[aria-modal]')) cross.focus({ preventScroll: true });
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
  cross.onclick = close;

  popup.hidden = false;
  cross.focus({ preventScroll: true });
  page?.visit();
}
