import { reactive, toRaw } from 'vue'
import type { QuadrantCompany, QuadrantEmployee } from '@/quadrant/types'
import { getCompany } from './companies'
import { clone, fixMobileDatesInPatch } from './dates'
import { clear_quadrant_cache } from './dayFigures'
import { withLocalDays } from './engineDays'
import { get_calendar, type PersonalCalendar } from './holidayCalendar'
import { rootScope } from './rootScope'
import { applyCompanyTheme } from './theme'
import type { BackendRecord, Company, Employee } from './types'

/** The schedule engine's view of a record: wall-clock dates, and nothing that only saving needs. */
export function forEngine<View>(record: object | undefined): View | undefined {
  if (!record) return undefined
  const { _original, ...values } = toRaw(record) as BackendRecord
  return fixMobileDatesInPatch(withLocalDays(clone(values))) as View
}

/** The only way to change the signed-in employee. */
export function updateEmployee(employee: Employee | undefined): void {
  rootScope.employee = employee && reactive(toRaw(employee))
  rootScope.fixedMobileDatesEmp = forEngine<QuadrantEmployee>(employee)
  clear_quadrant_cache()
}

/** The only way to change the active company. */
export function updateCompany(company: Company | undefined): void {
  rootScope.company = company && reactive(toRaw(company))
  applyCompanyTheme(company)
  rootScope.fixedMobileDatesComp = forEngine<QuadrantCompany>(company)
  clear_quadrant_cache()
}

/** The holidays and the vacation policy of people, each by his own company. */
export function calendarsOf(
  people: readonly Employee[],
  companyOf: (person: Employee) => Company | undefined,
): Record<string, PersonalCalendar> {
  const calendars: Record<string, PersonalCalendar> = {}
  for (const person of people) calendars[person._id] = get_calendar(person, companyOf(person))
  return calendars
}

/** Works out everybody's holidays and vacation policy anew. */
export function refresh_calendar(): void {
  const company = toRaw(rootScope.company)
  rootScope.calendars = {
    ...calendarsOf(rootScope.people ?? [], () => company),
    ...calendarsOf(rootScope.other_employees ?? [], ({ companies_id }) => toRaw(getCompany(companies_id))),
  }
}
