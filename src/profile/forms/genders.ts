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
