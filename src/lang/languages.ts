/**
 * The languages that the client speaks, by the names of their files. Chinese is `cn` in simplified script, else `tw`.
 */
export const LANGUAGES = ['en', 'cn', 'tw', 'id', 'vi', 'th', 'ko', 'pt'] as const;
export type Language = (typeof LANGUAGES)[number];

/**
 * The language that a code from outside stands for; English for an unknown one. Partners may write "vn" for Vietnamese.
 */
export function knownLanguage(code: unknown): Language {
  const lower = String(code).toLowerCase();
  return LANGUAGES.find((known) => known === lower) ?? (lower === 'vn' ? 'vi' : 'en');
}
