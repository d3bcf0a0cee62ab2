/*
 * Drives whole account forms against made-up server replies, from the opened route to the address
 * or notice that results. `open` prepares the replies, the shell and the document before it calls
 * the route; the test then fills in the fields and waits for `submit`. One answer function serves
 * whichever form is sent, so it can also change the address while the request is under way.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import type { Routes } from '../app/contracts/lobby';
import { iniDialogs } from '../app/dialogs/dialogs';
import { find } from '../app/pages/elements';
import { read, setPage } from '../testing/page';
import { storeUser } from '../testing/user';
import type { UserInfo } from '../wire/records';

vi.mock('./photo/cropper', () => ({ cropper: () => ({ cut: async () => new Blob(['photo']), clear() {} }) }));

/** Opens a page of the account. `answer` is what the server answers to its form. */
async function open(name: keyof Routes, answer: () => object): Promise<void> {
  const forms = ['setName.php', 'setHead.php', 'uploadHead.php', 'createSelfClub.php', 'sendPWD.php'];
  await setPage(Object.fromEntries(forms.map((form) => [form, answer])), false);
  const nothing = () => {};
  // Routes that are already registered are kept, because a module that is imported again doesn't
  // run again. The proxy gives a function that does nothing for whatever name a page calls on
  // `navMenu`.
  Object.assign($app, {
    routes: $app.routes ?? {},
    loaded: nothing,
    navMenu: new Proxy({}, { get: () => nothing }),
    clubInfo: { startClubInfoInterval: nothing },
  });
  storeUser({ userInfo: { name: 'Player' } as UserInfo });
  document.body.innerHTML = '<div class="notice-container"></div><main id="mainArea"></main>';
  await Promise.all([iniDialogs(), import('../app/session/player'), import('./pages')]);
  location.hash = `#/${name}`;
  await ($app.routes[name] as () => Promise<void>)();
}

/** Submits the page's form, and waits until its answer has had its effect. */
const submit = () => find<HTMLFormElement>(document, 'form').onsubmit?.(new SubmitEvent('submit'));

// A tournament that begins takes the player to its table while his form is on its way.
test.each<[page: keyof Routes, next: string]>([
  ['update_profile', '#/profile'],
  ['display_photo', '#/profile'],
  ['update_head', '#/profile'],
  ['create_club', '#/gamelist/1'],
  ['fbregist', '#/gamelist/1'],
])('the form of %s leads on to %s, but not away from a table', async (page, next) => {
  for (const [address, last] of [
    [`#/${page}`, next],
    ['#/gametable', '#/gametable'],
  ] as const) {
    // The address changes before the reply is back. `fbregist` finds its own screen in the first
    // round and goes on to `#/gamelist/1`; in the second it finds another and leaves the address
    // alone.
    await open(page, () => {
      location.hash = address;
      return { files: { url: 'photo.png' } };
    });
    // File inputs are left out, since setting their value to a text throws. The boxes are ticked
    // because `fbregist` isn't sent without consent.
    for (const field of document.querySelectorAll<HTMLInputElement>('form input:not([type="file"])')) {
      field.value = 'Newcomer';
      field.checked = true;
    }
    // The handler is called directly, as a dispatched event would give no promise to wait for.
    await submit();
    // Only the club's founder has a note to close.
    find(document, '#dlg-other .icon-cross').click();
    await new Promise((resolve) => setTimeout(resolve));
    expect(location.hash).toBe(last);
  }
});

test('a player whose password was reset by e-mail reads so from a terse server too, and gets a new captcha', async () => {
  await open('reset_pswd', () => ({}));
  find(document, '#resetPwTabsEmail').click();
  find<HTMLInputElement>(document, '#resetPwEmail').value = 'player@example.com';
  const [captcha, picture] = [
    find<HTMLInputElement>(document, '#resetPwCaptcha'),
    find<HTMLImageElement>(document, '#resetPwCaptchaImg'),
  ];
  captcha.value = '1234';
  // Emptied, so that `captcha.php` in the address below can only come from the picture asked for
  // after the reply.
  picture.src = '';
  await submit();
  expect(read(find(document, '.notice.success'))).toBe('Your account password has been successfully changed!');
  expect([captcha.value, picture.src]).toEqual(['', expect.stringContaining('captcha.php')]);
});
