import { isModuleAllowedEmployee } from '@/core/accessRules'
import { rootScope } from '@/core/rootScope'
import { getCustomOvertimeText } from '@/l10n/companyWording'
import { t } from '@/l10n/translator'
import { factsOf, kindsWith } from '../kinds'

/** A kind of request that the user may file. */
export interface Formality {
  type: string
  label: string
}

const isAllowedOnClassicScreens = (kind: string) =>
  Boolean(isModuleAllowedEmployee(kind, rootScope.employee, rootScope.company))

/** While the session is being loaded, fewer rules are known to hold. */
function mayFile(kind: string, isLoading: boolean, isAllowed: (kind: string) => boolean): boolean {
  const { show_change_manager_request, hide_individual_signature_employees } =
    rootScope.company?.parametrization ?? {}
  if (kind === 'change_manager')
    return Boolean(show_change_manager_request) && (!isLoading || isAllowed(kind))
  if (kind === 'signature' && rootScope.role === 'employee' && hide_individual_signature_employees)
    return false
  if (!isAllowed(kind)) return false
  if (kind === 'account_change') return isAllowed('payroll')
  // Whoever clocks has his hours there already.
  return kind !== 'time_report' || isLoading || !isAllowed('clocking')
}

export const formalitiesOf = (
  isLoading: boolean,
  isAllowed = isAllowedOnClassicScreens,
  kinds = kindsWith('option'),
): Formality[] =>
  kinds
    .filter((type) => mayFile(type, isLoading, isAllowed))
    .map((type) => {
      const { option = '' } = factsOf(type)
      return { type, label: type === 'overtime' ? getCustomOvertimeText(option) : t(option) }
    })
