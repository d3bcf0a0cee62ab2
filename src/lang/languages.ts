export const LANGUAGES = ['en', 'cn', 'tw', 'id', 'vi', 'th', 'ko', 'pt'] as const;
export type Language = (typeof LANGUAGES)[number];

/** The language that a code from outside stands for; English when there is none. */
export function knownLanguage(code: unknown): Language {
  const lower = String(code).toLowerCase();
  return LANGUAGES.find((known) => known === lower) ?? (lower === 'vn' ? 'vi' : 'en');
}
