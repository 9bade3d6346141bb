import { watch, type Ref } from 'vue'
import type { RequestData } from '@/core/types'
import { allowanceTotal } from './allowance'

/**
 * Has the amount follow the days, the place and the accommodation as they are changed; without days nothing is claimed.
 * Looking at a stored allowance changes nothing.
 */
export function keepAllowanceAmount(data: Readonly<Ref<RequestData>>): void {
  // At once, since screens save as soon as they have put a location into the request.
  watch(
    [data, () => allowanceTotal(data.value)],
    ([current, total], [former]) => {
      if (current === former) current.amount = total || null
    },
    { flush: 'sync' },
  )
}
