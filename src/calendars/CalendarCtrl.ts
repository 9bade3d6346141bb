import { onIonViewWillEnter } from '@ionic/vue'
import { onScopeDispose, shallowRef } from 'vue'
import { screenState, stateParams, stateReloads } from '@/core/navigation'
import { eventBus } from '@/core/eventBus'
import { SingleModal } from '@/widgets/modals/singleModal'
import { CalendarLinks } from './CalendarLinks'
import { freeWeekdays } from './freeWeekdays'
import { MonthCalendar } from './MonthCalendar'

/** The day that the screen was asked to show; months count from 0. */
function askedDay(): Date | undefined {
  const { year, month, day } = stateParams()
  const parts = [year, month, day].filter((part): part is number => Number.isInteger(part))
  return parts.length === 3 ? new Date(parts[0], parts[1], parts[2]) : undefined
}

/** Who is away in the whole company, a month at a time. */
export function CalendarCtrl() {
  const calendar = shallowRef<MonthCalendar>()
  const freeDays = shallowRef(freeWeekdays())
  const modal = SingleModal()
  const links = CalendarLinks()
  void links.load()

  /** However far the user went, he begins anew when he comes back. */
  const enter = () => void (calendar.value = MonthCalendar(askedDay() ?? new Date()))
  onIonViewWillEnter(enter)

  function followSession() {
    freeDays.value = freeWeekdays()
    void calendar.value?.loadMonth()
  }
  const stops = [stateReloads.on(screenState('calendar'), enter), eventBus.on('updateDocs', followSession)]
  onScopeDispose(() => stops.forEach((stop) => stop()))

  return {
    calendar,
    freeDays,
    showICalModal() {
      if (!links.worker_calendars) void links.load()
      return modal.open(() => import('@/templates/ical-modal.vue'), { links })
    },
  }
}
