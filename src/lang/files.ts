import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { LangJson } from '../wire/settings';
import { LANGUAGES } from './languages';

/** The texts of a language as the API host serves them in "lang_en.json.js"; undefined for an unknown language. */
export function languageFile(code: string): string | undefined {
  const language = LANGUAGES.find((known) => known === code);
  if (!language) return undefined;
  const record: LangJson = { lng: language, resources: { [language]: { translation: read(language) } } };
  return `langJson = ${JSON.stringify(record, null, '\t')}\n`;
}

function read(name: string) {
  return JSON.parse(readFileSync(join(import.meta.dirname, `${name}.json`), 'utf8'));
}
