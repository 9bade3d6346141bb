import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })
vi.spyOn(console, 'error').mockImplementation(() => {})

const { provideCatalogue } = await import('./catalogues')
const { LanguageService } = await import('./LanguageService')
const { applyLanguage } = await import('./translator')
const { dateLocale } = await import('./viewLanguage')

for (const code of ['en', 'es', 'fr', 'it', 'de', 'ca', 'pt-pt', 'es-MX', 'ca-ES']) provideCatalogue(code, {})

const monday = dayjs(new Date(2024, 2, 4))

test.each([
  ['en', 'Monday, March 4th 2024', '2nd', 1, 'en'],
  ['fr', 'lundi 04 mars 2024', '2e', 0, 'fr'],
  ['it', 'lunedì 04 marzo 2024', '2ª', 0, 'it'],
  ['es', 'lunes, 04 de marzo de 2024', '2ª', 0, 'es'],
  ['de', 'Montag, 04 de März de 2024', '2ª', 0, 'de'],
  ['es-MX', 'lunes, 04 de marzo de 2024', '2ª', 0, 'es'],
  ['ca-ES', 'dilluns, 04 de març de 2024', '2ª', 0, 'ca'],
  ['pt', 'segunda-feira, 04 de março de 2024', '2ª', 0, 'pt'],
])('dates in %s', async (code, longDate, second, firstWeekday, viewLocale) => {
  await applyLanguage(code)
  expect(monday.locale(dayjs.locale()).format(LanguageService.getLongDateFormatByLocale())).toBe(longDate)
  expect(2 + LanguageService.getNthByLocale(2)).toBe(second)
  expect(LanguageService.getFirstWeekdayByLocale()).toBe(firstWeekday)
  expect(dateLocale()).toBe(viewLocale)
})
