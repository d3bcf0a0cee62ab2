type Texts = Record<string, string>;

/** Puts the elements of a page that stands alone, by id, into the language of its address. The page itself is English. */
export function showInLanguage(texts: { id: Texts; cn: Texts; tw: Texts }): void {
  const lang = new URLSearchParams(location.search).get('lang');
  if (lang !== 'id' && lang !== 'cn' && lang !== 'tw') return;
  document.documentElement.lang = { id: 'id', cn: 'zh-Hans', tw: 'zh-Hant' }[lang];
  for (const [id, text] of Object.entries(texts[lang])) {
    const element = document.getElementById(id);
    if (element) element.textContent = text;
  }
}
