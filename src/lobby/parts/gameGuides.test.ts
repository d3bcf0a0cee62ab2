import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { gameGuides } from './gameGuides';

vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '' });
await import('../../app/settings');
await import('../../app/texts/catalogue');
$app.gameHtmlPath = '/';
vi.stubGlobal('fetch', async (url: string) => new Response(readFileSync(`public${url}`, 'utf8')));

const [long, short] = ['Full House, Flush', 'Flush, Full House'];

test.each([
  ["HOLD'EM", long],
  ["AOF HOLD'EM", long],
  ['OMAHA', long],
  ["6+ HOLD'EM", short],
  ['AOF 6+', short],
  ['BANKER POKER', long],
])('there is a guide to %s, where the better hand comes first: %s', async (game, order) => {
  const root = document.createElement('div');
  gameGuides(root).selectNav(0);
  [...root.querySelectorAll<HTMLElement>('li button')]
    .find(({ textContent }) => textContent?.startsWith(`${game} `))
    ?.click();
  const ranks = () => [...root.querySelectorAll('.hand-ranks b')].map(({ textContent }) => textContent);
  await vi.waitFor(() => expect(ranks().slice(3, 5).join(', ')).toBe(order));
});
