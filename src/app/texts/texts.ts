import { knownLanguage, type Language } from '../../lang/languages';
import type { TourneyName } from '../../wire/basics';
import type { ErrorLang, LangJson } from '../../wire/settings';
import { $app } from '../app';
import { toTitleCase, ucFirst } from '../helpers';
import { store } from '../store';

/*
 * What the player reads is looked up by a key, mostly its English wording. The texts of one language are there at a
 * time; what they lack shows as its key.
 */

/** The values to fill into a text or a page, by the names of their places. */
export type Values = Record<string, string | number>;
/**
 * How a text is written: "capitalize" gives each word a capital and makes its other letters small, while "ucfirst"
 * changes the first letter alone.
 */
export type CaseMode = 'upper' | 'lower' | 'capitalize' | 'ucfirst';

let texts: Record<string, unknown> = {};
/** The texts of the game server's error numbers, by language and number. */
let errorLang: ErrorLang['mberror'] = {};
/** The texts of the error numbers in the player's language. */
let errorTexts: Record<string, string> = {};

/** Takes the texts of a language file in place of those before. `changeLanguage` then shows them. */
export function initTexts(record: LangJson): void {
  texts = record.resources[record.lng]?.translation ?? Object.values(record.resources)[0]?.translation ?? {};
}

/** Takes the texts of the game server's error numbers, in all their languages. */
export function setErrorTexts(table: ErrorLang): void {
  errorLang = table.mberror;
  installErrorTexts(getDefaultLanguage());
}

/**
 * The text of a key. A text that is no key comes back as it is, so texts from outside may pass through, also a name of
 * digits that came as a number.
 */
export function translate(key: string | null | undefined, mode?: CaseMode): string {
  if (!key) return '';
  return inCase(lookup(key) ?? String(key), mode);
}

/** The text of a key with a capital for each word, as in titles. */
export const cap = (key: string) => translate(key, 'capitalize');
export const upper = (key: string) => translate(key, 'upper');

/**
 * The meaning of an error number such as "m3002". Where it is not `known`, it is the general text with the number in
 * it.
 */
export function getErrorText(code: string): { text: string; known: boolean } {
  const text = errorTexts[code];
  if (text) return { text, known: true };
  const general = errorTexts.m1000 ?? `${translate('errDefault')} [1000]`;
  return { text: general.replace('1000', () => code.slice(1)), known: false };
}

/** Puts values in the places "(+name+)" of a text that is shown as markup. */
export function fill(text: string, values: Values): string {
  return put(text, values, escapeHtml);
}

/** Puts values in the places of a text that is shown as text: in notices, on the canvas, in text nodes. */
export function fillPlain(text: string, values: Values): string {
  return put(text, values, String);
}

export function escapeHtml(text: string | number): string {
  return String(text).replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}

/** Markup of an element that the next `localize` fills. The key may be an outside text. */
export function i18nTag(key: string, className = ''): string {
  return `<text data-i18n="${escapeHtml(key)}" class="${escapeHtml(className)}"></text>`;
}

/** Markup of an element with the text of a key, filled at once. */
export function textTag(key: string): string {
  return `<text>${escapeHtml(translate(key))}</text>`;
}

/** Fills the elements that name a text key in `data-i18n`, the root itself included. */
export function localize(root: ParentNode = document): void {
  if (root instanceof Element && root.hasAttribute('data-i18n')) localizeElement(root);
  for (const element of root.querySelectorAll('[data-i18n]')) localizeElement(element);
}

/**
 * The language that the player has chosen. Without a choice it is Chinese if the browser's is, else English, and that
 * is stored as his choice.
 */
export function getDefaultLanguage(): Language {
  const stored = store.get('preference')?.lang;
  const code = stored ? knownLanguage(stored) : browserLanguage();
  if (code !== stored) setDefaultLanguage(code);
  return code;
}

export const isChinese = () => ['cn', 'tw'].includes(getDefaultLanguage());

/** A text that has an English and a Chinese form, such as a tournament's name, as the player reads it. */
export const nameIn = (name: Partial<TourneyName> | undefined) => String((isChinese() ? name?.Zh : name?.En) ?? '');

export function setDefaultLanguage(code: string): void {
  const stored = store.get('preference');
  store.set('preference', { ...(typeof stored === 'object' && stored), lang: knownLanguage(code) });
}

/**
 * Shows the whole page in the language whose texts `initTexts` took. It neither stores the choice nor tells the server.
 */
export function changeLanguage(code: string): void {
  document.documentElement.lang = { cn: 'zh-Hans', tw: 'zh-Hant' }[code] ?? code;
  installErrorTexts(code);
  $app.resetEnum?.();
  $app.updateMiniGameLanguage?.(code);
  localize();
}

function browserLanguage(): Language {
  const tag = navigator.language.toLowerCase();
  if (!tag.startsWith('zh')) return 'en';
  return tag.slice(3) === 'cn' ? 'cn' : 'tw';
}

function installErrorTexts(code: string): void {
  errorTexts = errorLang[code] ?? errorLang.en ?? {};
}

function lookup(key: string): string | undefined {
  const text = Object.hasOwn(texts, key) ? texts[key] : undefined;
  return typeof text === 'string' && text ? text : undefined;
}

function inCase(text: string, mode?: CaseMode): string {
  switch (mode) {
    case 'upper':
      return text.toUpperCase();
    case 'lower':
      return text.toLowerCase();
    case 'capitalize':
      return toTitleCase(text);
    case 'ucfirst':
      return ucFirst(text);
    default:
      return text;
  }
}

/** Puts values into a text. The case of a place's name does not count: a text in capitals has capitals there too. */
function put(text: string, values: Values, write: (value: string | number) => string): string {
  const byName = new Map(Object.entries(values).map(([name, value]) => [name.toLowerCase(), value]));
  return text.replace(/\(\+(\w+)\+\)/g, (place, name: string) => {
    const value = byName.get(name.toLowerCase());
    return value === undefined ? place : write(value);
  });
}

/**
 * Fills an element with the text of the key in `data-i18n`. A word in brackets before the key names an attribute that
 * gets the text instead, "[placeholder]hello"; after "[html]" the text is markup.
 */
function localizeElement(element: Element): void {
  const [, target, key = ''] =
    /^(?:\[(html|placeholder|value|src|aria-label)\])?(.*)$/s.exec(element.getAttribute('data-i18n') ?? '') ?? [];
  if (target === 'html' && lookup(key)) element.innerHTML = translate(key);
  else if (target && target !== 'html') element.setAttribute(target, translate(key));
  else element.textContent = translate(key);
}

export const translate_ex = localize;

/** Fills the texts in the element "#content". */
export function routeLoadCallback(): void {
  const content = document.querySelector('#content');
  if (content) localize(content);
}

/**
 * Adds texts from rows of the server, in the player's language. With the field "title", a row has the key as "title"
 * and the English text as "title_en".
 */
export function addResource(rows: Record<string, string>[], field: string): void {
  const language = getDefaultLanguage();
  for (const row of rows) {
    const [key, text] = [row[field], row[`${field}_${language}`]];
    if (key && text) texts[key] = text;
  }
}
