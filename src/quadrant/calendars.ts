import type { BankingHoliday, Calendar, QuadrantCompany } from './types'
import { format_key } from './time'
import { records_of } from './wallClock'

type CalendarOwner = Pick<QuadrantCompany, 'calendars'>

/**
 * Merges into a calendar the holidays of the company calendars that it lists and of its parent. Where two have a
 * holiday on one day, the nearer calendar's stands. `resolving` holds the calendars that wait for this one, so that
 * a calendar among its own ancestors ends the chain.
 */
export function resolve_calendar(
  calendar: Calendar,
  calendars: Calendar[],
  company?: CalendarOwner | null,
  resolving: readonly Calendar[] = [],
): Calendar {
  const chain = [...resolving, calendar]
  const parent = calendar.parent ? calendars.find(({ name }) => name === calendar.parent) : undefined
  if (calendar.companyCalendars?.length) resolve_company_calendars(calendar, calendars, company, chain)
  if (!parent || chain.includes(parent)) return calendar

  if (parent.parent && !parent.resolved) resolve_calendar(parent, calendars, null, chain)
  merge_calendars(calendar, parent)
  calendar.resolved = true
  return calendar
}

export function resolve_company_calendars(
  calendar: Calendar,
  calendars: Calendar[],
  company?: CalendarOwner | null,
  resolving: readonly Calendar[] = [],
): Calendar {
  const listed = new Set((calendar.companyCalendars ?? []).map(String))
  const taken_in = (company?.calendars ?? []).filter(
    (entry) => entry.isCompanyCalendar && listed.has(String(entry._id)) && !entry.resolved,
  )
  for (const entry of taken_in) {
    if (entry.companyCalendars?.length) {
      // Marked first: calendars may list each other.
      entry.resolved = true
      resolve_calendar(entry, calendars, company, resolving)
    }
    merge_calendars(calendar, entry)
  }
  return calendar
}

export function merge_calendars(child: Calendar, parent: Calendar): Calendar {
  const years = (child.years ??= [])
  for (const { year, bankingHolidays } of records_of(parent.years)) {
    let own = years.find((entry) => entry.year === year)
    if (!own) years.push((own = { year, bankingHolidays: [] }))
    own.bankingHolidays = merge_year(own.bankingHolidays, bankingHolidays, parent.name, child.name)
  }
  return child
}

/** One year's holidays: the child's own, and the parent's on the days that the child leaves free. */
export function merge_year(
  child: BankingHoliday[] | undefined,
  parent: BankingHoliday[] | undefined,
  parent_name: string | undefined,
  child_name: string | undefined,
): BankingHoliday[] {
  const own = copy(child).map((holiday) => ({ ...holiday, source: child_name }))
  const taken = new Set(own.map(day_of))
  const inherited = copy(parent).filter((holiday) => !taken.has(day_of(holiday)))
  return [...own, ...inherited.map((holiday) => ({ ...holiday, source: holiday.source || parent_name }))]
}

/** Through JSON text, as the records travel: dates become texts. */
function copy(holidays: BankingHoliday[] | null | undefined): BankingHoliday[] {
  return records_of(JSON.parse(JSON.stringify(holidays ?? [])))
}

function day_of({ start }: BankingHoliday): string {
  return format_key(new Date(start))
}
