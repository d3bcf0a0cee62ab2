import { readFileSync } from 'node:fs';
import { vi } from 'vitest';
import { $app } from '../app/app';
import { gamesOf } from '../app/GameType';
import { initTexts } from '../app/texts/texts';
import translation from '../lang/en.json';

/** The replies of the server, by the name of the request without its folder: "getTourneyDetail.php". */
type Replies = Record<string, (fields: Record<string, string>) => object | Promise<object>>;

/**
 * For tests: a page in English, with the client's own fragments and a server that answers as `replies` say, and refuses
 * all other requests.
 * `hasGameStore` is false for an edition without the web store.
 */
export async function setPage(replies: Replies = {}, hasGameStore = true): Promise<void> {
  vi.stubGlobal('BUILD_SETTINGS', { hasGameStore, cacheVersion: '' });
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit = {}) => {
    const file = /dist\/html\/.+\.html/.exec(url)?.[0];
    if (file) return new Response(readFileSync(`public/${file}`, 'utf8'));
    const reply = replies[/\w+\.php/.exec(url)?.[0] ?? ''];
    return Response.json((await reply?.(Object.fromEntries(body as URLSearchParams))) ?? { errCode: 1, errMsg: 'No.' });
  });
  initTexts({ lng: 'en', resources: { en: { translation } } });
  Object.assign($app, {
    gameTableFunc: $app.gameTableFunc ?? {},
    gameApiUrl: '/',
    getHeadUrl: String,
    pokerGameIds: gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10', 'BankerPoker', 'PokerCeme'),
    cemeGameIds: gamesOf('PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ'),
  });
  await import('../app/texts/catalogue');
  await import('../app/session/storeItems');
}

/**
 * The texts of an element as somebody reads them, pictures by their names: "A♠", "2-5", "?" for what lies face down.
 */
export function read(node: Node): string {
  if (!(node instanceof HTMLElement)) return node.textContent?.trim() ?? '';
  if (node.matches('.card, .domino')) return node.ariaLabel ?? '?';
  // The pictures of mini-games are named by their classes.
  if (node.className.startsWith('v1-mg-')) return node.className.slice('v1-mg-'.length);
  return node.hidden ? '' : [...node.childNodes].map(read).filter(Boolean).join(' ');
}
