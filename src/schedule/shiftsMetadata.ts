import { findBy } from '@/core/lookup'
import { addDays, readDate, startOfDay } from '@/quadrant/time'
import type { Calendar, ScheduleBreak, VacationPolicy } from '@/quadrant/types'

type Origin = 'employee' | 'workplace' | 'company'

interface Shift {
  _id?: string
  type: string
  start?: Date | string
  end?: Date | string
  breaks?: number | ScheduleBreak[]
}

interface Contract {
  workerplace?: string
  shift_id?: string
  calendar_id?: string
  vacation_policies_id?: string
}

interface Defaults {
  default_shift_id?: string
  default_calendar_id?: string
  default_contract_id?: string
}

interface ShiftCompany extends Defaults {
  workplaces?: (Defaults & { _id: string })[]
  calendars?: Calendar[]
  vacation_contract_data?: VacationPolicy[]
  shifts?: Shift[]
}

interface ShiftEmployee {
  _id: string
  contract_data?: Contract
}

/** Which calendar, vacation contract and shift apply to somebody, and who has chosen each of them. */
export interface ShiftsMetadata {
  calendar?: Calendar
  resolved_calendar: null
  calendar_origin: Origin
  contract_data?: VacationPolicy
  contract_data_origin: Origin
  shift: Shift
  shift_origin: Origin
}

/** Only the times of day count. */
const defaultShift = {
  type: 'regular',
  start: new Date(2000, 0, 1, 9),
  end: new Date(2000, 0, 1, 18),
  breaks: 1,
}

export function get_shifts_metadata(employee: ShiftEmployee, company: ShiftCompany): ShiftsMetadata {
  const contract = employee.contract_data ?? {}
  const workplace = findBy(company.workplaces, '_id', contract.workerplace) ?? ({} as Defaults)
  const choose = (own: string | undefined, name: keyof Defaults) => {
    if (own) return { id: own, origin: 'employee' as const }
    if (workplace[name]) return { id: workplace[name], origin: 'workplace' as const }
    return { id: company[name], origin: 'company' as const }
  }

  const shift = choose(contract.shift_id, 'default_shift_id')
  const calendar = choose(contract.calendar_id, 'default_calendar_id')
  const vacation = choose(contract.vacation_policies_id, 'default_contract_id')
  if (!shift.id) console.error('NO SHIFT ID!!!!')
  const known = findBy(company.shifts, '_id', shift.id)
  if (!known) console.error('!!!!!!!SHIFT WITH ID', shift.id, 'NOT FOUND IN COMPANY, USING DEFAULT!!!!!')

  return {
    calendar: findBy(company.calendars, '_id', calendar.id),
    resolved_calendar: null,
    calendar_origin: calendar.origin,
    contract_data: findBy(company.vacation_contract_data, '_id', vacation.id),
    contract_data_origin: vacation.origin,
    shift: known ?? defaultShift,
    shift_origin: shift.origin,
  }
}

export interface ShiftDay {
  day: Date
  start: Date
  end: Date
  breaks: Shift['breaks']
}

/** The hours of a regular shift on every day of the range, free days too; nothing for other kinds of shift. */
export function get_shifts(
  employee: ShiftEmployee,
  company: ShiftCompany,
  first: Date,
  last: Date,
): ShiftDay[] | undefined {
  const metadata = get_shifts_metadata(employee, company)
  console.log(JSON.stringify(metadata))
  const { type, start, end, breaks } = metadata.shift
  if (type !== 'regular') return undefined
  const days: ShiftDay[] = []
  for (let day = first; startOfDay(day) <= last; day = addDays(first, days.length)) {
    days.push({
      day,
      start: merge_date_time(day, readDate(start) ?? defaultShift.start),
      end: merge_date_time(day, readDate(end) ?? defaultShift.end),
      breaks,
    })
  }
  return days
}

/** That day at the time's clock; the milliseconds stay those of the day. */
export function merge_date_time(date: Date, time: Date): Date {
  const merged = new Date(date)
  merged.setHours(time.getHours(), time.getMinutes(), time.getSeconds())
  return merged
}
