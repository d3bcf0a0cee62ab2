/*
 * Runs the shared dialogs on the real markup of `app_modal.html`, which a stubbed `fetch` reads
 * from disk, and checks who hears of each way a dialog can end. The dialogs are made once and stay
 * in the page for all tests, so a test must not leave one open for the next. Closing waits for an
 * animation, so the tests run the fake timers before they look at what follows it.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { DlgCallbacks, DlgOptions } from '../contracts/libraries';
import { createScope } from '../scope';
import { hideDlgOther, iniDialogs, showDlgOther, yesnoBox } from './dialogs';

const part = (selector: string) => document.querySelector(`#dlg-other ${selector}`) as HTMLElement;
/**
 * The dialog closes only if the container itself is the target, and it listens for `mousedown`, so
 * `click()` would not do.
 */
const tapOutside = () => part('.modal-container').dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
/**
 * The first click removes the showing at once, before any timer runs, so the second finds none and
 * tells nobody.
 */
const tapTwice = () => {
  part('.btn-one').click();
  part('.btn-one').click();
};
const press = (key: string) => part('.modal-body').dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));

beforeAll(async () => {
  vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '?1' });
  // A body can be read only once, so each call gets a fresh response.
  vi.stubGlobal('fetch', async () => new Response(readFileSync('public/dist/html/app_modal.html', 'utf8')));
  await iniDialogs();
});
// No animation ever reports its end here: dialogs must close all the same.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// Each case: what happens to a dialog, its options, the act itself, and the callbacks that hear of it.
test.each<[string, DlgOptions, () => unknown, string]>([
  ['the right button', { btnClass: 'twoButtons' }, () => part('.btn-right').click(), 'btnRightClick onClose'],
  ['the left button', { btnClass: 'twoButtons' }, () => part('.btn-left').click(), 'btnLeftClick'],
  ['the only button', { btnClass: 'oneButtons' }, () => part('.btn-one').click(), 'btnOneClick onClose'],
  ['the cross', { btnClass: 'twoButtons' }, () => part('.icon-cross').click(), 'onClose'],
  ['a tap outside', {}, tapOutside, 'onClose'],
  ['a tap outside a question', { btnClass: 'twoButtons' }, tapOutside, ''],
  ['Escape', { btnClass: 'twoButtons' }, () => press('Escape'), 'onClose'],
  ['a tap outside a top-up', { btnClass: 'oneButtons', btnOneText: 'TOP-UP' }, tapOutside, ''],
  ['a tap outside a report', { btnClass: 'twoButtons', reportPlayerSection: true }, tapOutside, 'onClose'],
  ['a tap outside what must be read', { overlayClose: false, reportPlayerSection: true }, tapOutside, ''],
  ['two quick taps', { btnClass: 'oneButtons' }, tapTwice, 'btnOneClick onClose'],
  ['the page itself', {}, () => hideDlgOther(), 'onClosedByApp'],
  ['the next dialog', {}, () => showDlgOther(), 'onClosedByApp'],
])('%s', async (_, options, act, expected) => {
  const told: string[] = [];
  const names = ['btnLeftClick', 'btnRightClick', 'btnOneClick', 'onClose', 'onClosedByApp'] as const;
  // Each callback notes its own name, so the order counts too: the right button must give
  // "btnRightClick onClose".
  const callbacks = Object.fromEntries(names.map((name) => [name, () => told.push(name)])) as DlgCallbacks;
  showDlgOther(options, callbacks);
  await vi.runAllTimersAsync();
  act();
  await vi.runAllTimersAsync();
  // This must come before the clean-up below, which adds "onClosedByApp" when the dialog is still
  // open.
  expect(told.join(' ')).toBe(expected);
  if (!expected) expect(document.querySelector('#dlg-other')).toHaveProperty('hidden', false);
  hideDlgOther();
  await vi.runAllTimersAsync();
});

test('a question that another one replaces is answered with nothing, and markup shows as text', async () => {
  const first = yesnoBox('Sure to logout?');
  const second = yesnoBox('"><img src=x>');
  // No timers need to run for this: the second question tells the first one's `onClosedByApp`
  // before it waits for the dialog to leave.
  expect(await first).toBeUndefined();
  await vi.runAllTimersAsync();
  const dialog = document.querySelector('#dlg-confirm') as HTMLElement;
  expect(dialog.querySelector('img')).toBeNull();
  expect(dialog.querySelector('.modal-body')?.textContent).toBe('"><img src=x>');
  (dialog.querySelector('.btn-right') as HTMLElement).click();
  await vi.runAllTimersAsync();
  expect(await second).toBe(true);
});

test('a question ends with the table that asks, and never takes along that of another', async () => {
  const [table, other] = [createScope(), createScope()];
  const dialog = document.querySelector('#dlg-confirm');
  const first = yesnoBox('Leave the first?', 'leave table', table);
  const second = yesnoBox('Leave the second?', 'leave table', other);
  await vi.runAllTimersAsync();
  // The first question was answered when the second replaced it, so its scope no longer hides the
  // dialog.
  table.close();
  await vi.runAllTimersAsync();
  expect([await first, dialog]).toEqual([undefined, expect.objectContaining({ hidden: false })]);
  other.close();
  // The answer comes before the animation ends; only the check of `hidden` needs the timers.
  expect(await second).toBeUndefined();
  await vi.runAllTimersAsync();
  expect(dialog).toHaveProperty('hidden', true);
});
