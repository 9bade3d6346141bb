const keys = ['en', 'fr', 'it', 'es', 'pt-pt', 'ca', 'es-MX', 'nl', 'de']

/** In this order: the first that matches decides. */
const aliases = [
  ['fr-*', 'fr'],
  ['en-*', 'en'],
  ['es-MX', 'es-MX'],
  ['es-*', 'es'],
  ['it-*', 'it'],
  ['pt-*', 'pt-pt'],
  ['ca-*', 'ca'],
  ['nl-*', 'nl'],
  ['de-*', 'de'],
] as const

/** The catalogue in which the classic screens speak a language; English for what nobody has translated. */
export function catalogueOf(code: string): string {
  const wanted = code.toLowerCase()
  const exact = keys.find((key) => key.toLowerCase() === wanted)
  if (exact) return exact
  const alias = aliases.find(([pattern]) => {
    const text = pattern.toLowerCase()
    return text.endsWith('*') ? wanted.startsWith(text.slice(0, -1)) : wanted === text
  })
  return alias?.[1] ?? 'en'
}

/** "es_MX" and "ES-mx" are the same tag as "es-MX". */
export function normalisedTag(tag: string): string {
  const [language, ...rest] = tag.replaceAll('_', '-').split('-')
  return [language.toLowerCase(), ...rest.map((part) => part.toUpperCase())].join('-')
}
