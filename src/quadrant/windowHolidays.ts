import { resolve_calendar } from './calendars'
import { addDays, format_key } from './time'
import type { BankingHoliday, Calendar, QuadrantCompany, QuadrantFilter } from './types'

/** By calendar, then by day key: the title of that day's holiday. */
export type FestiveTitles = Record<string, Record<string, string | undefined>>

export interface WindowHolidays {
  resolved_calendars: Record<string, Calendar>
  festive_titles: FestiveTitles
}

/** Gives every calendar its holidays of the window and of the day on either side of it. */
export function resolve_holidays(
  companies: QuadrantCompany[],
  calendars: Calendar[],
  dates: QuadrantFilter['dates'],
): WindowHolidays {
  const resolved_calendars: Record<string, Calendar> = {}
  const festive_titles: FestiveTitles = {}
  const first = format_key(addDays(dates.$gte, -1))
  const last = format_key(addDays(dates.$lte, 1))

  for (const company of companies) {
    for (const entry of company.calendars ?? []) {
      const calendar = resolve_calendar(entry, calendars, company)
      if (calendar.years) calendar.all_banking_holidays = holidays_between(calendar, first, last)
      if (!calendar._id) continue
      resolved_calendars[calendar._id] = calendar
      add_titles((festive_titles[calendar._id] ??= {}), calendar.all_banking_holidays ?? [])
    }
  }
  return { resolved_calendars, festive_titles }
}

/** Leaves only the holidays of the window itself, as callers read them. */
export function drop_frontier_holidays(companies: QuadrantCompany[]): void {
  for (const calendar of companies.flatMap((company) => company.calendars ?? [])) {
    calendar.all_banking_holidays = (calendar.all_banking_holidays ?? []).filter(
      (holiday) => !holiday.frontier,
    )
    for (const year of calendar.years ?? []) {
      for (const holiday of year.bankingHolidays ?? []) delete holiday.frontier
    }
  }
}

function holidays_between(calendar: Calendar, first: string, last: string): BankingHoliday[] {
  const found: BankingHoliday[] = []
  for (const holiday of (calendar.years ?? []).flatMap((year) => year.bankingHolidays ?? [])) {
    const key = holiday_key(holiday)
    if (!key) {
      if (holiday.start) console.error('ERROR invalid', holiday, holiday.start)
      continue
    }
    if (Number(key) < Number(first) || Number(key) > Number(last)) continue
    if (key === first || key === last) holiday.frontier = true
    found.push(holiday)
  }
  return found
}

/** A later holiday of the same day gives the day its title. */
function add_titles(titles: FestiveTitles[string], holidays: BankingHoliday[]): void {
  for (const holiday of holidays) {
    const key = holiday_key(holiday)
    if (key) titles[key] = holiday.title
  }
}

const BARE_DAY = /^(\d{4})-(\d{2})-(\d{2})$/

/**
 * The day of a holiday, by the local clock. Merged holidays start at a date-time text that names the local
 * midnight of the day: its leading year, month and day are those of the evening before.
 */
function holiday_key({ start }: BankingHoliday): string | undefined {
  if (!start) return undefined
  const bare = typeof start === 'string' ? BARE_DAY.exec(start) : null
  if (bare) return bare.slice(1).join('')
  const date = new Date(start)
  return Number.isNaN(date.getTime()) ? undefined : format_key(date)
}
