import { translate } from './texts';

export { showProgress } from './progress';

export interface NoticeOptions {
  /** A text key, or a text as it came. */
  msg: string;
  duration?: 'slow' | 'normal' | 'fast' | 'faster';
  class?: 'info' | 'error' | 'warn' | 'success';
}

const SHOWN_MS = { slow: 4000, normal: 3000, fast: 2000, faster: 1300 };

/** A short message at the top of the screen. It goes by itself, or with a tap. */
export function showNotice({ msg, duration = 'normal', class: kind = 'info' }: NoticeOptions): void {
  const notice = document.createElement('div');
  notice.className = `notice ${kind}`;
  notice.textContent = translate(msg);
  notice.onclick = () => notice.remove();
  document.querySelector('.notice-container')?.append(notice);
  setTimeout(() => notice.remove(), SHOWN_MS[duration]);
}
