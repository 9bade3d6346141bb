import type { RequestData } from '@/core/types'

const withAccident = new Set<unknown>(['accident_at_work', 'professional_sickness'])
const isDischarge = ({ event_type }: RequestData) => event_type === 'pa'

/** What a report says besides what all of them say. */
export const partsOfReport = (data: RequestData) => ({
  accident: withAccident.has(data.sickness_type),
  nextReport: !isDischarge(data),
  discharge: isDischarge(data),
  relapse: data.event_type === 'pb' || data.event_type === 'pc',
})

export function changeSicknessType(data: RequestData): void {
  if (!partsOfReport(data).accident) delete data.accident_date
}

/** No report follows the one that ends the leave. */
export function changeStartDate(data: RequestData): void {
  if (isDischarge(data)) data.endDate = data.startDate
}

export function changeEventType(data: RequestData): void {
  changeStartDate(data)
  if (isDischarge(data)) delete data.relapse
  else delete data.sick_fit_work_cause_id
}

export function isReportIncomplete(data: RequestData): boolean {
  const { accident, nextReport, discharge } = partsOfReport(data)
  const needed = [
    data.sickness_type,
    data.event_type,
    data.startDate,
    data.collegiate_number,
    !accident || data.accident_date,
    !nextReport || data.endDate,
    !discharge || data.sick_fit_work_cause_id,
  ]
  return !needed.every(Boolean)
}
