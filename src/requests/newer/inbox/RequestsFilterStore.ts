import { reactive } from 'vue'
import { isOwnRequestTypeAllowed, isRequestTypeAllowed } from '@/core/AccessHelpers'
import { appStore } from '@/core/appStore'
import type { Kind } from '../../kinds'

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

/** In the order of the tiles. */
const kinds: Kind[] = [
  'sickness',
  'absence',
  'vacation',
  'ticket',
  'mileage',
  'allowance',
  'time_report',
  'overtime',
  'remoting',
  'question_and_answer',
  'suggestion',
  'flex_payment',
  'time_sheet',
  'signature',
  'certified_delivery',
  'survey',
  'test',
  'evaluation',
  'shift_swap',
  'shift_confirmation',
  'account_change',
]

/** What the user may have to do with, his own requests or those of others. */
function offeredKinds(): string[] {
  const { show_change_manager_request, show_custom_vek } = appStore.state.company.parametrization ?? {}
  const isOffered = (kind: string) => isRequestTypeAllowed(kind) || isOwnRequestTypeAllowed(kind)
  return [
    ...kinds.filter(isOffered),
    ...(show_change_manager_request ? ['change_manager'] : []),
    ...(show_custom_vek && isOffered('custom_vek') ? ['custom_vek'] : []),
  ]
}

const initialFilter = (): NewerFilter => ({
  status: { pending: true, done: true, canceled: false, rejected: false },
  type: Object.fromEntries(offeredKinds().map((kind) => [kind, true])),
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
