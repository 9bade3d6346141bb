/** A text as the backend keeps it: in Spanish and in English. */
export type Words = readonly [spanish: string, english: string]

/** People who read a language of Spain get the Spanish text, everybody else the English one. */
export function inLanguage([spanish, english]: Words, language: string): string {
  return /^(es|ca|gl|eu)/i.test(language) ? spanish : english
}
