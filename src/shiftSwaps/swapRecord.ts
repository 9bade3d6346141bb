import type { ShiftKind, SwapItem, SwapLeg, SwapParty } from '@/core/shiftSwapTypes'
import type { Employee, Request } from '@/core/types'

/** A shift that may change hands, as a search offers it. */
export interface ShiftCandidate {
  _id: string
  type: ShiftKind
  date: Date
  start: Date
  end: Date
  /** Whose it is; an open shift is nobody's. */
  employees_id?: string
  employee_full_name?: string
}

export const swapTypes = ['free_shift', 'request_shift', 'swap_shift', 'push_shift', 'pull_shift'] as const
export type SwapType = (typeof swapTypes)[number]

type Me = Pick<Employee, '_id' | 'companies_id'>
export type SwapRequest = Request & { employees_id: string[]; swaps: SwapLeg[] }

export const newSwap = (swap_type?: SwapType): SwapRequest => ({
  type: 'shift_swap',
  swap_type,
  employees_id: [],
  swaps: [],
  data: {},
})

const itemOf = ({ _id, type, start, end }: ShiftCandidate): SwapItem => ({ type, _id, date: start, end })

const leg = (candidate: ShiftCandidate, type: SwapLeg['type'], from: SwapParty, to?: SwapParty): SwapLeg => ({
  from,
  ...(to && { to }),
  type,
  [candidate.type]: itemOf(candidate),
})

/** The shift that a swap begins with. What had been chosen to go with another one is given up. */
export function chooseShift(
  request: SwapRequest,
  candidate: ShiftCandidate,
  { _id, companies_id }: Me,
): void {
  const me = { employees_id: _id }
  const company = { companies_id }
  const holder = candidate.employees_id ?? ''
  const legs: Record<SwapType, () => SwapLeg> = {
    free_shift: () => leg(candidate, 'free', me, company),
    request_shift: () => leg(candidate, 'assign', company, me),
    swap_shift: () => leg(candidate, 'swap', me),
    push_shift: () => leg(candidate, 'swap', me),
    pull_shift: () => leg(candidate, 'swap', { employees_id: holder }, me),
  }
  const type = request.swap_type as SwapType
  request.companies_id = companies_id
  request.employees_id = type === 'pull_shift' ? [_id, holder] : [_id]
  request.swaps = [legs[type]()]
}

/** The colleague's shift that one gets for one's own. */
export function chooseShiftInReturn(request: SwapRequest, candidate: ShiftCandidate): void {
  const [own] = request.swaps
  const holder = { employees_id: candidate.employees_id }
  request.employees_id = [request.employees_id[0], candidate.employees_id ?? '']
  request.swaps = [{ ...own, to: holder }, leg(candidate, 'swap', holder, own.from)]
}

/** The colleague who takes over one's shift. */
export function chooseReceiver(request: SwapRequest, employees_id: string): void {
  request.employees_id = [request.employees_id[0], employees_id]
  request.swaps = [{ ...request.swaps[0], to: { employees_id } }]
}

export const movedItem = (one: SwapLeg | undefined): SwapItem | undefined => one?.shift ?? one?.sequence

/** Whether everybody and everything is chosen. */
export const isComplete = ({ swap_type, swaps = [] }: Request): boolean =>
  swaps.length === (swap_type === 'swap_shift' ? 2 : 1) &&
  swaps.every((one) => one.from && one.to && movedItem(one))
