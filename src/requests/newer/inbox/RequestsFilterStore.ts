import { reactive } from 'vue'
import { isOwnRequestTypeAllowed, isRequestTypeAllowed } from '@/core/AccessHelpers'
import { companiesInReach } from '@/core/companies'
import { inOrderOf } from '../../kindOrder'
import { allKinds, factsOf, type Kind } from '../../kinds'

export interface NewerFilter {
  /** By status and by kind or subtype: whether the list shows them. */
  status: Record<string, boolean>
  type: Record<string, boolean>
  /** Without any, everybody's. */
  employees_id: string[]
  /** Local midnights; a bound that is missing does not limit. */
  from?: Date | null
  until?: Date | null
}

/** What the user may have to do with, his own requests or those of others. */
function isOffered(kind: Kind): boolean {
  const isSwitchedOn = (name: string) =>
    companiesInReach().some(({ parametrization }) => parametrization?.[name])
  if (kind === 'change_manager') return isSwitchedOn('show_change_manager_request')
  if (kind === 'custom_vek' && !isSwitchedOn('show_custom_vek')) return false
  return isRequestTypeAllowed(kind) || isOwnRequestTypeAllowed(kind)
}

/** In the order of the tiles. */
export const kindsInFilter = inOrderOf(
  'newerFilter',
  allKinds.filter((kind) => !factsOf(kind).hasNoFilter),
)

const initialFilter = (): NewerFilter => ({
  status: { pending: true, done: true, canceled: false, rejected: false },
  type: Object.fromEntries(kindsInFilter.filter(isOffered).map((kind) => [kind, true])),
  employees_id: [],
})

/** What the newer inbox lists; its filters change it in place. It is forgotten when the app ends. */
export const RequestsFilterStore = reactive({
  filter: { status: {}, type: {}, employees_id: [] } as NewerFilter,
  /** Without a period of the user's own. */
  all_dates: true,
  setAllDates(isWhole: boolean): void {
    this.all_dates = isWhole
    if (isWhole) Object.assign(this.filter, { from: undefined, until: undefined })
  },
  resetRequestsFilter(): void {
    this.filter = initialFilter()
    this.all_dates = true
  },
})
