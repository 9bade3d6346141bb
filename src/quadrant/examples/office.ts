import { clone, fixMobileDatesInPatch } from '../../core/dates'
import { build } from '../builder'
import { addDays, format_key, parse_key } from '../time'
import type {
  Calendar,
  DayDescriptor,
  Presence,
  QuadrantAggregation,
  QuadrantCompany,
  QuadrantEmployee,
  QuadrantFilter,
} from '../types'

/** A moment on the clock of the phone: "2024-03-04 09:00", or the midnight of "2024-03-04". */
export const at = (text: string): Date => new Date(`${text.slice(0, 10)}T${text.slice(11) || '00:00'}`)

/** A time of day. */
export const time = (text: string): Date => at(`1970-01-01 ${text}`)

/** The same hours from Monday to Friday. */
export function working_week(hours: DayDescriptor): DayDescriptor[] {
  return [{}, hours, hours, hours, hours, hours, {}]
}

export const schedule = (hours: DayDescriptor) => ({
  _id: 'schedule',
  name: 'Office hours',
  descriptors: [{ fullYearDescriptor: true, days: working_week(hours) }],
})

/** A clocking by its first moment and the time, or the later moment, at which it stopped. */
export function clocking(start: string, stop?: string, more: Partial<Presence> = {}): Presence {
  const stop_text = stop && stop.length <= 5 ? `${start.slice(0, 10)} ${stop}` : stop
  return {
    _id: `clocking ${start}`,
    request_id: `clocking ${start}`,
    status: 'approved',
    startDate: at(start),
    ...(stop_text && { stopDate: at(stop_text) }),
    ...more,
  }
}

export interface Example {
  employee?: Partial<QuadrantEmployee>
  company?: Partial<QuadrantCompany>
  calendars?: Calendar[]
  filter?: Partial<QuadrantFilter>
  from: string
  to: string
}

/** The zone in which the phone and its user are. */
const here = () => Intl.DateTimeFormat().resolvedOptions().timeZone

/** Works an example out as the screens do: on copies of the records, prepared the same way. */
export function account({ employee, company, calendars = [], filter, from, to }: Example) {
  const company_record: QuadrantCompany = {
    _id: 'company',
    default_schedule_id: 'schedule',
    default_contract_id: 'vacation',
    default_calendar_id: 'calendar',
    vacation_contract_data: [{ _id: 'vacation', days_count: 22, freeDays: ['Saturday', 'Sunday'] }],
    calendars: [{ _id: 'calendar', name: 'Office' }],
    workplaces: [{ _id: 'office', tz: here() }],
    parametrization: {},
    ...company,
  }
  const employee_record: QuadrantEmployee = {
    _id: 'employee',
    companies_id: 'company',
    firstName: 'Ana',
    lastName: 'Ruiz',
    ...employee,
    contract_data: { workerplace: 'office', startDate: at('2020-01-01'), ...employee?.contract_data },
  }
  const result = build(
    fixMobileDatesInPatch(clone(employee_record)),
    fixMobileDatesInPatch(clone(company_record)),
    { dates: { $gte: at(from), $lte: at(to) }, ...filter },
    clone(calendars),
  )
  return { result, worker: result.workers[0] }
}

/** One figure of each day from the first to the last; a day of which nothing is known counts as nothing. */
export function by_day(days: Record<string, QuadrantAggregation>, figure: keyof QuadrantAggregation) {
  const keys = Object.keys(days).sort()
  const figures = []
  for (let key = keys[0]; key <= keys[keys.length - 1]; key = day_after(key))
    figures.push(days[key]?.[figure] ?? 0)
  return figures
}

const day_after = (key: string) => format_key(addDays(parse_key(key) as Date, 1))

export const warnings_of = (aggregation: QuadrantAggregation): string[] =>
  aggregation.warnings.map(({ type }) => type)
