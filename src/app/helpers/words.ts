import type { Id } from '../../wire/basics';
import { $app } from '../app';
import { sameId } from '../ids';
import { store } from '../store';

/** The name by which the player sees another one: "♦" and the name that he has given him, or else `name`. */
export function getNickName(name: string, uid: Id, selfUid: Id): string {
  if (sameId(uid, selfUid)) return name;
  const names = $app.nickNameList ?? store.get('nickNameList') ?? {};
  const remark = Object.hasOwn(names, uid) && names[uid];
  return remark ? `♦${remark}` : name;
}

/**
 * The letters of a text, each with its marks, so that a text can be cut between two of them. A name of digits may come
 * as a number.
 */
export const lettersOf = (text: string): string[] => String(text).match(/\P{M}\p{M}*/gu) ?? [];

/** Cuts a text that is longer to so many letters, and puts two dots after them. */
export function trimText(text: string, length: number): string {
  const letters = lettersOf(text);
  return letters.length > length ? `${letters.slice(0, length).join('')}..` : text;
}

/**
 * Writes the first letter or digit of each word as a capital, and what follows in small letters: "(buy-in)" gives
 * "(Buy-in)", and "ĐIỂM" gives "Điểm". Chinese and Thai have no blanks between their words: the "QQ" in "多米诺QQ" is
 * one of its own, and keeps its capitals.
 */
export function toTitleCase(text: string): string {
  return text.replace(/[\p{L}\p{N}_]\S*/gu, (word) => {
    const [first = ''] = word;
    const rest = word.slice(first.length);
    return first.toUpperCase() + (/\p{Lo}/u.test(word) ? rest : rest.toLowerCase());
  });
}

export function ucFirst(text?: string | null): string {
  return text ? text.charAt(0).toUpperCase() + text.slice(1) : '';
}

/** Gives a capital to each word that begins with "a" to "z" or "à" to "ü", and leaves all other letters alone. */
export function ucwords(value: unknown): string {
  return String(value).replace(/(^|\s)([a-zà-ü])/g, (letter) => letter.toUpperCase());
}

export function UCase<T>(value: T): T | string {
  return typeof value === 'string' ? value.toUpperCase() : value;
}

/** An absent value stays absent. */
export function trim(value: unknown): string | null | undefined {
  return value == null ? value : String(value).trim();
}

export const ltrim = (value: unknown) => String(value).trimStart();
export const rtrim = (value: unknown) => String(value).trimEnd();
export const truncate = (text: string, length: number) => text.slice(0, length);
export const onlyLetters = (text: string) => text.toLowerCase().replace(/[^a-z]/g, '');
/** The Latin letters, digits, "," and "-" of a text, in lower case. */
export const onlyLettersNums = (text: string) => text.toLowerCase().replace(/[^a-z0-9,-]/g, '');

export function str_replace(text: string, search: string, replacement: string): string {
  return text.replaceAll(search, () => replacement);
}

export function str_replace_reg(text: string, pattern: string | RegExp, replacement: string): string {
  return text.replace(new RegExp(pattern, 'g'), replacement);
}

/** Replaces words whatever their case; lists of words are taken in pairs. */
export function str_ireplace<T extends string | string[]>(
  search: string | string[],
  replacement: string | string[],
  subject: T,
): T {
  const words = [search].flat();
  const replaceIn = (text: string) =>
    words.reduce((result, word, i) => {
      if (!word) return result;
      const instead = typeof replacement === 'string' ? replacement : (replacement[i] ?? '');
      return result.replace(new RegExp(word.replace(/[\\^$.*+?()[\]{}|/-]/g, '\\$&'), 'gi'), () => instead);
    }, text);
  return (typeof subject === 'string' ? replaceIn(subject) : subject.map(replaceIn)) as T;
}

/** Fills a text up on the left (1), the right (2) or both sides (3), the larger half on the right. */
export function pad(value: unknown, length: number, fill = ' ', side: 1 | 2 | 3 = 3): string {
  const text = String(value);
  const left = side === 1 ? length : side === 2 ? 0 : text.length + Math.floor((length - text.length) / 2);
  return text.padStart(left, fill).padEnd(length, fill);
}

export const lpad = (value: unknown, length: number, fill?: string) => pad(value, length, fill, 1);
export const rpad = (value: unknown, length: number, fill?: string) => pad(value, length, fill, 2);

/** Adds a "<br/>" before each line break that doesn't follow a ">". */
export const nl2br = (text: string) =>
  text.replace(/(>?)(\r\n|\n\r|\r|\n)/g, (found, mark) => (mark ? found : `<br/>${found}`));

/** Joins the values of a list or record to a text; the separator may be left out. */
export function implode(separator: string | object, list?: unknown): unknown {
  if (list === undefined) return implode('', separator);
  return typeof list === 'object' && list ? Object.values(list).join(String(separator)) : list;
}
