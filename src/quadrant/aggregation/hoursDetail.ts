import type { HoursDetail } from '../types'

/**
 * Engines box every number of a field that is known to hold fractions, zeros too. A field that has once held
 * something else keeps its zeros plain, and most fields of a large account are zeros.
 */
export function keep_zeros_plain(sample: object): void {
  for (const field of Object.keys(sample)) (sample as Record<string, unknown>)[field] = undefined
}
keep_zeros_plain(init_hours_detail())

/** The zeros of every record that has no hours yet; shared, since details are never changed. */
export const NO_HOURS: HoursDetail = Object.freeze(init_hours_detail())

export function init_hours_detail(value = 0): HoursDetail {
  return {
    total_hours: value,
    day_hours: value,
    night_hours: value,
    day_festive: value,
    night_festive: value,
  }
}

/** The sum of two details; only positive hours without a category are carried on. */
export function aggregate_hours(a: HoursDetail, b: HoursDetail | undefined): HoursDetail
export function aggregate_hours(a: HoursDetail | undefined, b: HoursDetail): HoursDetail
export function aggregate_hours(a?: HoursDetail, b?: HoursDetail): HoursDetail | undefined
export function aggregate_hours(a?: HoursDetail, b?: HoursDetail): HoursDetail | undefined {
  if (!a && !b) return undefined
  const { total_hours, day_hours, night_hours, day_festive, night_festive, unassigned_hours } = a ?? NO_HOURS
  const more = b ?? NO_HOURS
  // Some come as texts from forms. What is missing or no number counts as nothing, so that no sum is spoilt.
  const sum: { -readonly [Field in keyof HoursDetail]: HoursDetail[Field] } = {
    total_hours: (Number(total_hours) || 0) + (Number(more.total_hours) || 0),
    day_hours: (Number(day_hours) || 0) + (Number(more.day_hours) || 0),
    night_hours: (Number(night_hours) || 0) + (Number(more.night_hours) || 0),
    day_festive: (Number(day_festive) || 0) + (Number(more.day_festive) || 0),
    night_festive: (Number(night_festive) || 0) + (Number(more.night_festive) || 0),
  }
  const unassigned = positive(unassigned_hours) + positive(more.unassigned_hours)
  if (unassigned > 0) sum.unassigned_hours = unassigned
  return sum
}

function positive(hours: number | undefined): number {
  return hours && hours > 0 ? hours : 0
}
