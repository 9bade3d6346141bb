import { getCompany } from '@/core/companies'
import type { Request, RequestData, RequestTypeSettings } from '@/core/types'
import type { SpanMode } from '../rules/daysOrHours'

/** What the company leaves out of the form of an absence type. */
export const hiddenPartsOf = ({ companies_id, data }: Request): RequestTypeSettings =>
  getCompany(companies_id)?.parametrization.absences_customization?.[data?.absence_type ?? ''] ?? {}

/** What a new absence asks for: its type first, then days or hours, then what its type needs to know. */
export function partsOfNewAbsence(
  data: RequestData,
  chosen: SpanMode | undefined,
  hidden: RequestTypeSettings,
) {
  const { absence_type: type, startDate, endDate, startTime, endTime } = data
  const mode = hidden.hide_days ? 'hours' : hidden.hide_hours ? 'days' : chosen
  const isComplete = mode === 'days' ? startDate && endDate : mode && startDate && startTime && endTime
  return {
    modeChoice: Boolean(type && !hidden.hide_days && !hidden.hide_hours),
    days: mode === 'days',
    hours: mode === 'hours',
    additionalInfo: Boolean(
      type &&
      type !== 'wedding' &&
      !hidden.hide_additional_info &&
      // What is left of these depends on the dates.
      (type !== 'personal_matter' || isComplete),
    ),
  }
}
