import type { Calendar, VacationPolicy } from '@/quadrant/types'
import { findBy } from './lookup'
import type { Company, Employee } from './types'
import { workplaceOf } from './workplaces'

/** The holidays and the vacation policy of one person. */
export interface PersonalCalendar {
  calendar?: Calendar
  contract_data: VacationPolicy
}

/** For people whose company names no vacation policy. */
const defaultVacationPolicy: VacationPolicy = {
  days_count: 22,
  is_natural: false,
  spend_before: { day: 1, month: 0 },
  freeDays: ['Saturday', 'Sunday'],
}

/** The contract names calendar and policy, else the workplace, else the company. */
export function get_calendar(employee: Employee, company: Company | undefined): PersonalCalendar {
  const contract = employee.contract_data
  const workplace = workplaceOf(employee, company)
  const calendarId = contract?.calendar_id || workplace?.default_calendar_id || company?.default_calendar_id
  const policyId =
    contract?.vacation_policies_id || workplace?.default_contract_id || company?.default_contract_id
  return {
    calendar: findBy(company?.calendars, '_id', calendarId),
    contract_data: findBy(company?.vacation_contract_data, '_id', policyId) ?? defaultVacationPolicy,
  }
}

const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

/** Day numbers as dates count them; an unknown name keeps its place without a number. */
export const getFreeDaysinDateFormat = (names: readonly string[]): (number | undefined)[] =>
  names.map((name) => (weekdays.includes(name) ? weekdays.indexOf(name) : undefined))
