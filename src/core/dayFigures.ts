import dayjs from 'dayjs'
import { shallowRef } from 'vue'
import type { build_quadrant, QuadrantAggregation, QuadrantResult } from '@/quadrant'
import { rootScope } from './rootScope'

/** The engine is large and no first screen needs it, so it arrives when a day is first asked for. */
const engine = shallowRef<typeof build_quadrant>()
let loading = false

async function loadEngine(): Promise<void> {
  if (loading) return
  loading = true
  try {
    engine.value = (await import('@/quadrant')).build_quadrant
  } catch (error) {
    console.error('The time-accounting engine could not be loaded', error)
  } finally {
    loading = false
  }
}

const keyOf = (day: dayjs.Dayjs) => day.format('YYYYMMDD')
const noFigures = { worked_hours: 0 }

/** Results by the first day of their week. */
const weeks = shallowRef(new Map<string, QuadrantResult>())

export function clear_quadrant_cache(): void {
  weeks.value = new Map()
}

/** The user's figures for a day. A template that shows them follows the engine's arrival and any new record. */
export function cached_quadrant_service2(date: Date): QuadrantAggregation | typeof noFigures {
  const known = weeks.value
  if (!engine.value) {
    void loadEngine()
    return noFigures
  }
  const week = dayjs(date).startOf('week')
  let result = known.get(keyOf(week))
  if (!result) {
    const { fixedMobileDatesEmp, fixedMobileDatesComp, public_calendars } = rootScope
    const dates = { $gte: week.subtract(1, 'week').toDate(), $lte: week.add(2, 'weeks').toDate() }
    // The engine itself refuses to work without a company or the holidays.
    result = engine.value(fixedMobileDatesEmp, fixedMobileDatesComp!, { dates }, public_calendars!)
    known.set(keyOf(week), result)
  }
  return result.days[keyOf(dayjs(date))] ?? noFigures
}
