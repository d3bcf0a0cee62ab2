import { $app } from './app';
import { localize } from './texts';

const pages = new Map<string, Promise<HTMLElement | undefined>>();

/**
 * The first element of a page fragment, "dist/html/app_modal.html", with its texts filled in. It is fetched once for
 * each key and always the same element: the caller puts it where it belongs. Undefined: it could not be had.
 */
export function initialPage(key: string, path: string): Promise<HTMLElement | undefined> {
  const known = pages.get(key);
  if (known) return known;
  const page = load(path);
  pages.set(key, page);
  void page.then((element) => {
    if (!element && pages.get(key) === page) pages.delete(key);
  });
  return page;
}

/** The next `initialPage` of this key makes a new element. */
export function forgetPage(key: string): void {
  pages.delete(key);
}

async function load(path: string): Promise<HTMLElement | undefined> {
  try {
    const reply = await fetch($app.gameHtmlPath + path + BUILD_SETTINGS.cacheVersion);
    if (!reply.ok) return undefined;
    const template = document.createElement('template');
    template.innerHTML = await reply.text();
    const element = template.content.firstElementChild;
    if (!(element instanceof HTMLElement)) return undefined;
    localize(element);
    return element;
  } catch {
    return undefined;
  }
}
