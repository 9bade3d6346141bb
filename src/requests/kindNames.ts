import { getCustomOvertimeText } from '@/l10n/companyWording'
import { t } from '@/l10n/translator'
import { nameOfValue } from '@/l10n/valueNames'

/** What many requests of a kind are called together, in the active company or in another; of expenses there are three kinds. */
export const namesOfKind = (kind: string, companyId?: string): string =>
  kind === 'overtime'
    ? getCustomOvertimeText(undefined, companyId)
    : nameOfValue('request-categories', kind, t)
