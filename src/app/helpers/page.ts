import { con } from '../log';

export function disable(elements: Iterable<Element>, isOff: boolean): void {
  for (const element of elements) (element as HTMLButtonElement).disabled = isOff;
}

/** The markup of the first element, itself included. */
export function outerHtml(elements: Iterable<Element>): string | undefined {
  const [first] = elements;
  return first?.outerHTML;
}

/** A value of the address's query; empty when it has none of this name. */
export const getVarByName = (name: string) => new URLSearchParams(location.search).get(name) ?? '';
/** The route of the page, which stands behind the "#" of the address; "/" where there is none. */
export const getRoute = () => location.href.split('#').slice(1).pop() ?? '/';

export function getCookie(name: string): string | undefined {
  const start = `${encodeURIComponent(name)}=`;
  const cookie = document.cookie.split('; ').find((entry) => entry.startsWith(start));
  return cookie && decodeURIComponent(cookie.slice(start.length));
}

export function setCookie(name: string, value: string, days?: number, path = '/', domain?: string, secure?: boolean) {
  const parts = [`${encodeURIComponent(name)}=${encodeURIComponent(value)}`, `path=${path}`];
  if (days !== undefined) parts.push(`expires=${new Date(Date.now() + days * 86_400_000).toUTCString()}`);
  if (domain) parts.push(`domain=${domain}`);
  if (secure) parts.push('secure');
  // biome-ignore lint/suspicious/noDocumentCookie: the only form that every browser has
  document.cookie = parts.join('; ');
}

export const deleteCookie = (name: string, path?: string, domain?: string) =>
  setCookie(name, '', -20_000, path, domain);

/** The style rule of a selector; "delete" takes it out of its sheet. */
export function getCSSRule(selector: string, action?: 'delete'): CSSStyleRule | undefined {
  for (const sheet of document.styleSheets) {
    for (const [i, rule] of rulesOf(sheet).entries()) {
      if (rule.selectorText?.toLowerCase() !== selector.toLowerCase()) continue;
      if (action === 'delete') sheet.deleteRule(i);
      return rule;
    }
  }
  return undefined;
}

export const killCSSRule = (selector: string) => getCSSRule(selector, 'delete');

export function addCSSRule(selector: string): CSSStyleRule | undefined {
  if (!getCSSRule(selector)) document.styleSheets[0]?.insertRule(`${selector} {}`, 0);
  return getCSSRule(selector);
}

/**
 * The look of an element, as the style sheets and the element itself say it. Where two rules differ, the later one
 * counts, however specific the other is.
 */
export function getCss(element: HTMLElement): Record<string, string> {
  const styles = [...document.styleSheets]
    .flatMap(rulesOf)
    .filter((rule) => rule.selectorText && element.matches(rule.selectorText))
    .map((rule) => rule.style);
  const look: Record<string, string> = {};
  for (const style of [...styles, element.style]) {
    for (const name of style) look[name] = style.getPropertyValue(name);
  }
  return look;
}

/** The rules of a style sheet. Those of other hosts may not be read. */
function rulesOf(sheet: CSSStyleSheet): CSSStyleRule[] {
  try {
    return [...sheet.cssRules] as CSSStyleRule[];
  } catch {
    return [];
  }
}

const setCursor = (cursor: string) => {
  document.body.style.cursor = cursor;
};
export const cursor_wait = () => setCursor('wait');
export const cursor_clear = () => setCursor('default');

/** Keeps the footer at the bottom of the window when the page is shorter. */
export function positionFooter(): void {
  const footer = document.querySelector<HTMLElement>('#footer');
  if (!footer) return;
  footer.style.position = '';
  if (document.body.scrollHeight < innerHeight) Object.assign(footer.style, { position: 'absolute', bottom: '0' });
}

/** Writes a value to the console a moment later, when the build settings ask for it. */
export const cmd = (value: unknown) => setTimeout(con, 50, value);

/** Shows our own markup in a debug build, if the page has an element `.LightBox` for it. */
export function showDebug(markup: string): void {
  const box = document.querySelector<HTMLElement>('.LightBox');
  const content = box?.querySelector('section div');
  if (!globalThis.BUILD_SETTINGS?.debug || !box || !content) return;
  content.innerHTML = markup;
  box.style.display = 'block';
  box.animate?.({ opacity: [0, 1] }, 300);
}

/** How the window was opened: 0 by the player, 1 by another window, 2 by one that another had opened. */
export function getWindowLayer(): 0 | 1 | 2 {
  const opener: Window | null = window.opener;
  if (!opener) return 0;
  return opener.opener ? 2 : 1;
}
