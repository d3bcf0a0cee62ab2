type Texts = Record<string, string>;

/**
 * Translates a page that stands alone: each text goes into the element whose id is its key. The `lang` of the address
 * names the language; the page stays English when there are no texts for it.
 */
export function showInLanguage(texts: { id: Texts; cn: Texts; tw: Texts }): void {
  const lang = new URLSearchParams(location.search).get('lang');
  if (lang !== 'id' && lang !== 'cn' && lang !== 'tw') return;
  document.documentElement.lang = { id: 'id', cn: 'zh-Hans', tw: 'zh-Hant' }[lang];
  for (const [id, text] of Object.entries(texts[lang])) {
    const element = document.getElementById(id);
    if (element) element.textContent = text;
  }
}
