import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { nameOfValue } from '@/l10n/valueNames'

export const nameOfClockingReason = (code: string): string => nameOfValue('clocking_reasons.title', code, t)

/** Nothing for a reason that the company does not offer, or no longer does. */
export function getClockingReasonNameFromCode(code: string | undefined): string {
  const reasons = rootScope.company?.parametrization.clocking_reasons
  if (!code || !reasons?.some((reason) => reason.code === code)) return ''
  return nameOfClockingReason(code)
}
