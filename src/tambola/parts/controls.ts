import { tabs as plainTabs } from '../../account/parts/tabs';
import { $app } from '../../app/app';
import type { DlgCallbacks, DlgOptions } from '../../app/contracts/libraries';
import { showDlgOther } from '../../app/dialogs/dialogs';
import { withProgress } from '../../app/dialogs/progress';
import { makeButton } from '../../app/pages/elements';
import { i18nTag } from '../../app/texts/texts';
import { fragment } from './page';

export function onTapWithSound(element: HTMLElement, sound: string, act: () => unknown): void {
  element.onclick = () => {
    $app.playSound(sound);
    act();
  };
}

/**
 * Makes tabs with a sound, of which the first is open. The function that it returns opens another one. `opened` is
 * called with the name of each tab that opens.
 */
export function tabs(bar: HTMLElement, panes: HTMLElement, sound: string, opened?: (name: string) => void) {
  const choose = plainTabs(bar, panes, (name) => {
    $app.playSound(sound);
    opened?.(name);
  });
  function open(name: string): void {
    choose(name);
    opened?.(name);
  }
  open(bar.querySelector('button')?.value ?? '');
  return open;
}

/**
 * Numbered buttons for a list of up to six pages with `size` items each; `draw` gets the items of the open page. The
 * function that it returns takes a new list.
 */
export function pager<T>(bar: HTMLElement, size: number, draw: (items: T[]) => void) {
  let items: T[] = [];
  let openPage = 0;
  const buttons = Array.from({ length: 6 }, (_, page) => {
    const tab = makeButton('', String(page + 1));
    onTapWithSound(tab, 'tbl_toggleSwitch', () => show(items, page));
    return tab;
  });
  bar.prepend(...buttons);

  function show(all: T[], page = openPage): void {
    items = all;
    openPage = page * size < all.length ? page : 0;
    for (const [index, tab] of buttons.entries()) {
      tab.hidden = index * size >= all.length;
      tab.ariaPressed = String(index === openPage);
    }
    draw(all.slice(openPage * size, (openPage + 1) * size));
  }
  show([]);
  return show;
}

export function tambolaDialog(title: string, icon: string, options: DlgOptions, callbacks?: DlgCallbacks): void {
  const look = { title, isTambola: true, tambolaHeaderIcon: icon };
  void showDlgOther({ ...look, btnClass: 'oneButtons', btnOneText: 'close', ...options }, callbacks);
}

/** Shows a fragment of markup in the dialog of tambola; `build` fills it first. */
export async function fragmentDialog(
  title: string,
  icon: string,
  name: string,
  build: (content: HTMLElement) => unknown,
): Promise<void> {
  const address = location.hash;
  const content = await withProgress(fragment(name));
  if (!content) return;
  await build(content);
  if (location.hash === address)
    tambolaDialog(title, icon, {}, { before: ({ body }) => body.replaceChildren(content) });
}

/** `labels` can replace "cancel" and "ok" on the two buttons. */
export function askToLeave(title: string, icon: string, question: string, labels: DlgOptions, leave: () => void): void {
  tambolaDialog(
    title,
    icon,
    { ...labels, content: i18nTag(question), btnClass: 'twoButtons' },
    { btnRightClick: leave },
  );
}
