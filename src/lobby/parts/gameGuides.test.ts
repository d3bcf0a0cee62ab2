import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { gameGuides } from './gameGuides';

vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '' });
await import('../../app/settings');
await import('../../app/texts/catalogue');
$app.gameHtmlPath = '/';
vi.stubGlobal('fetch', async (url: string) => new Response(readFileSync(`public${url}`, 'utf8')));

/** The fourth and fifth best hand, with all 52 cards and with the short deck of the 6+ games. */
const [FULL_DECK, SHORT_DECK] = ['Full House, Flush', 'Flush, Full House'];

test.each([
  ["HOLD'EM", FULL_DECK],
  ["AOF HOLD'EM", FULL_DECK],
  ['OMAHA', FULL_DECK],
  ["6+ HOLD'EM", SHORT_DECK],
  ['AOF 6+', SHORT_DECK],
  ['BANKER POKER', FULL_DECK],
])('there is a guide to %s, which ranks these hands in the order %s', async (game, order) => {
  const root = document.createElement('div');
  // Opens the first guide, above which the menu leads to the others.
  gameGuides(root).selectNav(0);
  [...root.querySelectorAll<HTMLElement>('li button')]
    .find(({ textContent }) => textContent?.startsWith(`${game} `))
    ?.click();
  const ranks = () => [...root.querySelectorAll('.hand-ranks b')].map(({ textContent }) => textContent);
  await vi.waitFor(() => expect(ranks().slice(3, 5).join(', ')).toBe(order));
});
