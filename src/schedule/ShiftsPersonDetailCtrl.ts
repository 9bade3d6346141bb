import dayjs from 'dayjs'
import { computed } from 'vue'
import { dayAfter, weekOf } from '@/core/weeks'
import { SingleModal } from '@/widgets/modals/singleModal'
import { OwnWeeks } from './OwnWeeks'
import type { ScheduleSlot } from './scheduleWeek'
import { weekTitle } from './weekTitle'

/** When the signed-in employee works, a week at a time. */
export function ShiftsPersonDetailCtrl() {
  const weeks = OwnWeeks()
  const modal = SingleModal()

  const titleAt = (distance: number) =>
    weekTitle(dayAfter(weeks.monday.value, 7 * distance), weekOf(new Date()).start)

  return {
    ...weeks,
    viewTitle: computed(() => ({
      title: titleAt(0),
      note: dayjs(weeks.monday.value).format('D MMM YYYY'),
      before: titleAt(-1),
      after: titleAt(1),
    })),
    showScheduleDetail: ({ date, events }: ScheduleSlot) =>
      modal.open(() => import('@/templates/schedule-detail-modal.vue'), { events, currentDay: date }),
  }
}
