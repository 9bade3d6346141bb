import dayjs from 'dayjs'
import advancedFormat from 'dayjs/plugin/advancedFormat'
import { httpEndpoint } from '@/core/backendAddress'
import { commonQueryParams } from '@/core/CrudService'
import { eventBus } from '@/core/eventBus'
import { http, type QueryParams } from '@/core/http'
import { persistentStorage } from '@/core/persistentStorage'
import { refusePage } from '@/core/resourceProtocol'
import { applyLanguage, currentLanguage, preferredLanguage } from './translator'

// For "Do", the day with its ending.
dayjs.extend(advancedFormat)

const longDateFormats: Record<string, string> = {
  en: 'dddd, MMMM Do YYYY',
  fr: 'dddd DD MMMM YYYY',
  it: 'dddd DD MMMM YYYY',
}

const englishEndings: Record<number, string> = { 1: 'st', 2: 'nd', 3: 'rd' }

/** The language of the classic screens, and how they write dates in it. */
export const LanguageService = {
  async setUserLanguage(code: string, more: QueryParams = {}): Promise<unknown> {
    try {
      const params = { ...commonQueryParams(), language: code, ...more }
      const { data } = await http.put<unknown>(`${httpEndpoint()}/users/language`, undefined, { params })
      refusePage(data)
      return data
    } catch (failure) {
      console.log('Error setting user language')
      throw failure
    }
  },

  /** The user's choice on the classic profile: it holds on this phone whether or not the backend hears of it. */
  async changeLanguage(code: string): Promise<void> {
    await applyLanguage(code, true)
    try {
      await LanguageService.setUserLanguage(code)
      console.log('Usuario actualizado correctamente')
      // Some texts are written by the backend.
      eventBus.emit('setUserLanguageLoadData')
    } catch {
      console.log('Error actualizando el idioma del usuario')
    }
  },

  getUserLanguage: (): string =>
    currentLanguage() ?? persistentStorage.get('language') ?? preferredLanguage(),

  getLongDateFormatByLocale: (): string => longDateFormats[dayjs.locale()] ?? 'dddd, DD [de] MMMM [de] YYYY',

  /** Where Monday stands in a week of the date library, which begins on Sunday in English. */
  getFirstWeekdayByLocale: (): 0 | 1 => (dayjs.locale() === 'en' ? 1 : 0),

  /** What follows a small number that says which one it is. */
  getNthByLocale(n: number): string {
    if (dayjs.locale() === 'en') return englishEndings[n] ?? 'th'
    if (dayjs.locale() === 'fr') return n === 1 ? 'er' : 'e'
    return 'ª'
  },
}
