/*
 * Reads shifts out of the store in one common form, Planned, and answers who could take them over.
 * Shifts of employees are nested in their records and keep a reference to their holder, while open
 * shifts are records of their own without one. The search for swaps combines these lists with
 * overlaps and colleaguesOf.
 */
import type { Team } from '../../src/core/types.ts'
import { idList, parts, type Store, type StoredRecord } from '../store.ts'

export interface Planned {
  _id: string
  start: string
  end: string
  /** Whose it is; an open shift is nobody's. */
  employee?: StoredRecord
}

export const shiftsOfEmployee = (employee: StoredRecord | undefined): Planned[] =>
  parts(employee, 'shifts').map(({ _id, start, end }) => ({
    _id: String(_id),
    start: String(start),
    end: String(end),
    employee,
  }))

export const openShifts = (store: Store, companyId: unknown): Planned[] =>
  store
    .list('open_shifts')
    .filter(({ companies_id }) => companies_id === companyId)
    .map(({ _id, start, end }) => ({ _id, start: String(start), end: String(end) }))

/**
 * Texts compare like times because all are ISO dates in the same form. The limits are strict, so a
 * shift from 06:00 to 14:00 does not overlap one from 14:00 to 22:00.
 */
export const overlaps = (one: Planned, other: Planned): boolean =>
  one.start < other.end && other.start < one.end

/** Only those who do the same work can stand in for each other. */
export function colleaguesOf(store: Store, employee: StoredRecord): StoredRecord[] {
  const teams = (store.find('companies', employee.companies_id)?.teams ?? []) as Team[]
  // Only the teams that include the employee count; somebody who is in none has no colleagues.
  const ids = teams
    .map((team) => idList(team.last_involved_employees_id))
    .filter((members) => members.includes(employee._id))
    .flat()
  // Two people may share several teams, so the set keeps each id once. Ids without an employee
  // record drop out, and so do people with a ceaseDate.
  return [...new Set(ids)]
    .filter((id) => id !== employee._id)
    .flatMap((id) => store.find('employees', id) ?? [])
    .filter(({ ceaseDate }) => !ceaseDate)
}
