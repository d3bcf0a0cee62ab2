import './styles/noticePage.css';
import { openOutside } from './app/addresses';
import { findDownload } from './app/start/download';
import { showInLanguage } from './noticePage';

/** The page for a client that is too old: its button leads to the new one. Its markup has the English texts. */
showInLanguage({
  id: {
    updateTitle: 'PEMBAHARUAN DIBUTUHKAN',
    updateText: 'Versi aplikasi anda saat ini sudah tidak mendukung. Mohon Unduh Versi baru dari Aplikasi ini.',
    updateBtn: 'PEMBAHARUAN',
  },
  cn: {
    updateTitle: '程式更新',
    updateText: '此版本已停止支援，请下载新的应用版本。',
    updateBtn: '前往更新',
  },
  tw: {
    updateTitle: '程式更新',
    updateText: '此版本已停止支援，請下載新的應用版本。',
    updateBtn: '前往更新',
  },
});

document.querySelector('#updateBtn')?.addEventListener('click', async () => {
  // `downloadlink` is no download: it is the address that tells where there is one.
  openOutside(await findDownload(new URLSearchParams(location.search).get('downloadlink') ?? ''));
});
