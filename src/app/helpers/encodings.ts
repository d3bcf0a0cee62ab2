import { md5 as digest } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { Bytes } from '../../wire/tableSocket';

/** A new id, which tells one login attempt from another: hex digits in five groups, the third with a 0 in front. */
export function getGuid(): string {
  const digits = Array.from(crypto.getRandomValues(new Uint8Array(32)), (byte) => (byte % 16).toString(16)).join('');
  return digits.toUpperCase().replace(/^(.{8})(.{4}).(.{3})(.{4})/, '$1-$2-0$3-$4-');
}

/** A random word: "_" and nine letters or digits. */
export const getUid = () => `_${Array.from({ length: 9 }, () => getRandNumber(0, 36).toString(36)).join('')}`;
export const rand = () => Math.random();
/** A random whole number from `low` on, one of `range` numbers. */
export const getRandNumber = (low = 1, range = 99) => low + Math.floor(Math.random() * range);

/** Whether a value is binary data, as recordings are: another player's client may send anything in place of one. */
export const isBytes = (value: unknown): value is Bytes => value instanceof ArrayBuffer || value instanceof Uint8Array;

export function ArrayBufferToBase64(buffer: ArrayBuffer | Uint8Array): string {
  let text = '';
  for (const byte of new Uint8Array(buffer)) text += String.fromCharCode(byte);
  return btoa(text);
}

/**
 * Makes a file of the MIME type `type` from Base64. The text may begin with "data:image/png;base64," or
 * "data:image/jpg;base64,".
 */
export function base64ToBlob(data: string, type = ''): Blob {
  const text = atob(data.replace(/^data:image\/(png|jpg);base64,/, ''));
  return new Blob([Uint8Array.from(text, (sign) => sign.charCodeAt(0))], { type });
}

/** Turns a text into its UTF-8 bytes and back; each byte is written as a character, and "\r\n" becomes "\n". */
export const Utf8 = {
  encode: (text: string) => String.fromCharCode(...utf8ToBytes(text.replaceAll('\r\n', '\n'))),
  decode: (bytes: string) => new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0))),
};

export const md5 = (text: string) => bytesToHex(digest(utf8ToBytes(text)));

/** Writes one part of a colour in hex, with at least two digits. */
export const rgbToHex = (part: number) => part.toString(16).padStart(2, '0');
export const getFullColorHex = (red: number, green: number, blue: number) =>
  `0x${rgbToHex(red)}${rgbToHex(green)}${rgbToHex(blue)}`;
