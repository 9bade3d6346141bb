import type { RequestData } from '@/core/types'

type Moment = 'startDate' | 'endDate' | 'startTime' | 'endTime'

const isDate = (value: unknown): value is Date => value instanceof Date && !Number.isNaN(value.getTime())

/** An end that comes before its start moves to it. */
function pullEnd(data: RequestData, start: Moment, end: Moment): void {
  const [from, to] = [data[start], data[end]]
  if (isDate(from) && isDate(to) && to < from) data[end] = from
}

/** After the start was chosen; an end that is missing begins there too. */
export function startChosen(data: RequestData, start: Moment, end: Moment): void {
  data[end] ??= data[start]
  pullEnd(data, start, end)
}

/** After the end was chosen. */
export const endChosen = pullEnd
