import { increment, maybe_push_event_to_all } from '../aggregation'
import { compare_festives } from '../filters'
import { addDays, format_key, is_frontier, merge_tz, parse_key, startOfDay, weekDay } from '../time'
import type {
  DigestWindow,
  PolicyPeriod,
  QuadrantEvent,
  QuadrantResult,
  QuadrantWorker,
  VacationPolicy,
} from '../types'
import type { FestiveTitles } from '../windowHolidays'

/** Marks the holidays of the calendars that the worker had over time. */
export function digest_festives(
  result: QuadrantResult,
  worker: QuadrantWorker,
  window: DigestWindow,
  festive_titles: FestiveTitles,
): void {
  const mark = (titles: FestiveTitles[string] | undefined, period?: PolicyPeriod) => {
    for (const [key, title] of Object.entries(titles ?? {})) {
      const day = parse_key(key)
      if (!day || day < window.frontier_gte || day > window.frontier_lte) continue
      if (period && (day < startOfDay(period.start) || day > period.end)) continue
      if (!worker.days[key]?.no_contract) mark_festive(result, worker, window, key, day, title)
    }
  }

  const { calendar, history } = worker.calendar_n_contract
  const periods = history.calendar ?? []
  if (periods.length <= 1) return mark(festive_titles[String(calendar?._id)])
  for (const period of periods) mark(festive_titles[String(period.policy_id)], period)
}

function mark_festive(
  result: QuadrantResult,
  worker: QuadrantWorker,
  window: DigestWindow,
  key: string,
  day: Date,
  title: string | undefined,
): void {
  const frontier = is_frontier(key, window)
  increment(result, worker, key, 'festive_count', 1, frontier)
  worker.days[key].festive = title
  maybe_push_event_to_all(
    result,
    worker,
    key,
    festive_event(day, title, worker.tz),
    compare_festives,
    frontier,
  )
}

function festive_event(day: Date, title: string | undefined, tz: string): QuadrantEvent {
  const id = `${title}_${day.getTime()}`
  const last_second = new Date(day)
  last_second.setHours(23, 59, 59)
  return {
    _id: id,
    request_id: id,
    request_type: 'festive',
    title,
    start: day,
    start_tz: merge_tz(day, day, tz),
    end_tz: merge_tz(day, last_second, tz),
  }
}

/** Marks the weekdays without work of the vacation policies that the worker had over time. */
export function digest_free_days(result: QuadrantResult, worker: QuadrantWorker, window: DigestWindow): void {
  const mark_weekdays = (policy: VacationPolicy | undefined, from: Date, until?: Date) => {
    const free_days = policy?.freeDays ?? []
    for (let i = 0; i < 7; i++) {
      const first = addDays(from, i)
      if (!free_days.includes(weekDay(first))) continue
      for (
        let day = first;
        day < window.frontier_lte && (!until || startOfDay(day) <= until);
        day = addDays(day, 7)
      ) {
        const key = format_key(day)
        if (worker.days[key]?.no_contract) continue
        increment(result, worker, key, 'free_count', 1, is_frontier(key, window))
        worker.days[key].free = true
      }
    }
  }

  const { contract_data, history } = worker.calendar_n_contract
  const { frontier_gte, frontier_lte } = window
  const periods = history.contract_data ?? []
  if (periods.length <= 1) return mark_weekdays(contract_data, frontier_gte)
  for (const { policy, start, end } of periods) {
    if (end < frontier_gte || start > frontier_lte) continue
    mark_weekdays(policy, start > frontier_gte ? start : frontier_gte, end)
  }
}
