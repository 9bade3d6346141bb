import { reactive } from 'vue'
import { getCompany } from '@/core/companies'
import { forceArray } from '@/core/lookup'
import { get_parametrization } from '@/core/policies'
import { failingFields, validators } from '@/expenses/requestRules'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { leaveField } from '@/widgets/fields/leaveField'
import { ExpenseSteps } from './ExpenseSteps'
import { applyMileageRate } from './mileage'

const ask = (question: string) =>
  showAlert(t(`mileage_detail.validations.${question}`), t('mileage_detail.validations.error'))

/** Kilometres driven for the company, on their screen and in the form of new ones. */
export function MileageCtrl(screen: AnyRequest) {
  const steps = ExpenseSteps(screen, 'mileage_detail')

  /** At the rate of whoever drove. */
  function calculateAmount(): void {
    screen.edit((request) => {
      const owner = forceArray(request.employees)?.[0] ?? rootScope.employee
      const rate = get_parametrization(owner, getCompany(request.companies_id), 'mileages')?.amount
      applyMileageRate((request.data ??= {}), rate)
    })
  }

  async function checkAndSubmit(): Promise<void> {
    await leaveField()
    const failing = failingFields(screen.data, validators.expense_mileage)
    if (failing) await ask(failing.mileage ? 'fill_mileage' : 'fill_date')
    else await screen.submitRequest()
  }

  return reactive({
    calculateAmount,
    checkAndSubmit,
    approveMileage: steps.approve,
    rejectMileage: steps.reject,
    cancelMileage: steps.cancel,
  })
}
export type Mileage = ReturnType<typeof MileageCtrl>
