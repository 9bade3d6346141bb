import { storedDay } from './dates'

type DayFields = { readonly [field: string]: true | DayFields }

const span = { start: true, end: true } as const
const dates = { startDate: true, endDate: true } as const
const calendar = { years: { bankingHolidays: span } } as const

/**
 * Where people, companies and calendars hold whole days. All other dates are moments or times of day, those of shifts,
 * clockings and day patterns among them.
 */
const dayFields: DayFields = {
  ...calendar,
  // Of people.
  absences: dates,
  employment_periods: dates,
  contract_data: { ...dates, history: { '*': span } },
  workplace_history: span,
  ceaseDate: true,
  startClockingFrom: true,
  sequences: span,
  deleted_sequences: span,
  unavailabilities: span,
  incidences: { ...span, date: true },
  contract_hours: { until: true },
  positions: { until: true },
  locations: { until: true },
  skills: { until: true },
  // Of companies.
  calendars: calendar,
  schedules: { ...span, descriptors: { ...span, periods: span } },
  parametrization: { personal_matters: { years: { year: true } } },
}

/**
 * Puts the days of what the time accounts are made from at this phone's midnight, in place. Those that were written
 * elsewhere would begin a day early west of there.
 */
export function withLocalDays<Records>(records: Records): Records {
  moveDays(records, dayFields)
  return records
}

function moveDays(value: unknown, fields: DayFields): void {
  if (Array.isArray(value)) return value.forEach((item) => moveDays(item, fields))
  if (typeof value !== 'object' || value === null) return
  const holder = value as Record<string, unknown>
  for (const name in fields) {
    const within = fields[name]
    for (const field of name === '*' ? Object.keys(holder) : [name]) {
      const item = holder[field]
      if (within !== true) moveDays(item, within)
      else if (item instanceof Date) holder[field] = storedDay(item) ?? item
    }
  }
}
