import { onScopeDispose, ref, shallowRef } from 'vue'
import { included } from '@/core/accountFilter'
import { appStore } from '@/core/appStore'
import { toUTC } from '@/core/dates'
import { eventBus } from '@/core/eventBus'
import { fetchQuadrant } from '@/core/LambdaQuadrantService'
import { daysOf, weekOf, type Week } from '@/core/weeks'
import { scheduleWeek, type ShownDay } from './scheduleWeek'

const emptyDays = (week: Week): ShownDay[] => daysOf(week).map((date) => ({ date }))

/** The user's week as the backend plans it. */
export function BackendWeek() {
  const { state } = appStore
  const week = shallowRef(weekOf(new Date()))
  const days = shallowRef(emptyDays(week.value))
  const isLoading = ref(false)
  const hasFailed = ref(false)

  /** The filter wants to hear of everybody who is left out. */
  const people = () => ({
    ...Object.fromEntries(state.all_people_unique.map(({ _id }) => [_id, true])),
    ...included([state.employee._id ?? '']),
  })

  async function load(): Promise<void> {
    const asked = week.value
    const isStillShown = () => asked === week.value
    isLoading.value = true
    hasFailed.value = false
    try {
      const { workers } = await fetchQuadrant({
        transform_mode: 'app_my_schedule',
        dates: { $gte: toUTC(asked.start), $lte: toUTC(asked.end) },
        people: people(),
        group_by: { time: 'day', dimension: 'employees' },
      })
      const plans = workers?.[0]?.days
      if (!plans) throw new TypeError('The answer holds no week of the user')
      if (!isStillShown()) return
      const conversion = { settings: state.company.parametrization, isFromBackend: true }
      days.value = scheduleWeek(daysOf(asked), plans, conversion)
    } catch {
      hasFailed.value = isStillShown()
    } finally {
      if (isStillShown()) isLoading.value = false
    }
  }

  function show({ start }: Pick<Week, 'start'>) {
    week.value = weekOf(start)
    days.value = emptyDays(week.value)
    void load()
  }

  // Shifts may have changed, too, when the session has been loaded anew.
  onScopeDispose(eventBus.on('scroll.refreshComplete', load))

  return { days, isLoading, hasFailed, load, show }
}
