/*
 * Adds one aggregation to another in place: lists are merged, numbers and hour details added,
 * counts by name joined. Which numbers and details take part is read once from the template when
 * the module loads. The shared empty values are compared by identity, to skip work and to keep
 * them from being written to. Maps kept on the target remember which items earlier sums brought,
 * so repeated sums into one target list them once.
 */
import type {
  AggregationMap,
  ContractHours,
  ContractHoursKinds,
  HoursDetail,
  QuadrantAggregation,
  QuadrantSchedule,
} from '../types'
import { append, empty_map, NO_COUNTS, NO_ITEMS, type ListName } from './add'
import { aggregate_hours, NO_HOURS } from './hoursDetail'
import { create_aggregation_template } from './template'

// What is summed is what the template holds; counters made on first use are not.
const fields = Object.entries(create_aggregation_template())
const COUNTERS = fields.filter(([, value]) => typeof value === 'number').map(([name]) => name)
/**
 * A detail is recognised by being the very NO_HOURS object. A template field with zeros of its own
 * would not be summed.
 */
const DETAILS = fields.filter(([, value]) => value === NO_HOURS).map(([name]) => name)

/** Adds the source to the target; with `recurse` also their days and periods. */
export function sum_aggregations<T extends QuadrantAggregation>(
  target: T,
  source: QuadrantAggregation | undefined,
  recurse = false,
): T {
  if (!source) return target
  merge_lists(target, source)

  const counters = target as unknown as Record<string, number>
  const more = source as unknown as Record<string, number | undefined>
  for (const name of COUNTERS) {
    const value = more[name]
    if (value) counters[name] = (counters[name] || 0) + value
  }
  const details = target as unknown as Record<string, HoursDetail | undefined>
  const more_details = source as unknown as Record<string, HoursDetail | undefined>
  for (const name of DETAILS) {
    const hours = more_details[name]
    // Untouched hours are skipped, so a target that also has none keeps the shared object instead
    // of getting a new one full of zeros.
    if (hours && hours !== NO_HOURS) details[name] = aggregate_hours(details[name], hours)
  }

  // The sums below return new objects, so a target that still holds the frozen NO_COUNTS is given
  // a map of its own.
  if (source.schedule_codes !== NO_COUNTS) {
    target.schedule_codes = sum_counts(target.schedule_codes, source.schedule_codes)
  }
  if (source.reductions !== NO_COUNTS) target.reductions = sum_counts(target.reductions, source.reductions)
  if (source.contract_hours !== NO_COUNTS) {
    target.contract_hours = sum_contract_hours(target.contract_hours, source.contract_hours)
  }

  // Goes one level down only: the days and periods are themselves summed without `recurse`.
  // Reading `days` of a bucket makes them if nobody has read them yet.
  if (recurse) {
    if (target.days || source.days) target.days = sum_maps(target.days, source.days)
    if (target.period || source.period) target.period = sum_maps(target.period, source.period)
  }
  return target
}

/** Records that the target lacks are taken over as they are. */
function sum_maps(target: AggregationMap = {}, source: AggregationMap = {}): AggregationMap {
  for (const [key, record] of Object.entries(source)) {
    // A record that was taken over is the source's own object, so a later sum into the same key
    // adds to that object.
    if (target[key]) sum_aggregations(target[key], record)
    else target[key] = record
  }
  return target
}

function merge_lists(target: QuadrantAggregation, source: QuadrantAggregation): void {
  const tasks = (target.tasks_map ??= {})
  for (const task of source.tasks ?? []) {
    const known = tasks[String(task._id)]
    // A task met again adds its time instead of a second entry: 2 hours and then 3 leave one task
    // with 5. The first task object itself is changed.
    if (known) known.duration_hours += task.duration_hours || 0
    else append(target, 'tasks', (tasks[String(task._id)] = task))
  }
  // Events with the same `request_id` are one event here, even if their own ids differ.
  merge_list(target, 'events', source.events, ({ request_id, _id }) => String(request_id ?? _id))
  merge_list(target, 'warnings', source.warnings, ({ _id }) => String(_id))
  for (const list of ['schedules', 'inactive_schedules', 'deleted_schedules'] as const) {
    merge_list(target, list, source[list], schedule_identity)
  }
}

/** Appends what no earlier sum has brought; entries without an identity always stay. */
function merge_list<List extends Exclude<ListName, 'tasks'>>(
  target: QuadrantAggregation,
  list: List,
  source: QuadrantAggregation[List] | undefined,
  identity: (entry: QuadrantAggregation[List][number]) => string | undefined,
): void {
  // The shared empty list is only a placeholder; `append` replaces it when the first entry comes.
  target[list] ??= NO_ITEMS as QuadrantAggregation[List]
  const known = (target[`${list}_map`] ??= {}) as Record<string, QuadrantAggregation[List][number]>
  for (const entry of source ?? []) {
    const id = identity(entry)
    if (id !== undefined) {
      if (id in known) continue
      known[id] = entry
    }
    append(target, list, entry)
  }
}

/** A schedule is known by what it was made from, so that it is listed once for all of its days. */
function schedule_identity({ schedule, sequence, day }: QuadrantSchedule): string | undefined {
  // The first of the three that is present decides, even if it has no `_id`; the schedule then has
  // no identity and is always listed.
  return (schedule ?? sequence ?? day)?._id
}

function sum_counts(a: Record<string, number> = {}, b: Record<string, number> = {}): Record<string, number> {
  // Copies into a map without inherited names, leaving both inputs as they were: {a: 1} and {a: 2,
  // b: 1} give {a: 3, b: 1}.
  const sum = Object.assign(empty_map<number>(), a)
  for (const [name, count] of Object.entries(b)) sum[name] = (sum[name] || 0) + (count || 0)
  return sum
}

function sum_contract_hours(a: ContractHours = {}, b: ContractHours = {}): ContractHours {
  const sum = { ...a }
  for (const [period, kinds] of Object.entries(b) as [keyof ContractHours, ContractHoursKinds][]) {
    sum[period] = sum_counts(sum[period] as Record<string, number>, kinds as Record<string, number>)
  }
  return sum
}
