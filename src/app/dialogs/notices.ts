import { translate } from '../texts/texts';

export interface NoticeOptions {
  /** A text key, or the text itself. */
  msg: string;
  duration?: 'slow' | 'normal' | 'fast' | 'faster';
  class?: 'info' | 'error' | 'warn' | 'success';
}

const SHOWN_MS = { slow: 4000, normal: 3000, fast: 2000, faster: 1300 };
const ICONS = { info: 'icon-info2', success: 'icon-tick2', warn: 'icon-warn', error: 'icon-cross' };
/** The time that a notice takes to leave, as the style sheet has it. */
const LEAVE_MS = 100;

/** The notices in view by kind and text, each with the timer that takes it away. */
const shown = new Map<string, { notice: HTMLElement; timer: ReturnType<typeof setTimeout> }>();

/**
 * Shows a short message at the top of the screen. It goes by itself, or with a tap. The same message again keeps it in
 * view for longer.
 */
export function showNotice({ msg, duration = 'normal', class: kind = 'info' }: NoticeOptions): void {
  const text = translate(msg);
  if (!text) return;
  const id = `${kind} ${text}`;
  const before = shown.get(id);
  clearTimeout(before?.timer);

  const notice = before?.notice ?? makeNotice(kind, text);
  const leave = () => {
    clearTimeout(timer);
    shown.delete(id);
    notice.classList.add('leaving');
    setTimeout(() => notice.remove(), LEAVE_MS);
  };
  const timer = setTimeout(leave, SHOWN_MS[duration]);
  notice.onclick = leave;
  shown.set(id, { notice, timer });
}

/** Takes away all notices that are in view. */
export function hideNotice(): void {
  for (const { notice } of shown.values()) notice.click();
}

function makeNotice(kind: keyof typeof ICONS, text: string): HTMLElement {
  const notice = document.createElement('div');
  notice.className = `notice ${kind}`;
  const icon = document.createElement('i');
  icon.className = ICONS[kind];
  notice.append(icon, text);
  document.querySelector('.notice-container')?.append(notice);
  return notice;
}
