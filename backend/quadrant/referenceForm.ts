import type { GivenFilter } from '../../src/quadrant/builder.ts'
import type {
  AggregationMap,
  QuadrantAggregation,
  QuadrantEvent,
  QuadrantResult,
  QuadrantWarning,
} from '../../src/quadrant/types.ts'

/** The account as it travels: each event and warning once, and keys in the lists that name them. */
export function inReferenceForm(result: QuadrantResult, filter: GivenFilter) {
  const refMap = {
    events: {} as Record<string, QuadrantEvent>,
    warnings: {} as Record<string, QuadrantWarning>,
    schedules: {},
  }
  const eventKey = (event: QuadrantEvent) => {
    const key = String(event.request_id ?? event._id)
    refMap.events[key] = event
    return key
  }
  const warningKey = (warning: QuadrantWarning) => {
    const key = String(warning._id)
    refMap.warnings[key] = warning
    return key
  }

  const sent = (aggregation: QuadrantAggregation): Record<string, unknown> => ({
    ...Object.fromEntries(Object.entries(aggregation).filter(isSent)),
    events: aggregation.events.map(eventKey),
    warnings: aggregation.warnings.map(warningKey),
    schedules: aggregation.schedules.map(sentSchedule),
    ...(aggregation.days && { days: sentMap(aggregation.days) }),
    ...(aggregation.period && { period: sentMap(aggregation.period) }),
  })
  const sentMap = (map: AggregationMap = {}) =>
    Object.fromEntries(Object.entries(map).map(([key, aggregation]) => [key, sent(aggregation)]))

  const totals = sent(result.totals)
  // The calendars of many people read the events and nothing else.
  if (filter.transform_mode === 'calendar_events') {
    return { ref_map: { events: calendarEvents(refMap.events) } }
  }
  return {
    ref_map: refMap,
    totals,
    days: sentMap(result.days),
    period: sentMap(result.period),
    dimension: sentMap(result.dimension),
    dimension_array: (result.dimension_array ?? []).map(sent),
    workers: result.workers.map(sent),
  }
}

/** Thousands of them are sent at once, so each tells no more than a calendar shows. */
const calendarEvents = (events: Record<string, QuadrantEvent>): Record<string, QuadrantEvent> =>
  Object.fromEntries(
    Object.entries(events).map(([key, event]) => {
      const { employees_id, request_type, request_subtype, absence_type, status, fraction } =
        event as CalendarFields
      const { start, end, title } = event
      const shown = { request_type, request_subtype, absence_type, status, fraction, start, end, title }
      return [key, { _id: key, employees_id, ...shown }]
    }),
  )
type CalendarFields = QuadrantEvent & { absence_type?: string }

const figuresAlwaysSent = new Set(['worked_hours', 'scheduled_hours', 'measured_overtime_hours'])
/** Policies that the phone has itself, buckets that no screen reads, and the engine's own notes. */
const keptBack =
  /_map$|^(calendar_n_contract|contract_data|rules_cfg|personal_matters|blocking_clocking|projects|locations)$/

/** What is nothing stays away: of a record's many figures most are zero. */
function isSent([field, value]: [string, unknown]): boolean {
  if (figuresAlwaysSent.has(field)) return true
  if (!value || keptBack.test(field)) return false
  if (typeof value !== 'object' || value instanceof Date) return true
  return field.endsWith('_detail')
    ? (value as { total_hours?: number }).total_hours !== 0
    : Object.keys(value).length > 0
}

/** A schedule's day without the whole of the company's schedule that it comes from. */
function sentSchedule({ schedule, descriptor, clockings, ...day }: QuadrantAggregation['schedules'][number]) {
  return day
}
