import { parseAddress } from '../addresses';

/** True for what is absent, false, 0, "", "0", or without entries. */
export function isEmpty(value: unknown): boolean {
  if (typeof value === 'object' && value) return Object.keys(value).length === 0;
  return value == null || value === false || value === 0 || value === '' || value === '0';
}

/** True for what is absent, without characters or entries, and for true and false. It is false for all numbers. */
export function isEmpty2(value: unknown): boolean {
  if (typeof value === 'number') return false;
  return value == null || Object.keys(value).length === 0;
}

export const isAbsent = (value: unknown): value is undefined => value === undefined;
export const isTrue = (value: unknown): value is true => value === true;
export const isString = (value: unknown): value is string => typeof value === 'string';
export const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);

/** Whether a value is written with digits and nothing else. */
export const isInt = (value: unknown) => /^\d+$/.test(String(value));
/** Whether a value is written as a whole number above 0. */
export const isGt0 = (value: unknown) => isInt(String(value).trim()) && Number(value) > 0;

/** Whether a text has an email address in it. */
export const isEmail = (value: unknown) =>
  typeof value === 'string' && /[a-z0-9._%+-]+@[a-z0-9.-]+\.[a-z]{2,4}/i.test(value);

export function isUrl(value: unknown): boolean {
  const url = typeof value === 'string' && /^https?:\/\//i.test(value) ? parseAddress(value) : undefined;
  return url !== undefined && /^(localhost|[\w-]+(\.[\w-]+)+)$/.test(url.hostname);
}

/** The value that a text in JSON stands for; anything else stays as it is. */
export function toJson(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}

/** Whether a value is a text in JSON, or an object that can be written as one. */
export function isJson(value: unknown): boolean {
  try {
    JSON.parse(typeof value === 'string' ? value : JSON.stringify(isObject(value) ? value : undefined));
    return true;
  } catch {
    return false;
  }
}

/** Numbers and their texts count as equal. */
export function inArray(value: unknown, list: readonly unknown[]): boolean {
  return list.some((entry) => entry === value || (entry != null && value != null && String(entry) === String(value)));
}

/** Whether a value lies between two limits, themselves included. Any other number of limits is no range. */
export function inRange(value: number, [low, high, ...more]: number[]): boolean {
  return low !== undefined && high !== undefined && more.length === 0 && low <= value && value <= high;
}

/** A shallow copy of the same kind. */
export function clone<T>(value: T): T {
  if (!isObject(value)) return value;
  return Object.assign(Array.isArray(value) ? [] : Object.create(Object.getPrototypeOf(value)), value);
}

/** The sum of a list or record, whose numbers may be texts; null for anything else. */
export function array_sum(values: unknown): number | null {
  if (!isObject(values)) return null;
  return Object.values(values).reduce<number>((sum, value) => sum + (Number.parseFloat(String(value)) || 0), 0);
}

/** Whether all entries are the same. */
export const checkArrRepeatVal = (list: readonly unknown[]) => list.every((entry) => entry === list[0]);

/**
 * Whether a password has at least six characters and no spaces, and begins with letters and a digit, or with digits and
 * a letter.
 */
export const validatePassword = (text: string) => /^(?=\S{6,}$)([a-z]+\d|\d+[a-z])/i.test(text);
