import type { CodeRow } from '@/core/types'

interface Gender {
  code: string
  label_es: string
  label_en: string
}

const genderOptions: Gender[] = [
  { code: 'man', label_es: 'Hombre', label_en: 'Man' },
  { code: 'woman', label_es: 'Mujer', label_en: 'Woman' },
  { code: 'none', label_es: 'No responde', label_en: 'none' },
]

/** Other languages have no words of their own. */
export const gendersIn = (language: string): CodeRow[] =>
  genderOptions.map(({ code, label_es, label_en }) => ({
    code,
    name: language.startsWith('en') ? label_en : label_es,
  }))

/**
 * The affiliation number of the Spanish social security: twelve digits, of which the last two are what the others leave
 * when they are divided by 97. A zero in the third place does not count. No number at all is fine.
 */
export function isValidNSS(text: string | null | undefined): boolean {
  const number = text?.trim()
  if (!number) return true
  if (!/^\d{12}$/.test(number)) return false
  const digits = number.slice(0, 10).replace(/^(..)0/, '$1')
  return number.slice(10) === String(Number(digits) % 97).padStart(2, '0')
}
