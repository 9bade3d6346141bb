import dayjs from 'dayjs'
import catalan from 'dayjs/locale/ca'
import 'dayjs/locale/de'
import 'dayjs/locale/es'
import 'dayjs/locale/es-mx'
import 'dayjs/locale/fr'
import 'dayjs/locale/it'
import 'dayjs/locale/nl'
import 'dayjs/locale/pt'
import localizedFormat from 'dayjs/plugin/localizedFormat'

/** The long forms of dates in each language, such as "LL". */
dayjs.extend(localizedFormat)

/** The library writes them with capitals, which Catalan does not. */
const inLowerCase = (names: string[] = []) => names.map((name) => name.toLowerCase())
Object.assign(catalan, { months: inLowerCase(catalan.months), weekdays: inLowerCase(catalan.weekdays) })

const locales = ['en', 'ca', 'de', 'es', 'es-mx', 'fr', 'it', 'nl', 'pt']

/** Names of months and days follow the language; for one without such names they stay as they are. */
export function setDateLanguage(code: string): void {
  const wanted = code.toLowerCase()
  const locale = locales.includes(wanted) ? wanted : wanted.split('-')[0]
  if (locales.includes(locale)) dayjs.locale(locale)
}
