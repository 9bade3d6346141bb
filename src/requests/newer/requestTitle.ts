import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import type { Request } from '@/core/types'
import { customOvertimeLabel } from '@/l10n/companyWording'
import { i18n } from '@/l10n/translator'
import { factsOf, kindOf } from '../kinds'

/** How the newer views call a request. */
export function requestTitle({ type, subtype, data }: Pick<Request, 'type' | 'subtype' | 'data'>): string {
  if (type === 'overtime') return customOvertimeLabel('common.overtime')
  const absence = findBy(appStore.state.mastertables.absence_types_codes, 'code', data?.absence_type)
  if (type === 'absence' && absence) return absence.name
  return i18n.t(factsOf(kindOf({ type, subtype })).title ?? `common.${type}`)
}
