import type { Request } from '@/core/types'

/** How the hours of a kind count, as the backend has worked them out. */
export type HoursDetail = 'day_hours' | 'night_hours' | 'day_festive' | 'night_festive'

const hasDetail = ({ extra_hours_detail }: Request) => Object.keys(extra_hours_detail ?? {}).length > 0

/** Somebody has said from when to when. */
export const isNormalOvertime = (request: Request): boolean =>
  Boolean(request.data?.startTime && request.data.endTime) && !hasDetail(request)

/** The backend has found hours beyond the schedule: it knows how many, and no times. */
export const isDraftOvertime = (request: Request): boolean =>
  !request.data?.startTime && !request.data?.endTime && hasDetail(request)

const pairs: HoursDetail[][] = [
  ['day_hours', 'night_hours'],
  ['day_festive', 'night_festive'],
]

/** The counts of a draft, those of working days apart from those of holidays; a pair without hours is left out. */
export function countsOfDraft(request: Request): { kind: HoursDetail; hours: number }[] {
  if (!isDraftOvertime(request)) return []
  const hoursOf = (kind: HoursDetail) => Number(request.extra_hours_detail?.[kind] ?? 0)
  return pairs
    .filter((pair) => pair.some(hoursOf))
    .flatMap((pair) => pair.map((kind) => ({ kind, hours: hoursOf(kind) })))
}
