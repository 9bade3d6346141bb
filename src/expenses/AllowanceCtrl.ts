import { computed, reactive } from 'vue'
import type { PolicyOption } from '@/core/types'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { lacksProject } from '@/requests/rules/neededProject'
import { leaveField } from '@/widgets/fields/leaveField'
import { shownAllowance } from './allowance'
import { ExpenseSteps } from './ExpenseSteps'
import { keepAllowanceAmount } from './keepAllowanceAmount'

/** Days away at the company's cost, on their screen and in the form of new ones. */
export function AllowanceCtrl(any: AnyRequest) {
  const steps = ExpenseSteps(any, 'allowance_detail')
  keepAllowanceAmount(computed(() => any.data))

  return reactive({
    total: computed(() => shownAllowance(any.data)),
    isInvalidAllowance: computed(
      () =>
        !any.data.startDate ||
        !any.data.expense_type ||
        !(Number(any.data.amount) > 0) ||
        lacksProject(any.request),
    ),
    pickLocation: () =>
      any.pickCodeWithModal('location', 'data.location', undefined, any.data.location as PolicyOption),
    async submit(): Promise<void> {
      await leaveField()
      await any.submitRequest()
    },
    approveAllowance: steps.approve,
    rejectAllowance: steps.reject,
    cancelAllowance: steps.cancel,
  })
}
export type Allowance = ReturnType<typeof AllowanceCtrl>
