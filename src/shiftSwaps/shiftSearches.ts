import { httpEndpoint } from '@/core/backendAddress'
import { inferTypes, toUTC } from '@/core/dates'
import { componentHttp } from '@/core/http'
import { sessionSignal } from '@/core/sessionSpan'
import type { ShiftKind, SwapItem } from '@/core/shiftSwapTypes'
import type { Week } from '@/core/weeks'
import { i18n } from '@/l10n/translator'
import { showErrorMessage } from '@/widgets/messages/toasts'

/** What is looked for: one's own shifts, open ones, or whatever goes with a shift that was chosen. */
export type ShiftSearch =
  | 'shifts_to_swap'
  | 'open_shifts_for_employee'
  | 'alternatives_for_swapping'
  | 'alternatives_for_pull_swapping'
  | 'alternatives_for_push_swapping'

export interface ShiftSearchQuery {
  endpoint: ShiftSearch
  employees_id: string
  /** In the phone's time; it travels as the clock shows it. */
  week?: Week
  /** The shift that the others have to go with. */
  from?: SwapItem
}

const shiftOf = ({ type, _id, date }: SwapItem): Partial<Record<ShiftKind, object>> => ({
  [type]: type === 'sequence' ? { _id, date } : { _id },
})

/** There is one search at a time: whoever goes through the weeks sees only the last one's. */
let running: AbortController | undefined

export async function searchShiftsByEndpoint({ endpoint, employees_id, week, from }: ShiftSearchQuery) {
  running?.abort()
  const own = (running = new AbortController())
  const body = {
    endpoint,
    employees_id,
    ...(week && { dates: { $gte: toUTC(week.start), $lte: toUTC(week.end) } }),
    ...(from && { from: shiftOf(from) }),
  }
  const { data } = await componentHttp.post<unknown>(`${httpEndpoint()}/magic/${endpoint}`, body, {
    signal: own.signal,
  })
  if (typeof data !== 'object' || data === null) throw new Error('No list of shifts')
  return inferTypes(data)
}

/** The reply; nothing when it failed, of which the user is told, or when another search has taken its place. */
export async function loadSwapShifts(query: ShiftSearchQuery): Promise<unknown> {
  const search = searchShiftsByEndpoint(query)
  const own = running
  const session = sessionSignal()
  try {
    return await search
  } catch {
    if (!own?.signal.aborted && !session.aborted) showErrorMessage(i18n.t('shift_swap.error'))
    return undefined
  }
}
