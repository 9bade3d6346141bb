import { calendarDay } from '@/core/dates'
import type { Request } from '@/core/types'
import { SingleModal } from '@/widgets/modals/singleModal'
import { freeWeekdays } from './freeWeekdays'
import { MonthCalendar } from './MonthCalendar'

/** Shows who else is away around the time of a request. Opened again, it is where the user left it. */
export function RequestCalendar() {
  const modal = SingleModal()
  let calendar: MonthCalendar | undefined

  return {
    showCalendarModal({ data, companies_id }: Request) {
      calendar ??= MonthCalendar(calendarDay(data?.startDate) ?? new Date())
      return modal.open(() => import('@/templates/vacations-calendar-modal.vue'), {
        calendar,
        freeDays: freeWeekdays(companies_id),
      })
    },
  }
}
