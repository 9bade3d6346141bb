import { askForCompany } from '@/core/activeCompany'
import { persistentStorage, type PushPayload } from '@/core/persistentStorage'
import type { WhoAmI } from '@/core/types'
import { t } from '@/l10n/translator'
import { showToast } from '@/platform/toast'
import { WhoAmIService } from '../WhoAmIService'

/**
 * Requests and absences of a related company are looked at from the active one, unless the user runs the other
 * company too.
 */
export function isCrossCompany({ entity, type, companies_id }: PushPayload, whoAmI: WhoAmI): boolean {
  if (type === 'clocking' || (entity !== 'request' && entity !== 'teammate')) return false
  const access = whoAmI.companiesAuthz?.find(({ _id }) => _id === companies_id)
  if (!access) return true
  const related = [whoAmI.company?.related_companies_id ?? []].flat()
  return access.role !== 'company' && related.some((id) => id === companies_id)
}

/** Makes the notification's company the active one where that is needed to see what it is about. */
export async function chooseCompany(notification: PushPayload, isWanted: () => boolean): Promise<void> {
  const { companies_id, company } = notification
  if (!companies_id || companies_id === persistentStorage.get('companyID')) return
  const whoAmI = await WhoAmIService.get()
  if (!isWanted() || isCrossCompany(notification, whoAmI)) return
  askForCompany(companies_id)
  if (company?.name) void showToast(t('toasts.login_with') + company.name, { duration: 'long' })
}
