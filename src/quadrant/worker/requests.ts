import {
  addDays,
  date_range_filter,
  do_fix_range,
  merge,
  merge_begin_day,
  merge_end_day,
  merge_tz,
} from '../time'
import type { AbsenceEntry, DigestWindow, QuadrantEmployeeInput, QuadrantFilter } from '../types'

const LISTS = [
  'vacations',
  'unpaid_leaves',
  'personal_matters',
  'covid',
  'absences',
  'sickness',
  'overtime',
  'remoting',
  'custom_vek',
] as const

type RequestList = (typeof LISTS)[number]
export type SortedRequests = Record<RequestList, AbsenceEntry[]>

interface Destination {
  list: RequestList
  /** The filter's kind that leaves these requests out. */
  kind: string
}

const BY_TYPE: Record<string, Destination | undefined> = {
  vacation: { list: 'vacations', kind: 'vacation' },
  absence: { list: 'absences', kind: 'absence' },
  sickness: { list: 'sickness', kind: 'sickness' },
  overtime: { list: 'overtime', kind: 'overtime' },
  remoting: { list: 'remoting', kind: 'remoting' },
  custom_vek: { list: 'custom_vek', kind: 'custom_vek' },
}

const BY_ABSENCE_SUBTYPE: Record<string, Destination | undefined> = {
  unpaid_leave: { list: 'unpaid_leaves', kind: 'unpaid_leave' },
  strike: { list: 'unpaid_leaves', kind: 'unpaid_leave' },
  personal_matter: { list: 'personal_matters', kind: 'personal_matter' },
  covid19: { list: 'covid', kind: 'absence' },
}

/** The employee's requests that touch the window, cut to it and sorted by how they are counted. */
export function sort_requests(
  employee: QuadrantEmployeeInput,
  filter: QuadrantFilter,
  window: DigestWindow,
  tz: string,
): SortedRequests {
  const sorted = Object.fromEntries(LISTS.map((list) => [list, [] as AbsenceEntry[]])) as SortedRequests
  const is_in_window = date_range_filter({ $gte: window.frontier_gte, $lte: window.frontier_lte })

  for (const request of employee.absences ?? []) {
    if (!place_request(request)) continue
    do_fix_range(request, window)
    if (!is_in_window(request)) continue

    const { list, kind } = destination_of(request)
    if (!filter.types?.[kind]) sorted[list].push(request)
    const { start, end } = request as Required<AbsenceEntry>
    request.start_tz = merge_tz(start, start, tz)
    request.end_tz = merge_tz(end, end, tz)
  }
  return sorted
}

function destination_of({ request_type = '', request_subtype = '' }: AbsenceEntry): Destination {
  const destination =
    (request_type === 'absence' && BY_ABSENCE_SUBTYPE[request_subtype]) || BY_TYPE[request_type]
  if (destination) return destination
  console.error('UNKNOWN REQUEST TYPE', request_type)
  throw new Error(`not expected ${request_type}`)
}

/** Works out when a request begins and ends; false when its dates could not be read. */
function place_request(request: AbsenceEntry): boolean {
  const { startDate, endDate, startTime, endTime } = request
  if (!(startDate instanceof Date)) return false
  if (!is_date_or_missing(endDate) || !is_date_or_missing(startTime) || !is_date_or_missing(endTime))
    return false

  request.start = merge(startDate, startTime ?? undefined)
  request.end = endTime ? merge(startDate, endTime) : (endDate ?? undefined)
  if (!request.end && request.request_type === 'overtime') request.end = merge_end_day(request.start)
  request.start_time = merge_begin_day(startDate, startTime ?? undefined)
  request.end_time = merge_end_day(startDate, endTime ?? undefined)
  if (request.end && request.end < request.start) request.end = addDays(request.end, 1)
  return true
}

const is_date_or_missing = (value: unknown): value is Date | undefined | null =>
  value === undefined || value === null || value instanceof Date
