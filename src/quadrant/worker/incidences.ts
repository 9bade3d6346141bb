import { date_range_filter, do_fix_range, merge_tz } from '../time'
import type { DigestWindow, Incidence, QuadrantEmployeeInput } from '../types'

/** The incidences of the window itself; only an unfinished sick leave goes on until now. */
export function gather_incidences(
  employee: QuadrantEmployeeInput,
  { $gte, $lte }: DigestWindow,
  tz: string,
): Incidence[] {
  const dates = { $gte, $lte }
  const is_in_window = date_range_filter(dates)
  return (employee.incidences ?? []).filter((incidence) => {
    incidence.start ??= incidence.date
    if (incidence.type !== 'sickness_leave') incidence.end ??= incidence.start
    incidence.event_type = 'incidence'
    do_fix_range(incidence, dates)
    if (!is_in_window(incidence)) return false
    const { start, end } = incidence as Required<Incidence>
    incidence.start_tz = merge_tz(start, start, tz)
    incidence.end_tz = merge_tz(end, end, tz)
    return true
  })
}
