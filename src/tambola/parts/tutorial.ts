/*
 * Leads the player through a topic's pictures and texts in one sheet laid over the page.
 * `showTutorial` builds the sheet once, and its inner `show` refills the same elements for a step,
 * while `openStep` is what the back and next buttons count from. Going past the last step opens a
 * dialog above the sheet. Closing that dialog, or tapping the cross, removes the sheet and calls
 * `closed`.
 */
import { keepFocus } from '../../app/dialogs/modal';
import { make, makeButton, write } from '../../app/pages/elements';
import { i18nTag, translate } from '../../app/texts/texts';
import { onTapWithSound, tambolaDialog } from './controls';
import { picture, setPicture } from './pictures';

/** The tutorials that are still due: a player who has just made his profile is shown around. */
export const tutorialsDue = { lobby: false, game: false };

const STEPS: Record<keyof typeof tutorialsDue, [picture: string, text: string][]> = {
  lobby: [
    [
      'tutorial_lobby',
      'Each room shows its ticket price, its pool and the time to its next round. Pick one and tap GO.',
    ],
  ],
  game: [
    ['tutorial_1', 'Buy up to 24 tickets before the round begins: quickly, by choosing them, or automatically.'],
    ['tutorial_2', 'Balls are drawn one by one. Your numbers are marked for you.'],
    ['tutorial_3', 'Be the first to complete one of the six patterns.'],
    ['tutorial_4', 'Prizes are paid at once. A full ticket is Housie, and ends the round.'],
    ['tutorial_5', 'Tickets that win with the same ball share the prize.'],
    ['tutorial_6', 'One number short at the end? Take a second chance with up to three more balls.'],
  ],
};

/** Shows a tutorial over the page, until the player has read or closed it; then calls `closed`. */
export function showTutorial(page: HTMLElement, topic: keyof typeof tutorialsDue, closed = () => {}): void {
  // The flag falls on opening, not on finishing, so a tutorial that is closed halfway is no longer
  // due.
  tutorialsDue[topic] = false;
  const steps = STEPS[topic];
  const [image, text, label] = [picture(steps[0]?.[0] ?? ''), make('p'), make('span', 'game-tut-label')];
  const [back, next] = [makeButton('tbl-btn quiet', translate('back')), makeButton('tbl-btn')];
  const cross = makeButton('tbl-round icon-cross');
  cross.ariaLabel = translate('close');
  const sheet = make('div', 'tbl-tutorial', cross, image, text, make('footer', '', back, label, next));
  Object.assign(sheet, { role: 'dialog', ariaModal: 'true', ariaLabel: translate(`${topic} tutorial`) });
  // `ariaModal` only describes the sheet to screen readers; it doesn't hold the focus, so Tab is
  // handled here.
  sheet.onkeydown = (event) => void (event.key === 'Tab' && keepFocus(event, sheet));
  label.hidden = steps.length === 1;
  let openStep = 0;

  function show(step: number): void {
    // An index past the end yields two undefined values: the lobby has only step 0, so its next
    // button calls `show(1)` and lands in the dialog.
    const [name, words] = steps[step] ?? [];
    // After the last step, the player reads where he finds the tutorial again.
    if (!name || !words) {
      const content = i18nTag('You may view the tutorial again from game settings.');
      tambolaDialog(`${topic} tutorial`, 'icon-question', { content, btnOneText: 'okay!' }, { onClose: close });
      return;
    }
    openStep = step;
    setPicture(image, name);
    write(text, translate(words));
    write(label, `${step + 1}/${steps.length}`);
    write(next, translate(step === steps.length - 1 ? 'got it!' : 'next'));
    back.hidden = step === 0;
    // Going back to the first step hides the button that was just used, so the focus moves on to
    // `next`.
    if (back.hidden) next.focus();
  }

  function close(): void {
    sheet.remove();
    closed();
  }

  onTapWithSound(back, 'tbl_menuTap', () => show(openStep - 1));
  onTapWithSound(next, 'tbl_menuTap', () => show(openStep + 1));
  onTapWithSound(cross, 'tbl_menuTap', close);
  // The sheet must be in the page before `show(0)`, since an element outside the document can't
  // take the focus.
  page.append(sheet);
  show(0);
}
