/*
 * Decides whether a request counts as worked time. Remoting depends on a company setting alone; an
 * absence needs both calculate_compensated and a subtype from the list. A caller that names no
 * compensation gets false.
 */
import type { AbsenceEntry, QuadrantEmployeeInput } from '../types'

/** Which requests may count as worked time instead of absence. */
export type Compensation = 'absence' | 'remoting'

const COMPENSATED_ABSENCES = ['business_trip', 'union', 'training', 'compensation_bank_holiday']

export function compensates(
  compensation: Compensation | undefined,
  { request_subtype = '' }: AbsenceEntry,
  { calculate_compensated, company }: QuadrantEmployeeInput,
): boolean {
  if (compensation === 'remoting') return !!company.parametrization?.remoting_compensated_by_clocking
  return (
    compensation === 'absence' && !!calculate_compensated && COMPENSATED_ABSENCES.includes(request_subtype)
  )
}
