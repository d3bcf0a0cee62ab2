/*
 * Follows a newcomer from the opened profile page to the address he ends at, and records in `sent`
 * what the server is asked to save, in order. `setShell` loads the modules that register the route
 * and the logins, and gives them an empty document. The tests differ in when the photos arrive:
 * not at all, only at a second request, or for a partner's player who has tables to return to.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import { GameType } from '../app/GameType';
import { find } from '../app/pages/elements';
import { store } from '../app/store';
import { setPage } from '../testing/page';
import type { LoginReply } from '../wire/http/session';

/** Opens the document in which the page appears, with as much of the shell as it needs. */
async function setShell(): Promise<void> {
  await Promise.all([import('../app/session/login'), import('../app/session/player'), import('./initProfile')]);
  const nothing = () => {};
  Object.assign($app, {
    navMenu: { hideAllNavMenu: nothing, hideAllMainAreaTag: nothing },
    loaded: nothing,
    getUserPreferencesSettings: nothing,
    extendSession: nothing,
  });
  document.body.innerHTML = '<main id="mainArea"></main>';
}

/**
 * Returns before the saving is over, so the tests wait for its effects themselves.
 */
const create = () => find(document, 'form').dispatchEvent(new Event('submit'));

test('a newcomer whose photos never come gets his profile without one at the second try', async () => {
  const sent: object[] = [];
  // `push` returns the new length, which is at least 1, so `&& {}` makes each answer an empty
  // object.
  await setPage({
    'setPreferences.php': ({ avatar }) => sent.push({ avatar }) && {},
    'setName.php': ({ name }) => sent.push({ name }) && {},
  });
  await setShell();
  location.hash = '#/init_profile';
  await $app.routes.init_profile?.();
  find<HTMLInputElement>(document, '#nameBox').value = 'Newcomer';
  create();
  // The first try must have ended by now: `onSubmit` ignores a second one while the first is
  // running. It saves nothing and only sets `lacksPhotos`, which lets the next try go through with
  // `avatar` 0.
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(sent).toEqual([]);
  create();
  await vi.waitFor(() => expect(location.hash).toBe('#/gamelist/1'));
  expect(sent).toEqual([{ avatar: '0' }, { name: 'Newcomer' }]);
});

test('a newcomer whose photos fail to come gets them when he creates his profile', async () => {
  const sent: object[] = [];
  let refuse = () => {};
  const refusal = new Promise<object>((resolve) => {
    refuse = () => resolve({ errCode: 1 });
  });
  // The first request takes the refusal, which stays pending until `refuse` is called; the second
  // takes the two photos.
  const lists = [refusal, { items: [{ id: 4 }, { id: 5, default: 1 }] }];
  await setPage({
    'getProductList.php': () => lists.shift() ?? {},
    'setPreferences.php': ({ avatar }) => sent.push({ avatar }) && {},
    'setName.php': ({ name }) => sent.push({ name }) && {},
  });
  await setShell();
  location.hash = '#/init_profile';
  // Not awaited yet, since the route itself waits for the pending photos.
  const visit = $app.routes.init_profile?.();
  await vi.waitFor(() => expect(lists).toHaveLength(1));
  find<HTMLInputElement>(document, '#nameBox').value = 'Newcomer';
  create();
  refuse();
  await visit;
  await new Promise((resolve) => setTimeout(resolve));
  // One list is left, so the form waited for the request of the page instead of sending another.
  expect([lists.length, sent]).toEqual([1, []]);

  // The second call is dropped while the first is sending, hence one photo and one name below.
  // Photo 5 is chosen because its `default` is set.
  create();
  create();
  await vi.waitFor(() => expect(location.hash).toBe('#/gamelist/1'));
  expect(sent).toEqual([{ avatar: '5' }, { name: 'Newcomer' }]);
});

test("a partner's newcomer who goes back finds his tables once his profile is made, and then makes no other", async () => {
  await setPage(
    {
      'getInfo.php': () => ({ user: { id: 7 } }),
      'setHead.php': () => ({ files: { url: '' } }),
      'setName.php': () => ({}),
    },
    false,
  );
  await setShell();
  const table = { tableId: 5, clubId: 3, gid: GameType.Holdem1 };
  const user = { userID: 7, iniClubID: 3, hasHead: 0 };
  const launch = { reply: { sid: 'u-1', user, returnTables: [table] } as unknown as LoginReply };
  // The same object is passed to `partnerLogin`, so what `save` changes in its reply counts at the
  // next login.
  $app.partnerLaunch = launch;

  // Until the profile is saved, `hasHead` stays 0, and a repeated login leads to this page again.
  for (let visit = 0; visit < 2; visit++) {
    location.hash = '#/';
    await $app.partnerLogin(launch);
    expect(location.hash).toBe('#/init_profile');
  }
  await $app.routes.init_profile?.();
  find<HTMLInputElement>(document, '#nameBox').value = 'Newcomer';
  create();
  await vi.waitFor(() => expect(location.hash).toBe('#/gametable'));
  expect(store.get('gameTable')).toEqual([table]);

  // Saving has set `hasHead` to 1 and removed `returnTables` from the reply, so this login leads
  // to neither the profile nor the table.
  await $app.partnerLogin(launch);
  expect(location.hash).toBe('#/gamelist/3');
});
