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

/** Results by the first day of their week; nothing for one that couldn't be counted. */
const weeks = shallowRef(new Map<string, QuadrantResult | undefined>())

export function clear_quadrant_cache(): void {
  weeks.value = new Map()
}

function countWeek(build: typeof build_quadrant, week: dayjs.Dayjs): QuadrantResult | undefined {
  const { fixedMobileDatesEmp, fixedMobileDatesComp, public_calendars } = rootScope
  const dates = { $gte: week.subtract(1, 'week').toDate(), $lte: week.add(2, 'weeks').toDate() }
  try {
    // The engine itself refuses to work without a company or the holidays.
    return build(fixedMobileDatesEmp, fixedMobileDatesComp!, { dates }, public_calendars!)
  } catch (error) {
    console.error('The hours of a week could not be counted', error)
    return undefined
  }
}

/**
 * The user's figures for a day, or nothing while they are not known. A template that shows them follows the engine's
 * arrival and any new record.
 */
export function cached_quadrant_service2(date: Date): QuadrantAggregation | typeof noFigures | undefined {
  const known = weeks.value
  if (!engine.value) {
    void loadEngine()
    return undefined
  }
  const week = dayjs(date).startOf('week')
  const key = keyOf(week)
  if (!known.has(key)) known.set(key, countWeek(engine.value, week))
  const result = known.get(key)
  return result && (result.days[keyOf(dayjs(date))] ?? noFigures)
}
