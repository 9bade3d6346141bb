import { findBy } from '@/core/lookup'
import { rootScope } from '@/core/rootScope'
import type { Employee } from '@/core/types'
import { get_shifts, type ShiftDay } from './shiftsMetadata'

/** A day of a regular shift, as calendars draw it. */
export interface ShiftEventSource {
  startTime: Date
  endTime: Date
  breaks: ShiftDay['breaks']
  employee_id: string
  profile_picture?: string
}

/** The regular working hours of several people of the user's company. */
export const ShiftsAndClockingsService = {
  getShifts(
    employees: readonly Employee[],
    _unused: unknown,
    first: Date,
    last: Date,
  ): Record<string, ShiftDay[] | undefined> {
    const { company } = rootScope
    return Object.fromEntries(
      employees.map((employee) => [employee._id, company && get_shifts(employee, company, first, last)]),
    )
  },

  getShiftsAsEventSources(
    employees: readonly Employee[],
    unused: unknown,
    first: Date,
    last: Date,
  ): ShiftEventSource[] {
    const shifts = ShiftsAndClockingsService.getShifts(employees, unused, first, last)
    return employees.flatMap(({ _id }) =>
      (shifts[_id] ?? []).map(({ start, end, breaks }) => ({
        startTime: start,
        endTime: end,
        breaks,
        employee_id: _id,
        profile_picture: findBy(rootScope.all_people_unique, '_id', _id)?.profile_picture,
      })),
    )
  },
}
