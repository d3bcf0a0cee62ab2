import { $app } from '../app';
import { showNotice } from '../dialogs/notices';
import { localize } from '../texts/texts';

/** The fragments that were asked for, by key. */
const pages = new Map<string, Promise<HTMLElement | undefined>>();

/**
 * The first element of a page fragment, such as "dist/html/app_modal.html", with its texts filled in. It is fetched
 * once for each key and always the same element: the caller puts it where it belongs. When it can't be fetched, the
 * player gets a notice, and the result is undefined.
 */
export async function initialPage(key: string, path: string): Promise<HTMLElement | undefined> {
  const page = pages.get(key) ?? load(path);
  pages.set(key, page);
  const element = await page;
  if (!element && pages.get(key) === page) pages.delete(key);
  return element;
}

/** The markup of fragments that were fetched before anybody needed them, by path. */
const fetchedAhead = new Map<string, Promise<string>>();

/**
 * Fetches fragments that are about to be wanted. A failure is ignored: they are asked for again when they are needed.
 */
export function fetchAhead(...paths: string[]): void {
  for (const path of paths) if (!fetchedAhead.has(path)) fetchedAhead.set(path, markupOf(path));
}

/** The markup of a fragment; empty when it is gone, or does not come. */
function markupOf(path: string): Promise<string> {
  return fetch($app.gameHtmlPath + path + BUILD_SETTINGS.cacheVersion)
    .then((reply) => (reply.ok ? reply.text() : ''))
    .catch(() => '');
}

async function load(path: string): Promise<HTMLElement | undefined> {
  const template = document.createElement('template');
  template.innerHTML = (await fetchedAhead.get(path)) || (await markupOf(path));
  const element = template.content.firstElementChild;
  if (element instanceof HTMLElement) {
    localize(element);
    return element;
  }
  showNotice({ msg: 'Failed to load data. Please try again later.', class: 'warn' });
  return undefined;
}
