import type { Calendar, DayDescriptor, QuadrantCompany, QuadrantEmployee } from '../src/quadrant'

/** A moment by the clock on the wall, as callers hand it over: in the UTC fields. */
const at = (year: number, month: number, day: number, hour = 0, minute = 0) =>
  new Date(Date.UTC(year, month, day, hour, minute))
const time = (hour: number) => at(1970, 0, 1, hour)

const SHIFTS = [
  { start: time(9), end: time(17) },
  { start: time(7), end: time(15) },
  { start: time(22), end: time(6) },
]

function week({ start, end }: DayDescriptor): DayDescriptor[] {
  const working: DayDescriptor = { start, end, breaks: [{ duration: 30, omit_break: true }] }
  return [{}, working, working, working, working, working, {}]
}

export const publicCalendars: Calendar[] = [
  {
    _id: 'national',
    name: 'National',
    years: Array.from({ length: 12 }, (_, i) => ({
      year: 2014 + i,
      bankingHolidays: [
        [0, 1],
        [0, 6],
        [4, 1],
        [7, 15],
        [9, 12],
        [11, 25],
      ].map(([month, day]) => ({ start: at(2014 + i, month, day), title: `Holiday ${day}/${month + 1}` })),
    })),
  },
]

export function sampleCompany(employees: number): QuadrantCompany {
  const ids = Array.from({ length: employees }, (_, i) => `employee-${i}`)
  return {
    _id: 'company',
    name: 'Sample',
    default_calendar_id: 'own',
    default_contract_id: 'working-days',
    default_schedule_id: 'schedule-0',
    parametrization: { gps_locations: [OFFICE_DOOR] },
    calendars: [{ _id: 'own', name: 'Own', parent: 'National', years: [] }],
    vacation_contract_data: [{ _id: 'working-days', days_count: 22, freeDays: ['Saturday', 'Sunday'] }],
    schedules: SHIFTS.map((shift, i) => ({
      _id: `schedule-${i}`,
      name: `Schedule ${i}`,
      descriptors: [{ fullYearDescriptor: true, days: week(shift) }],
    })),
    workplaces: [{ _id: 'office', businessName: 'Office', tz: 'Europe/Madrid' }],
    teams: Array.from({ length: Math.ceil(employees / 10) }, (_, i) => ({
      _id: `team-${i}`,
      name: `Team ${i}`,
      last_involved_employees_id: ids.slice(i * 10, i * 10 + 10),
    })),
    projects: [{ accountProject: 'P1', description: 'First project' }],
  }
}

/** Ids are as long as the backend's. */
const recordId = (...parts: number[]) => parts.join('0').padStart(24, 'a')

const OFFICE_DOOR = { _id: recordId(7), name: 'Office', latitude: 40.4168, longitude: -3.7038, distance: 12 }

/** An employee with two clockings on each working day of the window, a leave and some overtime. */
export function sampleEmployee(
  index: number,
  first: Date,
  days: number,
  hired = at(2015, 0, 1),
): QuadrantEmployee {
  const schedule = index % SHIFTS.length
  const start = SHIFTS[schedule].start.getUTCHours()
  const dayAt = (day: number, hour: number, minute = 0) =>
    at(first.getUTCFullYear(), first.getUTCMonth(), first.getUTCDate() + day, hour, minute)
  const workingDays = Array.from({ length: days }, (_, day) => day).filter((day) => {
    const weekday = dayAt(day, 0).getUTCDay()
    return weekday !== 0 && weekday !== 6 && (day + index) % 30 > 2
  })
  const clocking = (day: number, part: number) => ({
    request_id: recordId(index, day, part),
    person_id: recordId(index),
    type: 'clocking',
    subtype: 'auto',
    status: 'done',
    startDate: dayAt(day, start + part * 4, (index + day) % 10),
    stopDate: dayAt(day, start + part * 4 + 4, part ? (index * day) % 20 : 0),
    location_match_in: OFFICE_DOOR,
    location_match_out: OFFICE_DOOR,
    project: 'P1',
  })
  return {
    _id: `employee-${index}`,
    companies_id: 'company',
    email: `employee-${index}@example.com`,
    firstName: 'Name',
    lastName: `Surname ${index}`,
    contract_data: { workerplace: 'office', schedule_id: `schedule-${schedule}`, startDate: hired },
    employment_periods: [{ startDate: hired }],
    contract_hours: [{ contract_hours: { week: { regular: 40 } } }],
    presences: workingDays.flatMap((day) => [clocking(day, 0), clocking(day, 1)]),
    documents: Array.from({ length: 14 }, (_, month) => ({
      type: 'payroll',
      name: `payroll-${month}.pdf`,
      date: dayAt(-30 * month, 0),
      hmac: recordId(index, month),
    })),
    absences: Array.from({ length: Math.ceil(days / 30) }, (_, month) => ({
      request_id: recordId(index, month),
      request_type: index % 4 ? 'vacation' : 'sickness',
      status: 'done',
      startDate: dayAt(month * 30 - (index % 30), 0),
      endDate: dayAt(month * 30 - (index % 30) + 2, 0),
    })),
  }
}
