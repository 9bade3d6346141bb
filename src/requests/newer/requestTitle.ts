import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import type { Request } from '@/core/types'
import { customOvertimeLabel } from '@/l10n/companyWording'
import { i18n } from '@/l10n/translator'
import { nameOfValue } from '@/l10n/valueNames'
import { factsOf, kindOf } from '../kinds'

/** How the newer views call a request. */
export function requestTitle(request: Request): string {
  const { type, data, companies_id } = request
  if (type === 'overtime') return customOvertimeLabel('common.overtime', companies_id)
  const absence = findBy(appStore.state.mastertables.absence_types_codes, 'code', data?.absence_type)
  if (type === 'absence' && absence) return absence.name
  const { title } = factsOf(kindOf(request))
  return title ? i18n.t(title) : nameOfValue('common', type, i18n.t)
}
