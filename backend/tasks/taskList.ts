/*
 * Answers queries over the one table that holds both tasks and processes. Tasks the caller has
 * access to are picked first and grouped by process, and from each group the status and task count
 * of its process are worked out. Processes and tasks then pass through the same filter and are
 * sorted by id, highest first. The result is either counted by template or cut to the limit and
 * stripped of hidden fields.
 */
import type { Call } from '../protocol/call.ts'
import { isOn, structured } from '../protocol/params.ts'
import { idList, isRecord, type StoredRecord } from '../store.ts'
import { taskAccess, taskAssignment } from './taskAccess.ts'

/**
 * Milliseconds in a day. A timestamp divided by it and rounded down is a day number, so two
 * moments of one UTC day compare as equal.
 */
const DAY = 86_400_000

/** Kept is what the map says "false" of; an empty one leaves nothing out. */
const isKept = (excluded: unknown, key: unknown): boolean =>
  !isRecord(excluded) || Object.keys(excluded).length === 0 || excluded[String(key)] === false

const isPending = ({ status }: StoredRecord) => status === 'to_do' || status === 'in_progress'

/**
 * Keys are turned into text, so a missing field lands under "undefined". Groups keep the order in
 * which their keys first appear.
 */
function groupBy(records: StoredRecord[], field: string): Map<string, StoredRecord[]> {
  const groups = new Map<string, StoredRecord[]>()
  for (const record of records) {
    const key = String(record[field])
    const group = groups.get(key)
    if (group) group.push(record)
    else groups.set(key, [record])
  }
  return groups
}

/** A process stands as its tasks do. */
function processStatus(tasks: StoredRecord[]): string {
  // One task to do and one done give in_progress; two to do give to_do; one done and one canceled
  // give done.
  if (tasks.some(isPending)) return tasks.every(({ status }) => status === 'to_do') ? 'to_do' : 'in_progress'
  // Without the length check an empty list would count as canceled, because every() is true of
  // nothing.
  return tasks.length && tasks.every(({ status }) => status === 'canceled') ? 'canceled' : 'done'
}

/** The dates are clocks on the wall, written as if they were Greenwich's. */
function isInPeriod(task: StoredRecord, period: unknown, now: Date): boolean {
  const today = Math.floor(now.getTime() / DAY)
  // A missing or unreadable date becomes NaN, which fails each comparison below, so such a task
  // drops out of the named periods.
  const dayOf = (date: unknown) => Math.floor(Date.parse(String(date)) / DAY)
  if (period === 'today') return dayOf(task.due_date) === today
  // With today as day 100 this keeps days 101 to 107: today itself is left out, the seventh day is
  // in.
  if (period === 'next') return dayOf(task.due_date) > today && dayOf(task.due_date) <= today + 7
  if (period === 'recent') return dayOf(task.create_date) >= today - 7
  return true
}

/** Tasks and processes lie in one table, told apart by their type. */
export function listTasks(call: Call): StoredRecord[] {
  const { params, state } = call
  const filter = structured(params, 'filter') ?? {}
  // No limit becomes 0, which the slice at the end turns into undefined and so into the whole
  // list.
  const limit = Number(structured(params, 'filter_opts')?.limit ?? 0)
  const records = state.store.list('human_tasks')
  const processes = new Map(records.filter(({ type }) => type === 'process').map((one) => [one._id, one]))
  const access = taskAccess(call)
  const isAssigned = taskAssignment(call)
  const templateOf = (task: StoredRecord) => processes.get(String(task.process_id))?.portfolio_template_id

  const tasks = records.filter((task) => task.type === 'task' && access(task))
  const tasksOf = groupBy(tasks, 'process_id')
  const shownProcesses = [...processes.values()].flatMap((process): StoredRecord[] => {
    const own = tasksOf.get(process._id)
    // A process without a task the caller may see disappears, and the status and total of the
    // others count visible tasks alone.
    if (!own) return []
    return [{ ...process, status: processStatus(own), task_count: { total: own.length } }]
  })

  function keeps(record: StoredRecord): boolean {
    const { _id: id, time_filter: time } = filter
    // Either an exact id or a bound for paging: the last id of one page, given as $lt, starts the
    // next page just after it.
    if (isRecord(id) ? !(record._id < String(id.$lt)) : id !== undefined && record._id !== id) return false
    for (const field of ['type', 'companies_id', 'process_id', 'portfolio_template_id']) {
      if (filter[field] !== undefined && record[field] !== filter[field]) return false
    }
    // In a map that is not empty, a key that is not named is left out too, since just an explicit
    // false keeps it.
    return (
      isKept(filter.statuses, record.status) &&
      isKept(filter.processes, record.process_id) &&
      isKept(filter.portfolio_templates, templateOf(record)) &&
      (!isRecord(time) || isInPeriod(record, time.type, state.now())) &&
      (filter.employees_id === undefined ||
        idList(filter.employees_id).some((employee) => isAssigned(record, employee)))
    )
  }

  const kept = [...shownProcesses, ...tasks]
    .filter(keeps)
    .sort((one, other) => (one._id < other._id ? 1 : -1))
  // Counting comes before the limit, so the numbers cover whatever passed the filter.
  if (isOn(params, 'count_by_portfolio_template')) {
    return [...groupBy(kept, 'portfolio_template_id')].map(([_id, { length: count }]) => ({ _id, count }))
  }
  // The keys of the projection name what to leave out; their values are not looked at.
  const dropped = new Set(Object.keys(structured(params, 'projection') ?? {}))
  const hidden = isOn(params, 'show_tasks_status') ? dropped : dropped.add('task_count')
  return kept.slice(0, limit || undefined).map((record) => {
    // Permissions are added before fields are hidden, so a projection can drop them; process_name
    // comes later and stays.
    const full = record.type === 'task' ? { ...record, permissions: access(record) } : record
    const sent = Object.entries(full).filter(([field]) => !hidden.has(field))
    return {
      ...(Object.fromEntries(sent) as StoredRecord),
      ...(isOn(params, 'show_process_name') && {
        process_name: processes.get(String(record.process_id))?.name,
      }),
    }
  })
}
