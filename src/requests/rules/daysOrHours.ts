import { isDayAfter } from '@/core/dates'
import type { Request, RequestData } from '@/core/types'

/** A span of time is either whole days, from one to the other, or some hours of one day. */
export type SpanMode = 'days' | 'hours'

export const spanModeOf = ({ startTime, endDate }: RequestData): SpanMode =>
  startTime || !endDate ? 'hours' : 'days'

/** Hours that end when they begin, or before. */
export const lastNoTime = ({ startTime, endTime }: RequestData): boolean =>
  Boolean(startTime && endTime && endTime <= startTime)

/** Takes away what the other way of counting needs; days begin with a single one. */
export function changeSpanMode(data: RequestData, mode: SpanMode): void {
  if (mode === 'hours') {
    delete data.endDate
    return
  }
  data.endDate = data.startDate
  delete data.startTime
  delete data.endTime
}

/** A sick leave of which only one day is known lasts that day, and none ends before it begins. */
export function completeDays(data: RequestData): void {
  data.startDate ||= data.endDate
  data.endDate ||= data.startDate
  if (isDayAfter(data.startDate, data.endDate)) data.endDate = data.startDate
}

/** Lists and other screens tell days from hours by a mark outside the data. */
export function markRemotingSpan(request: Request): void {
  if (request.type === 'remoting') request.remotingType = request.data?.endDate ? 'days' : 'hours'
}
