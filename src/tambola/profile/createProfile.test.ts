/*
 * Runs the profile page against prepared server replies: a name that is refused, then a request
 * that fails, then a save that has to ask once more.
 */
import { expect, it, vi } from 'vitest';
import { $app } from '../../app/app';
import { find } from '../../app/pages/elements';
import { setPage } from '../../testing/page';
import { lb_tblCreateProfile } from './createProfile';

it('a nickname is not called taken when the line fails, and is checked again before the profile is saved', async () => {
  // Unless a reply is set for one call, the empty object counts as success, so the name is free.
  const existedName = vi.fn(() => ({}));
  const setName = vi.fn(() => ({}));
  await setPage({
    'existedName.php': existedName,
    'setName.php': setName,
    'setHead.php': () => ({ files: { url: '' } }),
  });
  const hideAll = () => {};
  Object.assign($app, {
    navMenu: { hideAllNavMenu: hideAll, hideAllMainAreaTag: hideAll },
    loaded() {},
    lines: [],
    updateProfile() {},
  });
  document.body.innerHTML = '<div class="notice-container"></div><main id="mainArea"></main>';
  await lb_tblCreateProfile('1');

  const hint = () => find(document, '.hint').textContent;
  const type = (name: string) => {
    find<HTMLInputElement>(document, '#tblProfileNameBox').value = name;
    find(document, '#tblProfileNameBox').dispatchEvent(new Event('input'));
  };
  existedName.mockReturnValueOnce({ errCode: 1 });
  type('Raja');
  await vi.waitFor(() => expect(hint()).toMatch('Nickname is taken!'));

  existedName.mockImplementationOnce(() => {
    throw new TypeError('Failed to fetch');
  });
  type('Rajah');
  // The hint is emptied as soon as the request starts, so the test waits for the notice first;
  // otherwise the next check could pass before the request has failed.
  await vi.waitFor(() => expect(find(document, '.notice-container').textContent).not.toBe(''));
  expect(hint()).toBe('');

  // The failed check left the name unconfirmed, so submitting asks again, gets the default reply
  // and only then saves.
  find(document, '#tblCreateProfileBtn').click();
  await vi.waitFor(() => expect(setName).toHaveBeenCalled());
});
