const keys = ['en', 'fr', 'it', 'es', 'pt-pt', 'ca', 'es-MX', 'nl', 'de']

/** By language, where the catalogue has another name. */
const aliases: Record<string, string> = { pt: 'pt-pt' }

const languageOf = (code: string) => code.split('-')[0].toLowerCase()

/** The catalogue of the language, whatever its region; nothing for what nobody has translated. */
export function ownCatalogueOf(code: string): string | undefined {
  const find = (wanted: string) => keys.find((key) => key.toLowerCase() === wanted)
  return find(code.toLowerCase()) ?? find(languageOf(code)) ?? aliases[languageOf(code)]
}

/** The catalogue in which the classic screens speak a language; English for what nobody has translated. */
export const catalogueOf = (code: string): string => ownCatalogueOf(code) ?? 'en'

/** "es_MX" and "ES-mx" are the same tag as "es-MX". */
export function normalisedTag(tag: string): string {
  const [language, ...rest] = tag.replaceAll('_', '-').split('-')
  return [language.toLowerCase(), ...rest.map((part) => part.toUpperCase())].join('-')
}
