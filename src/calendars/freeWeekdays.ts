import { getCompany } from '@/core/companies'
import { get_calendar, getFreeDaysinDateFormat } from '@/core/holidayCalendar'
import { rootScope } from '@/core/rootScope'

/** The weekdays on which the user doesn't work in that company, as dates count them. */
export function freeWeekdays(companyId?: string): (number | undefined)[] {
  if (!rootScope.employee) return []
  const { contract_data } = get_calendar(rootScope.employee, getCompany(companyId))
  return getFreeDaysinDateFormat(contract_data.freeDays ?? [])
}
