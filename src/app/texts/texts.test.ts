/*
 * Checks how a text key becomes what the player reads, from lookup and letter case through
 * filled-in values to the page itself. Texts are loaded for one language at a time, and the tests
 * then read either the returned string or the DOM after it was written. The later tests cover the
 * choice of language from browser and storage, and the texts for error numbers. Storage, page and
 * English texts are set anew before each test, because the tests change them.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import {
  changeLanguage,
  fill,
  fillPlain,
  getDefaultLanguage,
  getErrorText,
  i18nTag,
  initTexts,
  localize,
  setDefaultLanguage,
  setErrorTexts,
  translate,
} from './texts';

const use = (lng: string, translation: Record<string, string>) =>
  initTexts({ lng, resources: { [lng]: { translation } } });

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '';
  // The two spellings of "buy-in" differ only in case and must not be mixed up. "a.b: c" must be
  // found as one key, though it holds a dot and a colon.
  use('en', { 'buy-in': 'buy-in', 'Buy-In': 'Top up', 'a.b: c': 'whole', none: '' });
});

// A key without a text, or with an empty one like "none", shows as itself. "constructor" would
// find an inherited member if the lookup did not keep to own keys.
it.each([
  ['Buy-In', undefined, 'Top up'],
  ['a.b: c', undefined, 'whole'],
  ['none', undefined, 'none'],
  ['Sure to logout?', 'upper', 'SURE TO LOGOUT?'],
  ['constructor', undefined, 'constructor'],
  ['buy-in', 'capitalize', 'Buy-in'],
  ['(CONFIRM) 2ND', 'capitalize', '(Confirm) 2nd'],
  ['điểm água', 'capitalize', 'Điểm Água'],
  // Latin letters beside Chinese ones keep their capitals.
  ['多米诺QQ DQQ赛事', 'capitalize', '多米诺QQ DQQ赛事'],
  ['all IN', 'ucfirst', 'All IN'],
  ['', 'ucfirst', ''],
  // The name of a club or a table may come as a number.
  [888 as unknown as string, 'capitalize', '888'],
] as const)('%s (%s) shows as %s', (key, mode, shown) => expect(translate(key, mode)).toBe(shown));

it('values come in as text, also where a text in capitals names them', () => {
  // In a replacement string `$&` stands for the matched text, so a plain `replace` would put the
  // placeholder back in.
  const name = `<img onerror="x"> $& O'Neil`;
  expect(fillPlain('(+NAME+), (+name+) (+other+)', { name })).toBe(`${name}, ${name} (+other+)`);
  document.body.innerHTML = fill('<b>(+name+)</b>', { name });
  expect(document.body.querySelector('b')?.textContent).toBe(name);
  expect(document.querySelector('img')).toBeNull();
});

it('the page speaks the new language', () => {
  document.body.innerHTML = `
    <p data-i18n="hello">old</p><input data-i18n="[placeholder]hello"><img data-i18n="[src]logo.png">
    <div data-i18n="[html]bold"></div>`;
  use('id', { hello: 'halo', 'logo.png': 'logo-id.png', bold: '<b>tebal</b>' });
  changeLanguage('id');
  expect(document.querySelector('p')?.textContent).toBe('halo');
  expect(document.querySelector('input')?.getAttribute('placeholder')).toBe('halo');
  expect(document.querySelector('img')?.getAttribute('src')).toBe('logo-id.png');
  expect(document.querySelector('div b')?.textContent).toBe('tebal');
});

// The message has to survive twice: when the tag is written and when `localize` reads it back,
// where a leading "[html]" could pass for the prefix that sets markup.
it.each(['"><img src=x>', '[html]<img src=x>', '<img src=x>'])('a server message stays text: %s', (message) => {
  document.body.innerHTML = i18nTag(message, 'red');
  localize();
  expect(document.querySelector('img')).toBeNull();
  expect(document.querySelector('.red')?.textContent).toContain('<img src=x>');
});

// Partners may write "vn" for Vietnamese. A stored choice that is no language gives English.
it.each([
  ['zh-CN', undefined, 'cn'],
  ['zh-HK', undefined, 'tw'],
  ['zh', undefined, 'tw'],
  ['fr-FR', undefined, 'en'],
  ['fr-FR', 'id', 'id'],
  ['zh-CN', '../x', 'en'],
  ['en-US', 'VN', 'vi'],
  ['en-US', 5, 'en'],
])('a %s browser with the choice %s gets %s', (browser, choice, code) => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(browser);
  localStorage.setItem('preference', JSON.stringify({ lang: choice, gameSFX: false }));
  expect(getDefaultLanguage()).toBe(code);
  // The code found is written back, and the other preferences stay.
  expect(JSON.parse(localStorage.getItem('preference') ?? '')).toEqual({ lang: code, gameSFX: false });
});

it('error numbers have a text in every language', () => {
  setDefaultLanguage('en');
  // The text of "m1000" is the general one, for numbers that have none of their own.
  setErrorTexts({ mberror: { en: { m1000: 'Oh. [1000]', m3002: 'No funds. [3002]' }, cn: { m1000: '哦。[1000]' } } });
  expect(getErrorText('m3002')).toEqual({ text: 'No funds. [3002]', known: true });
  expect(getErrorText('m3015')).toEqual({ text: 'Oh. [3015]', known: false });
  changeLanguage('cn');
  // Chinese has no m3002, so its own general text comes before the English one, with 1000 replaced
  // by 3002.
  expect(getErrorText('m3002').text).toBe('哦。[3002]');
  changeLanguage('ko');
  expect(getErrorText('m3002').text).toBe('No funds. [3002]');
});
