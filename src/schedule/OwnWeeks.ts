import { computed, onScopeDispose, ref, shallowReactive, shallowRef, watch } from 'vue'
import { rootScope } from '@/core/rootScope'
import { nextTurn } from '@/core/slices'
import { dayAfter, daysOf, weekOf, type Week } from '@/core/weeks'
import type { QuadrantFilter } from '@/quadrant/types'
import { scheduleWeek, type ScheduleSlot } from './scheduleWeek'

/** What the user's records say of a week, by the engine on the phone. */
async function planOf(week: Week): Promise<ScheduleSlot[]> {
  const { build_quadrant } = await import('@/quadrant')
  const { fixedMobileDatesEmp, fixedMobileDatesComp, company, public_calendars } = rootScope
  const window: Pick<QuadrantFilter, 'dates' | 'group_by' | 'omit_start_clocking_from'> = {
    dates: { $gte: week.start, $lte: week.end },
    group_by: { time: 'day', dimension: 'employees' },
    // The schedule was there before anybody clocked.
    omit_start_clocking_from: true,
  }
  // The engine itself refuses to work without a company or the holidays.
  const { workers } = build_quadrant(fixedMobileDatesEmp, fixedMobileDatesComp!, window, public_calendars!)
  return scheduleWeek(daysOf(week), workers[0]?.days ?? {}, { settings: company?.parametrization })
}

/** The user's schedule week by week. Those beside the one that shows are ready before a finger brings them in. */
export function OwnWeeks() {
  const monday = shallowRef(weekOf(new Date()).start)
  const plans = shallowReactive(new Map<number, ScheduleSlot[]>())
  const hasFailed = ref(false)

  const weekAt = (distance: number) => weekOf(dayAfter(monday.value, 7 * distance))
  const pages = computed(() =>
    [-1, 0, 1].map((distance) => {
      const week = weekAt(distance)
      const key = week.start.getTime()
      return { key: String(key), days: plans.get(key) ?? daysOf(week).map((date) => ({ date })) }
    }),
  )

  /** Made since the records last changed. */
  const current = new Set<number>()
  let lastRun = 0
  /** One week at a time, so that the screen answers in between. */
  async function prepare(): Promise<void> {
    const run = ++lastRun
    hasFailed.value = false
    try {
      for (const distance of [0, 1, -1]) {
        await nextTurn()
        if (run !== lastRun) return
        const week = weekAt(distance)
        const key = week.start.getTime()
        if (current.has(key)) continue
        const plan = await planOf(week)
        if (run !== lastRun) return
        plans.set(key, plan)
        current.add(key)
      }
    } catch (error) {
      console.error('The schedule could not be worked out', error)
      hasFailed.value = !current.has(monday.value.getTime())
    }
  }

  function renew() {
    current.clear()
    void prepare()
  }
  watch(
    () => [rootScope.fixedMobileDatesEmp, rootScope.fixedMobileDatesComp, rootScope.public_calendars],
    renew,
    { immediate: true },
  )
  onScopeDispose(() => lastRun++)

  return {
    monday,
    pages,
    hasFailed,
    prepare,
    turn(direction: 1 | -1) {
      monday.value = weekAt(direction).start
      void prepare()
    },
  }
}
