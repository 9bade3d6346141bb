import { httpEndpoint } from '@/core/backendAddress'
import { componentHttp } from '@/core/http'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import type { Request } from '@/core/types'
import { i18n } from '@/l10n/translator'

/** Requests that replace each other quickly are asked about once. */
const pause = 400

let latest = 0

/** The hours left at the end of the year; nothing when they cannot be told, or when a later question overtook this one. */
export async function getPersonalMatters(request: Request): Promise<number | undefined> {
  const question = ++latest
  await new Promise((resolve) => setTimeout(resolve, pause))
  if (question !== latest) return undefined

  const { _id, data, employees_id, companies_id } = request
  // Without its backdrop: who fills in the form goes on.
  showLoading(false, i18n.t('loading-data.loading'))
  try {
    const reply = await componentHttp.post<{ pending_eoy?: number }>(
      `${httpEndpoint()}/dashboard/personal_matters/`,
      { current_request: { _id, data, employees_id, companies_id }, employees_id, companies_id },
    )
    return question === latest ? reply.data.pending_eoy : undefined
  } catch {
    console.log('The hours for personal matters could not be read')
    return undefined
  } finally {
    hideLoading(false)
  }
}
