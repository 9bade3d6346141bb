import { toUTC } from '@/core/dates'
import { LambdaQuadrantService, type BackendQuadrantFilter } from '@/core/LambdaQuadrantService'
import { rootScope } from '@/core/rootScope'
import type { QuadrantResult } from '@/quadrant/types'
import type { Week } from './WeekPosition'

const included = (records: readonly { _id: string }[]) =>
  Object.fromEntries(records.map(({ _id }) => [_id, false]))

/** Asks for the time account of a week: of the given people, or of the user alone. */
export function engineWeekFilter({ start, end }: Week, people?: readonly string[]): BackendQuadrantFilter {
  const companies = rootScope.all_companies ?? []
  const ids = people ?? [rootScope.employee?._id ?? '']
  return {
    front_mode: true,
    dates: { $gte: toUTC(start), $lte: toUTC(end) },
    group_by: { time: 'day', dimension: 'employees' },
    companies: included(companies),
    workplaces: included(companies.flatMap(({ workplaces = [] }) => workplaces)),
    teams: included(
      companies.flatMap(({ teams = [] }) => teams).filter(({ is_collective }) => !is_collective),
    ),
    people: { _force_filter: true, ...included(ids.map((_id) => ({ _id }))) },
  }
}

export const requestEngineWeek = (week: Week, people?: readonly string[]): Promise<QuadrantResult> =>
  LambdaQuadrantService.get(engineWeekFilter(week, people))
