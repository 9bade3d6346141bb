import { isModuleAllowedEmployee } from '@/core/accessRules'
import { rootScope } from '@/core/rootScope'
import { getCustomOvertimeText } from '@/l10n/companyWording'
import { t } from '@/l10n/translator'
import { hasCreationForm } from './creationForms'

/** A kind of request that the user may file. */
export interface Formality {
  type: string
  label: string
}

const labels: Record<string, string> = {
  account_change: 'any-request.account-change-option',
  sickness: 'any-request.sickness-leave-option',
  absence: 'any-request.absence-leave-option',
  expense: 'any-request.expense-option',
  mileage: 'any-request.mileage-option',
  allowance: 'any-request.allowance-option',
  vacation: 'any-request.vacation-option',
  overtime: 'any-request.overtime-option',
  remoting: 'any-request.remoting-option',
  flex_payment: 'any-request.flex-payment-option',
  time_sheet: 'any-request.time-sheet-option',
  shift_swap: 'any-request.shift-swap-option',
  signature: 'any-request.signature-option',
  time_report: 'any-request.time-report-option',
  question_and_answer: 'question_and_answer',
  suggestion: 'suggestion',
  custom_vek: 'common.custom_vek',
  change_manager: 'header.change_manager',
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

interface MenuParticulars {
  /** In the order of the menu. */
  kinds?: readonly string[]
  isAllowed?(kind: string): boolean
  hasForm?(kind: string): boolean
}

export const formalitiesOf = (
  isLoading: boolean,
  {
    kinds = Object.keys(labels),
    isAllowed = isAllowedOnClassicScreens,
    hasForm = (kind) => hasCreationForm(kind, rootScope.company),
  }: MenuParticulars = {},
): Formality[] =>
  kinds
    .filter((type) => mayFile(type, isLoading, isAllowed) && hasForm(type))
    .map((type) => ({
      type,
      label: type === 'overtime' ? getCustomOvertimeText(labels[type]) : t(labels[type]),
    }))
