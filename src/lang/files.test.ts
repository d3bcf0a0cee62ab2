/*
 * Holds the texts of each language against the English ones, and checks the numbers in the error
 * texts. The language texts come through `languageFile`, so they are tested in the form in which
 * it writes them.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import type { ErrorLang, LangJson } from '../wire/settings';
import { languageFile } from './files';
import { LANGUAGES } from './languages';

const textsOf = (code: string) => {
  // The length cut off must match the prefix that `languageFile` writes; the rest is JSON.
  const record = JSON.parse((languageFile(code) ?? '').slice('langJson = '.length)) as LangJson;
  return record.resources[code]?.translation ?? {};
};
const english = textsOf('en');
/**
 * Sorted, as a translation may change the order. Repeats count: "{b} {a} {b}" gives {a}, {b}, {b}.
 */
const placeholders = (text: string) => (text.match(/\(\+\w+\+\)|\{\w+\}/g) ?? []).sort();
const tags = (text: string): string[] => text.match(/<\/?\w+/g) ?? [];

it.each(LANGUAGES)('%s has the keys of English, with the same placeholders and no further tags', (code) => {
  const texts = textsOf(code);
  expect(Object.keys(texts).sort()).toEqual(Object.keys(english).sort());
  const faults = Object.entries(texts).filter(([key, text]) => {
    const source = english[key] || key;
    // For an empty text the player reads the key.
    if (!text) return false;
    return (
      String(placeholders(text)) !== String(placeholders(source)) ||
      tags(text).some((tag) => !tags(source).includes(tag))
    );
  });
  // Comparing with an empty list makes a failure print the keys and texts concerned.
  expect(faults).toEqual([]);
});

// m1000 is the general error, whose text stands in for those of unknown numbers.
it('each error text names its number', () => {
  const { mberror } = JSON.parse(readFileSync('public/app.errorLang.json', 'utf8')) as ErrorLang;
  for (const [code, texts] of Object.entries(mberror)) {
    // Below, the key m1000 needs "1000]" in its text.
    expect(Object.keys(texts), code).toContain('m1000');
    for (const [key, text] of Object.entries(texts)) expect(text, code).toContain(`${key.slice(1)}]`);
  }
});
