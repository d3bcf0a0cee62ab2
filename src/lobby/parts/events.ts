import { $app } from '../../app/app';
import { initialPage } from '../../app/fragments';
import { store } from '../../app/store';
import type { Id } from '../../wire/basics';
import type { Preference } from '../../wire/records';

let tellPage: ReturnType<typeof $app.libComm.add> | undefined;

/** Opens the store's page of events above the lobby. It is fetched with the first look and then stays. */
export async function openEvents(onClose: () => void): Promise<void> {
  const popup = await initialPage('popupIframe', 'dist/html/popup-iframe.html');
  const frame = popup?.querySelector('iframe');
  if (!popup || !frame) return onClose();

  const focusBefore = document.activeElement;
  const close = () => {
    popup.hidden = true;
    if (focusBefore instanceof HTMLElement) focusBefore.focus({ preventScroll: true });
    tellPage?.emit('close', { action: 'close' });
    onClose();
  };
  popup.onclick = ({ target }) => {
    if (target === popup) close();
  };
  popup.onkeydown = ({ key }) => {
    if (key === 'Escape') close();
  };
  const cross = popup.querySelector<HTMLElement>('#eventsCloseIcon');
  if (cross) cross.onclick = close;

  popup.hidden = false;
  if (!popup.isConnected) document.body.prepend(popup);
  cross?.focus({ preventScroll: true });
  if (tellPage) {
    tellPage.emit('update', { action: 'getReddot' });
    return;
  }
  frame.src = address();
  tellPage = $app.libComm.add(frame, 'popup');
}

/** The page takes its fields as they are. They hold the session: the address is for the frame only. */
function address(): string {
  const { lang, gameSFX = true } = store.get<Preference>('preference') ?? {};
  const fields = {
    site: BUILD_SETTINGS.productName,
    hideStoreGems: !$app.lgParamSetting.showStoreGems,
    hideStoreEventsNews: !$app.lgParamSetting.showStoreEventsNews,
    lang,
    _sessid: $app.getSessid() ?? store.get<string>('_sessid'),
    cid: store.get<Id>('cid'),
    sid: $app.getSid(),
    gameSFX,
    apiUrl: $app.gameApiUrl,
  };
  const query = Object.entries(fields).map(([name, value]) => `${name}=${value}`);
  return `${BUILD_SETTINGS.zuvrelIframeUrl}${query.join('&')}#/event`;
}
