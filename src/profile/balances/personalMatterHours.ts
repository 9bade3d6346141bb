import { calendarDay } from '@/core/dates'
import type { Employee } from '@/core/types'
import type { PersonalMatterBalance } from '@/quadrant/leaveBalance'
import { twoDecimals } from '@/leave/vacation/balanceTexts'
import type { ListDataItem } from '@/widgets/lists/rows'

const endOf = (day: Date) => new Date(day.getFullYear(), day.getMonth(), day.getDate(), 23, 59, 59, 999)

/** Hours can be taken until the year ends, or the contract where that ends before. */
export function lastDayToTake(employee: Employee, now = new Date()): Date {
  const endOfYear = endOf(new Date(now.getFullYear(), 11, 31))
  const lastDay = calendarDay(employee.contract_data?.endDate as Date | string | undefined)
  const endOfContract = lastDay ? endOf(lastDay) : endOfYear
  return endOfContract < endOfYear ? endOfContract : endOfYear
}

export function personalMatterRows(
  balance: PersonalMatterBalance | undefined,
  t: (key: string) => string,
): ListDataItem[] {
  if (!balance) return []
  const rows = [
    ['hours-per-company', balance.days_company],
    ['hours-per-employee', balance.days_employee],
    ['hours-available', balance.pending_eoy],
  ] as const
  return rows.flatMap(([name, hours]) => [
    { class: 'item-divider', title: t(`personal-matter-profile-data.${name}`) },
    { id: name, strongDesc: twoDecimals(hours) },
  ])
}
