import { $app } from '../app';
import type { Session } from '../contracts/shell';
import { showProgress } from '../dialogs/progress';
import { localize } from '../texts/texts';
import { addClickResize } from './motion';
import { screenOf } from './screens';

/** Prepares each page once it is there. */
Object.assign($app, { loaded } satisfies Partial<Session>);

function loaded(): void {
  for (const icon of document.querySelectorAll<HTMLElement>('.icon-cross2')) bindClearIcon(icon);
  addClickResize(document.querySelectorAll<HTMLElement>('button'));
  showProgress(false);
  localize(document.body);
  // The client tells the service every minute that the player is still here. This has yet to begin after a reload, and
  // after a login that leads to the choice of a photo or a name.
  if (!$app.existSession() && !screenOf().isForGuests) $app.extendSession();
}

// Scrolls the page back: the keyboard of a phone pushes it up, and leaves it there.
const backInPlace = () => window.scrollTo({ top: 0, behavior: 'smooth' });
window.addEventListener('focus', backInPlace);
window.addEventListener('focusout', ({ target }) => {
  if (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) backInPlace();
});

// iPhones show how a pressed button gives way only while the page listens to touches.
document.body.addEventListener('touchstart', () => {}, { passive: true });

// A link to "#" is stopped: it is one without a target, and "#" alone would be the login page.
document.addEventListener('click', (event) => {
  if (event.target instanceof Element && event.target.closest('a[href="#"]')) event.preventDefault();
});

/** Lets the cross at the end of a field empty it. */
function bindClearIcon(icon: HTMLElement): void {
  const before = [icon.previousElementSibling, icon.previousElementSibling?.previousElementSibling];
  const field = before.find((element) => element instanceof HTMLInputElement);
  if (!field) return;
  const update = () => {
    icon.hidden = field.value === '';
  };
  update();
  // A page that comes again has its handler already.
  if (icon.onclick) return;
  field.addEventListener('input', update);
  icon.onclick = () => {
    field.value = '';
    field.focus();
    update();
  };
}
