import { getCustomOvertimeText } from '@/l10n/companyWording'
import { t } from '@/l10n/translator'

/** What many requests of a kind are called together; of expenses there are three kinds. */
export const namesOfKind = (kind: string): string =>
  kind === 'overtime' ? getCustomOvertimeText() : t(`request-categories.${kind}`)
