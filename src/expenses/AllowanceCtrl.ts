import { computed, reactive } from 'vue'
import { findBy } from '@/core/lookup'
import type { PolicyOption } from '@/core/types'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { lacksProject } from '@/requests/rules/neededProject'
import { leaveField } from '@/widgets/fields/leaveField'
import { shownAllowance } from './allowance'
import { ExpenseSteps } from './ExpenseSteps'
import { keepAllowanceAmount } from './keepAllowanceAmount'

/** The company's own entry for the chosen place: a stored request has a copy. */
const placeOf = ({ company, data }: AnyRequest) =>
  findBy(
    company?.parametrization.locations as PolicyOption[] | undefined,
    '_id',
    (data.location as PolicyOption | undefined)?._id,
  )

/** Days away at the company's cost, on their screen and in the form of new ones. */
export function AllowanceCtrl(screen: AnyRequest) {
  const steps = ExpenseSteps(screen, 'allowance_detail')
  keepAllowanceAmount(computed(() => screen.data))

  return reactive({
    total: computed(() => shownAllowance(screen.data)),
    isInvalidAllowance: computed(
      () =>
        !screen.data.startDate ||
        !screen.data.expense_type ||
        !(Number(screen.data.amount) > 0) ||
        lacksProject(screen.request),
    ),
    pickLocation: () => screen.pickCodeWithModal('location', 'data.location', undefined, placeOf(screen)),
    async submit(): Promise<void> {
      await leaveField()
      await screen.submitRequest()
    },
    approveAllowance: steps.approve,
    rejectAllowance: steps.reject,
    cancelAllowance: steps.cancel,
  })
}
export type Allowance = ReturnType<typeof AllowanceCtrl>
