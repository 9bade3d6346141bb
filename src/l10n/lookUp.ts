import type { Catalogue } from './catalogues'

export type Values = Record<string, string | number | undefined>

function textIn(catalogue: Catalogue, segments: string[]): string | undefined {
  let found: string | Catalogue | undefined = catalogue
  for (const segment of segments) {
    if (typeof found !== 'object' || !Object.hasOwn(found, segment)) return undefined
    found = found[segment]
  }
  return typeof found === 'string' ? found : undefined
}

/** The text of the first catalogue that has the key, also an empty one; the key itself when none has it. */
export function lookUp(key: string, catalogues: Catalogue[]): string {
  const segments = key.split('.')
  for (const catalogue of catalogues) {
    const text = textIn(catalogue, segments)
    if (text !== undefined) return text
  }
  return key
}

/** Puts the values into their places; a place without a value stays empty. */
export const fillIn = (text: string, values: Values = {}): string =>
  text.replace(/\{\{(\w+)\}\}/g, (_, name: string) => String(values[name] ?? ''))

const entities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/** For texts that are shown as markup. */
export const escaped = (values: Values = {}): Values =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      value && String(value).replace(/[&<>"']/g, (sign) => entities[sign]),
    ]),
  )
