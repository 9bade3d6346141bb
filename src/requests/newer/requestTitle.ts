import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import type { Request } from '@/core/types'
import { customOvertimeLabel } from '@/l10n/companyWording'
import { i18n } from '@/l10n/translator'

/** How the newer views call a request; nothing for an absence of a type that the company does not have. */
export function requestTitle({
  type,
  subtype,
  data,
}: Pick<Request, 'type' | 'subtype' | 'data'>): string | undefined {
  if (type === 'overtime') return customOvertimeLabel('common.overtime')
  if (type === 'shift_confirmation') return i18n.t('shift-confirmation.header')
  if (type === 'change_manager') return i18n.t('header.change_manager')
  if (type === 'expense' && subtype === 'allowance') return i18n.t('expense-allowance.allowances')
  if (type === 'expense' && subtype === 'mileage') return i18n.t('expense-mileage.mileage')
  if (type === 'absence') {
    return findBy(appStore.state.mastertables.absence_types_codes, 'code', data?.absence_type)?.name
  }
  return i18n.t(`common.${type}`)
}
