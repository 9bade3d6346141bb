import type { HoursDetail } from '../types'

/** Makes a new detail field by field; a missing value, or one that is no number, counts as 0. */
function combine(a: HoursDetail, b: HoursDetail, fn: (a: number, b: number) => number): HoursDetail {
  return {
    total_hours: fn(a.total_hours || 0, b.total_hours || 0),
    day_hours: fn(a.day_hours || 0, b.day_hours || 0),
    night_hours: fn(a.night_hours || 0, b.night_hours || 0),
    day_festive: fn(a.day_festive || 0, b.day_festive || 0),
    night_festive: fn(a.night_festive || 0, b.night_festive || 0),
  }
}

export function multiply_obj(detail: HoursDetail, factor: number): HoursDetail {
  // Adding 0 turns the -0 of a negative factor into 0.
  const product = combine(detail, detail, (hours) => hours * factor + 0)
  const { unassigned_hours } = detail
  if (unassigned_hours === undefined) return product
  return Object.assign(product, { unassigned_hours: unassigned_hours * factor + 0 })
}

export function multiply_obj_vectorial(a: HoursDetail, b: HoursDetail): HoursDetail {
  return combine(a, b, (x, y) => x * y)
}

/** A share of nothing is 0, so that no total is spoilt. */
export function divide_obj_vectorial(a: HoursDetail, b: HoursDetail): HoursDetail {
  return combine(a, b, (x, y) => (y ? x / y : 0))
}

export function substract_obj_vectorial(a: HoursDetail, b: HoursDetail): HoursDetail {
  return combine(a, b, (x, y) => x - y)
}

/** Caps every field at that of the other detail. */
export function max_out_fields(a: HoursDetail, cap: HoursDetail): HoursDetail {
  return combine(a, cap, Math.min)
}

/** Raises every field to that of the other detail. */
export function min_out_fields(a: HoursDetail, floor: HoursDetail): HoursDetail {
  return combine(a, floor, Math.max)
}

/** Scales the categories to the part of the total that counts. */
export function calculate_prorrata_partial_effective_split(
  detail: HoursDetail,
  part: number,
  total: number,
): HoursDetail {
  return { ...combine(detail, detail, (hours) => (total ? (hours * part) / total : 0)), total_hours: part }
}
