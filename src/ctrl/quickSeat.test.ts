/*
 * Clicks through the three linked lists of the quick seat choice, with a fixed reply in place of
 * the service. It checks what each list offers, what is kept on `$app`, and that a new stake
 * discards the choices below it.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../app/app';

/** A number of players, "6", with the speeds at which such a table is played. */
const players = (name: string, ...speeds: string[]) => ({ name, speed: speeds.map((speed) => ({ name: speed })) });
const tables = [
  { name: '1/2', players: [players('6', 'regular', 'turbo'), players('9', 'regular')] },
  { name: '5/10', players: [players('2', 'regular')] },
];
// The reply reads `tables` only when it is asked for, which happens inside the test.
vi.mock('../app/requests', () => ({ ajaxJsonp: async () => ({ tables }) }));
await import('./quickSeat');

test('a stake offers its numbers of players, and these their speeds; another stake empties the choices below', async () => {
  document.body.innerHTML = '<div id="qsBlinds"></div><div id="qsPlayers"></div><div id="qsSpeed"></div>';
  /** The entries of the three lists: stakes, numbers of players, speeds. */
  const shown = () =>
    [...document.body.children].map(({ children }) => [...children].map(({ textContent }) => textContent));
  const press = (name: string) => document.querySelector<HTMLElement>(`[name="${name}"]`)?.click();

  await $app.setQuickSeat();
  expect(shown()).toEqual([['1/2', '5/10'], [], []]);
  press('1/2');
  press('6');
  press('turbo');
  expect(shown()).toEqual([
    ['1/2', '5/10'],
    ['6 Players', '9 Players'],
    ['regular', 'turbo'],
  ]);
  // The bare name '6' is kept; ' Players' belongs to the button's text alone.
  expect([$app.currentQSName, $app.currentQSPlayer, $app.currentQSSpeed]).toEqual(['1/2', '6', 'turbo']);
  press('5/10');
  expect(shown().slice(1)).toEqual([['2 Players'], []]);
  // The marks on '6' and 'turbo' went with their buttons, which were replaced or removed.
  expect([...document.querySelectorAll('.active')].map(({ textContent }) => textContent)).toEqual(['5/10']);
});
