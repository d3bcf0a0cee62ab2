import type { Id } from '../src/wire/basics';

/** What a client sent, before anybody has looked at it. */
export type Fields = Record<string, unknown>;

/** The fields of a record that a client sent; of anything else there are none. */
export function fieldsOf(value: unknown): Fields {
  return typeof value === 'object' && value !== null ? (value as Fields) : {};
}

/** The texts of a form, or of a record in it. A field that came twice is none. */
export function textsOf(value: unknown): Record<string, string> {
  const isText = (entry: [string, unknown]): entry is [string, string] => typeof entry[1] === 'string';
  return Object.fromEntries(Object.entries(fieldsOf(value)).filter(isText));
}

/** An amount as a number or as text; anything else is none. */
export function amountOf(value: unknown): number | undefined {
  const amount = typeof value === 'string' && /^\d{1,15}(\.\d+)?$/.test(value) ? Number(value) : value;
  return typeof amount === 'number' && Number.isFinite(amount) && amount >= 0 ? amount : undefined;
}

/** A small whole number: a seat, an emoji, a tier. */
export function indexOf(value: unknown): number | undefined {
  const index = amountOf(value);
  return index !== undefined && Number.isInteger(index) && index < 1000 ? index : undefined;
}

/** An id as a number or as text; anything else is none. */
export function idOf(value: unknown): Id | undefined {
  return typeof value === 'string' || typeof value === 'number' ? value : undefined;
}

/** A text, cut at `longest`; anything else is an empty one. */
export function textOf(value: unknown, longest = 200): string {
  return typeof value === 'string' ? value.slice(0, longest) : '';
}

/** A session or a table pass. The player's name is in it, and may be long. */
export const sealedOf = (value: unknown) => textOf(value, 5000);

/** A recording, if it is one and not too long. */
export function bytesOf(value: unknown): Uint8Array | undefined {
  return value instanceof Uint8Array && value.length > 0 && value.length < 5_000_000 ? value : undefined;
}
