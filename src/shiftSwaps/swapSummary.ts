import type { Request } from '@/core/types'
import { movedItem } from './swapRecord'

/** One side of a swap: a person, or the company where there is none, and the shift that this side gives. */
export interface SummarySide {
  employeeId?: string
  date?: Date
  end?: Date
  /** The step of the form in which it is chosen. */
  step?: number
}

export interface SwapSummary {
  /** The key of the text that tells what will happen. */
  title: string
  isExchange: boolean
  sides: [SummarySide, SummarySide]
}

export function summaryOf({ swap_type, ...request }: Request): SwapSummary {
  const swaps = request.swaps ?? []
  const [first, second] = swaps
  const given = movedItem(first)
  const shift = { date: given?.date, end: given?.end }
  const from = first?.from?.employees_id
  const to = first?.to?.employees_id
  const isExchange = swaps.length === 2
  const inReturn = movedItem(second)
  const titles: Record<string, string> = {
    free_shift: 'shift_swap.will-free-shift',
    request_shift: 'shift_swap.will-request-shift',
  }
  return {
    title: titles[swap_type ?? ''] ?? `shift_swap.will-${isExchange ? 'swap-shifts' : 'assign-shift'}`,
    isExchange,
    sides: [
      { employeeId: from, ...shift, step: 1 },
      isExchange
        ? { employeeId: second?.from?.employees_id, date: inReturn?.date, end: inReturn?.end, step: 2 }
        : { employeeId: to, step: swap_type === 'push_shift' ? 2 : undefined },
    ],
  }
}
