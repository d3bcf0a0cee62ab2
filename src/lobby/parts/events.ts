import { initialPage } from '../../app/pages/fragments';
import { createScope } from '../../app/scope';
import { webStorePage } from './embedded';

let page: ReturnType<typeof webStorePage> | undefined;

/**
 * Opens the store's page of events above the lobby. It is fetched with the first look and then stays. `onClose`: the
 * player has closed it; it also goes when another page opens.
 */
export async function openEvents(onClose: () => void): Promise<void> {
  const address = location.hash;
  const popup = await initialPage('popupIframe', 'dist/html/popup-iframe.html');
  // The player may have gone on.
  if (location.hash !== address) return;
  const frame = popup?.querySelector('iframe');
  const cross = popup?.querySelector<HTMLElement>('#eventsCloseIcon');
  if (!popup || !frame || !cross) return onClose();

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
  if (!popup.isConnected) document.body.prepend(popup);
  cross.focus({ preventScroll: true });
  page ??= webStorePage(frame, 'event');
  page.visit();
}
