import type { RequestData, RequestTypeSettings } from '@/core/types'
import { lastNoTime } from '@/requests/rules/daysOrHours'

/** The company's switches. */
type Hidden = Record<string, unknown>

/** The steps that a new absence leads through, besides its type and its dates. */
export function stepsOfAbsence(
  type: string | undefined,
  skipsDocument: boolean,
  { hide_absence_upload, hide_related, hide_involved }: Hidden = {},
  settings?: RequestTypeSettings,
) {
  return {
    document: !hide_absence_upload && !skipsDocument,
    details: type !== 'wedding' && !settings?.hide_additional_info,
    people: !(hide_related && hide_involved),
  }
}

/** Days need both ends; hours need a beginning, and an end after it if there is one. */
export function isInvalidDates(
  { startDate, endDate, startTime, endTime }: RequestData,
  byHours: boolean,
): boolean {
  if (!startDate) return true
  if (!byHours) return !endDate
  return !startTime || lastNoTime({ startTime, endTime })
}

/** What one type has asked for says nothing about another. */
export function changeType(data: RequestData, type: string): void {
  if (data.absence_type === type) return
  for (const field of ['relationship', 'address', 'new_address', 'has_amount', 'amount']) delete data[field]
  data.absence_type = type
}
