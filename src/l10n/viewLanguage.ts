import { appStore } from '@/core/appStore'
import { httpEndpoint } from '@/core/backendAddress'
import { callFailure } from '@/core/CallFailure'
import { commonQueryParams } from '@/core/CrudService'
import { eventBus } from '@/core/eventBus'
import { componentHttp } from '@/core/http'
import { applyLanguage, i18n } from './translator'

const dateLocales = ['es', 'fr', 'it', 'pt', 'ca', 'de', 'nl', 'en']

/** The date library's locale for the newer views: `dayjs(day).locale(dateLocale()).format('MMMM')`. */
export function dateLocale(): string {
  const language = i18n.locale.split('-')[0]
  return dateLocales.includes(language) ? language : 'es'
}

/** The user's choice on the newer language screen: it holds once the backend has taken it. Whether it has. */
export async function changeViewLanguage(code: string): Promise<boolean> {
  try {
    await componentHttp.put(`${httpEndpoint()}/users/language`, undefined, {
      params: { ...commonQueryParams(), language: code, company_id: appStore.getters.company._id ?? '' },
      headers: { 'X-Requested-With': 'XMLHttpRequest' },
    })
  } catch (failure) {
    console.log('Error setting user language:', callFailure(failure).message)
    console.log('Error actualizando el idioma del usuario')
    return false
  }
  await applyLanguage(code, true)
  // Some texts are written by the backend.
  eventBus.emit('setUserLanguageLoadData')
  return true
}
