import { capitalizeWords } from '@/core/text'

type Translate = (key: string) => string

/** The text of a key that comes from outside; nothing where no catalogue has it. */
export function textIfAny(key: string, translate: Translate): string | undefined {
  const text = translate(key)
  return text === key ? undefined : text
}

/**
 * What a record's value, such as its status, is called in a family of texts. The backend may know values that this app
 * doesn't: these show in their own words, and the missing or unreadable value of a damaged record not at all.
 */
export function nameOfValue(family: string, value: unknown, translate: Translate): string {
  if (typeof value !== 'string') return ''
  return (
    textIfAny(`${family}.${value}`, translate) ??
    capitalizeWords(value.replace(/[\s._-]+/g, ' ').trim(), false)
  )
}
