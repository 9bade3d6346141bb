import type { Request } from '@/core/types'
import type { Picker } from './RequestPickers.vue'

/** What the forms ask their view to open. An allowance picks its place from the list in which others pick projects. */
export const formEvents = (request: () => Request | undefined, open: (picker: Picker) => void) => ({
  'open-project-modal': () => open(request()?.subtype === 'allowance' ? 'location' : 'project'),
  'pick-expense-coin': () => open('coin'),
  'open-expense-type-modal': () => open('expenseType'),
  'open-tax-lines-modal': () => open('taxLines'),
  'open-absence-type-modal': () => open('absenceType'),
})
