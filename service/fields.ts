import type { Id } from '../src/wire/basics';

/** What a client sent, before anybody has looked at it. */
export type Fields = Record<string, unknown>;

/** The fields of an object that a client sent; an empty record for anything else. */
export function fieldsOf(value: unknown): Fields {
  return typeof value === 'object' && value !== null ? (value as Fields) : {};
}

/** The texts among the fields that a client sent. Other values are left out, and so is a field that came twice. */
export function textsOf(value: unknown): Record<string, string> {
  const isText = (entry: [string, unknown]): entry is [string, string] => typeof entry[1] === 'string';
  return Object.fromEntries(Object.entries(fieldsOf(value)).filter(isText));
}

/** Reads an amount or another number, from 0 on, that came as a number or as text; undefined for anything else. */
export function amountOf(value: unknown): number | undefined {
  const amount = typeof value === 'string' && /^\d{1,15}(\.\d+)?$/.test(value) ? Number(value) : value;
  return typeof amount === 'number' && Number.isFinite(amount) && amount >= 0 ? amount : undefined;
}

/** Reads a whole number below 1000, as of a seat, an emoji or a tier; undefined for anything else. */
export function wholeNumberOf(value: unknown): number | undefined {
  const number = amountOf(value);
  return number !== undefined && Number.isInteger(number) && number < 1000 ? number : undefined;
}

/** Reads an id that came as a number or as text; undefined for anything else. */
export function idOf(value: unknown): Id | undefined {
  return typeof value === 'string' || typeof value === 'number' ? value : undefined;
}

/** Reads a text, and cuts it after `longest` characters; empty for anything else. */
export function textOf(value: unknown, longest = 200): string {
  return typeof value === 'string' ? value.slice(0, longest) : '';
}

/** Reads a session's id or a table pass, as `seal` makes them. They may be longer than other texts. */
export const sealedOf = (value: unknown) => textOf(value, 5000);

/** Reads the bytes of a recording; undefined for anything else, for an empty one, and for 5 MB or more. */
export function bytesOf(value: unknown): Uint8Array | undefined {
  return value instanceof Uint8Array && value.length > 0 && value.length < 5_000_000 ? value : undefined;
}
