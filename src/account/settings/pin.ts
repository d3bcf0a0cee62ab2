import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { finder } from '../../app/pages/elements';
import { NOT_AVAILABLE } from '../../app/texts/numberedKeys';
import { writeCopyrightLine } from '../parts/form';
import { openFormPage } from '../parts/formPage';

/** The page with a pad for a PIN of six digits. No server takes one yet, and whoever submits it reads so. */
export async function lb_verifypin(): Promise<void> {
  const path = 'dist/html/lobby_verifypin.html';
  const page = await openFormPage({ key: 'verifyPin', path, title: 'security validation', build });
  if (!page) return;
  page.scope.listen<KeyboardEvent>(window, 'keydown', ({ key }) => page.view.press(key));
  page.scope.add(page.view.clear);
}

function build(root: HTMLElement) {
  const find = finder(root);
  const boxes = [...root.querySelectorAll('.number-box')];
  let pin = '';

  function show(next: string): void {
    pin = next.slice(0, boxes.length);
    for (const [index, box] of boxes.entries()) box.textContent = index < pin.length ? '•' : '';
  }
  function press(key: string): void {
    if (key === 'Backspace') show(pin.slice(0, -1));
    else if (/^\d$/.test(key)) show(pin + key);
  }

  writeCopyrightLine(root);
  for (const key of root.querySelectorAll<HTMLElement>('[num]'))
    key.onclick = () => press(key.getAttribute('num') ?? '');
  find('.backspace-box').onclick = () => press('Backspace');
  // With `true` the player is asked first; "verifyPin" tells the service from which page he logs out.
  find('.pin-logout').onclick = () => $app.logout(true, 'verifyPin');
  find('.pin-submit').onclick = () => showNotice({ msg: NOT_AVAILABLE, class: 'warn' });
  return { press, clear: () => show('') };
}
