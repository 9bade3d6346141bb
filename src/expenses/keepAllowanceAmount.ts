import { watch, type Ref } from 'vue'
import type { RequestData } from '@/core/types'
import { allowanceTotal } from './allowance'

/**
 * Has the amount follow the days, the place and the accommodation as they are changed. Looking at a stored allowance
 * changes nothing.
 */
export function keepAllowanceAmount(
  data: Readonly<Ref<RequestData>>,
  /** What becomes of the amount when no days are left: it is taken away, or stays as it was. */
  { clearsAmount = false } = {},
): void {
  // At once, since screens save as soon as they have put a location into the request.
  watch(
    [data, () => allowanceTotal(data.value)],
    ([current, total], [former]) => {
      if (current !== former) return
      if (total) current.amount = total
      else if (clearsAmount) current.amount = null
    },
    { flush: 'sync' },
  )
}
