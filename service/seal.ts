import { createHmac, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';

/**
 * The kinds of sealed texts, which players carry with them so that a restarted service knows them again. Anybody can read
 * such a text; only a service with the same key can have written it.
 */
type Kind = 'session' | 'table pass';

/** Seals a text. The result is different each time, also for the same text. */
export function seal(kind: Kind, text: string): string {
  const words = `${randomUUID()}.${Buffer.from(text).toString('base64url')}`;
  return `${words}.${signature(kind, words)}`;
}

/** The text that was sealed as this kind, or undefined. */
export function unseal(kind: Kind, sealed: string): string | undefined {
  const end = sealed.lastIndexOf('.');
  const words = sealed.slice(0, Math.max(end, 0));
  const [own, sent] = [signature(kind, words), sealed.slice(end + 1)].map((text) => Buffer.from(text));
  if (!own || !sent || own.length !== sent.length || !timingSafeEqual(own, sent)) return undefined;
  return Buffer.from(words.split('.')[1] ?? '', 'base64url').toString();
}

const signature = (kind: Kind, words: string) =>
  createHmac('sha256', ownKey()).update(`${kind} ${words}`).digest('base64url');

let key: string | undefined;

/** The key of this machine, made at the first start. Vite hands out no file whose name begins like this one's. */
function ownKey(): string {
  if (key) return key;
  const file = resolve(import.meta.dirname, '../.cache/.env.service');
  const fresh = randomBytes(32).toString('hex');
  try {
    if (!existsSync(file)) {
      mkdirSync(dirname(file), { recursive: true });
      // The file gets its name when it is whole: others may start at the same time.
      writeFileSync(`${file}.${process.pid}`, fresh, { mode: 0o600 });
      renameSync(`${file}.${process.pid}`, file);
    }
    key = readFileSync(file, 'utf8');
  } catch (error) {
    console.error('After a restart everybody has to log in again:', error);
  }
  key ||= fresh;
  return key;
}
