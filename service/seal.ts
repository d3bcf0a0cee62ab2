import { createHmac, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';

/**
 * The kinds of sealed texts, which players carry with them so that a restarted service knows them again. Anybody can
 * read such a text; only a service with the same key can have written it.
 */
type Kind = 'session' | 'table pass';

/**
 * Seals a text: the result is a random id, the text and a signature, with dots between them. It is different each time,
 * also for the same text.
 */
export function seal(kind: Kind, text: string): string {
  const content = `${randomUUID()}.${Buffer.from(text).toString('base64url')}`;
  return `${content}.${signature(kind, content)}`;
}

/** The text that was sealed as this kind, or undefined. */
export function unseal(kind: Kind, sealed: string): string | undefined {
  const end = sealed.lastIndexOf('.');
  const content = sealed.slice(0, Math.max(end, 0));
  const [expected, sent] = [signature(kind, content), sealed.slice(end + 1)].map((text) => Buffer.from(text));
  if (!expected || !sent || expected.length !== sent.length || !timingSafeEqual(expected, sent)) return undefined;
  return Buffer.from(content.split('.')[1] ?? '', 'base64url').toString();
}

const signature = (kind: Kind, content: string) =>
  createHmac('sha256', ownKey()).update(`${kind} ${content}`).digest('base64url');

let key: string | undefined;

/**
 * The key that signs sealed texts, made when it is first needed. Its file is named ".env…", since Vite hands out no
 * such file.
 */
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
