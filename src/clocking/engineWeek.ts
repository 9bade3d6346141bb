import { included, wholeGroup } from '@/core/accountFilter'
import { toUTC } from '@/core/dates'
import { LambdaQuadrantService, type BackendQuadrantFilter } from '@/core/LambdaQuadrantService'
import { rootScope } from '@/core/rootScope'
import type { QuadrantResult } from '@/quadrant/types'
import { dayAfter, type Week } from '@/core/weeks'

/** Asks for the time account of a week: of the given people, or of the user alone. */
export function engineWeekFilter({ start, end }: Week, people?: readonly string[]): BackendQuadrantFilter {
  return {
    front_mode: true,
    dates: { $gte: toUTC(start), $lte: toUTC(end) },
    group_by: { time: 'day', dimension: 'employees' },
    ...wholeGroup(),
    people: { _force_filter: true, ...included(people ?? [rootScope.employee?._id ?? '']) },
  }
}

export const requestEngineWeek = (week: Week, people?: readonly string[]): Promise<QuadrantResult> =>
  LambdaQuadrantService.get(engineWeekFilter(week, people))

/**
 * With the day before and the day after: the account lists a clocking by the shift that it belongs to, which around
 * midnight may be that of another day.
 */
export const withDaysAround = ({ start, end }: Week): Week => ({
  start: dayAfter(start, -1),
  end: new Date(dayAfter(end, 2).getTime() - 1),
})
