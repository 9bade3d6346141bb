import { isDayAfter } from '@/core/dates'
import type { Request, RequestData } from '@/core/types'

/** A span of time is either whole days, from one to the other, or some hours of one day. */
export type SpanMode = 'days' | 'hours'

/** Remote work says which one it is; its data may remember the other. */
export function spanModeOf({ type, remotingType, data = {} }: Request): SpanMode {
  if (type === 'remoting' && remotingType) return remotingType
  return data.startTime || !data.endDate ? 'hours' : 'days'
}

/** Hours that end when they begin, or before. */
export const lastNoTime = ({ startTime, endTime }: RequestData): boolean =>
  Boolean(startTime && endTime && endTime <= startTime)

export function endsBeforeItBegins(request: Request): boolean {
  const { data = {} } = request
  return spanModeOf(request) === 'days' ? isDayAfter(data.startDate, data.endDate) : lastNoTime(data)
}

/** A stay of days must not end before it begins; one of hours needs all of its times, in order. */
export function hasInvalidSpan({ startDate, endDate, startTime, endTime }: RequestData): boolean {
  if (!startDate) return true
  if (endDate) return isDayAfter(startDate, endDate)
  return !startTime || !endTime || lastNoTime({ startTime, endTime })
}

/** Whether the days or hours are out of order. Kinds that are not named here may have an end that nobody sees. */
export function hasWrongSpan(request: Request): boolean {
  if (request.type === 'custom_vek') return hasInvalidSpan(request.data ?? {})
  return ['remoting', 'absence', 'overtime'].includes(request.type) && endsBeforeItBegins(request)
}

export const spanFields = ['startDate', 'endDate', 'startTime', 'endTime'] as const

/**
 * From and until are changed one after the other: whether those of a stored request are out of order by that, or lack the
 * hours of remote work that has just been days.
 */
export function isBetweenTimes(request: Request): boolean {
  const stored = request._original as Request | undefined
  const spanOf = ({ remotingType, data }: Request) =>
    JSON.stringify([remotingType, ...spanFields.map((field) => data?.[field])])
  if (!stored || spanOf(request) === spanOf(stored)) return false
  const lacksHours = request.remotingType === 'hours' && !(request.data?.startTime && request.data.endTime)
  // Hours that were stored without a length, or past midnight, may still move to another day as they are.
  const lengthOf = ({ data }: Request) => Number(data?.endTime) - Number(data?.startTime)
  const hasOnlyMoved = lastNoTime(request.data ?? {}) && lengthOf(request) === lengthOf(stored)
  return lacksHours || (hasWrongSpan(request) && !hasOnlyMoved)
}

/** Leave is taken by days or by hours, never both. */
export function useHours(data: RequestData | undefined, byHours: boolean): void {
  if (!data) return
  if (byHours) delete data.endDate
  else {
    delete data.startTime
    delete data.endTime
  }
}

/** Takes away what the other way of counting needs; days begin with a single one. */
export function changeSpanMode(request: Request, mode: SpanMode): void {
  const data = (request.data ??= {})
  if (request.type === 'remoting') request.remotingType = mode
  useHours(data, mode === 'hours')
  if (mode === 'days') data.endDate = data.startDate
}

/** A sick leave of which only one day is known lasts that day, and none ends before it begins. */
export function completeDays(data: RequestData): void {
  data.startDate ||= data.endDate
  data.endDate ||= data.startDate
  if (isDayAfter(data.startDate, data.endDate)) data.endDate = data.startDate
}

/** What an approver sees of remote work is what he approves: nothing of the other way of counting travels along. */
export function keepChosenSpan(request: Request): void {
  if (request.type !== 'remoting') return
  request.remotingType = spanModeOf(request)
  useHours(request.data, request.remotingType === 'hours')
}
