import type { ClockingRequest } from '../ClockingRequest'

const MINUTE = 60_000
const minuteOf = (date: Date | undefined) => date && Math.floor(date.getTime() / MINUTE)

/** The fields know no seconds: times that show the stored minute are the stored times. */
export function keepSeconds({ data, _original }: ClockingRequest): void {
  const stored = (_original as ClockingRequest | undefined)?.data
  if (!stored) return
  for (const field of ['startDate', 'stopDate'] as const) {
    const before = stored[field]
    if (before && minuteOf(data[field]) === minuteOf(before)) data[field] = new Date(before)
  }
}
