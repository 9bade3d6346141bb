import { i18n } from './translator'

const dateLocales = ['es', 'fr', 'it', 'pt', 'ca', 'de', 'nl', 'en']

/** The date library's locale for the newer views: `dayjs(day).locale(dateLocale()).format('MMMM')`. */
export function dateLocale(): string {
  const language = i18n.locale.split('-')[0]
  return dateLocales.includes(language) ? language : 'es'
}
