/*
 * Condenses stored requests into short records of absences and presences, grouped by employee. One
 * pass over the store sorts each request into one of the two maps by its type, or leaves it out.
 * The latest clock-in and clock-out can then be picked from a list of presences.
 */
import { timeOf } from '../clock.ts'
import { idList, isRecord, part, type Store, type StoredRecord } from '../store.ts'

/**
 * Both maps are keyed by employee id. Somebody without entries has no key rather than an empty
 * list.
 */
export interface Summaries {
  absences: Map<string, Record<string, unknown>[]>
  presences: Map<string, Record<string, unknown>[]>
}

/**
 * Types that are neither here nor clockings or time reports appear in no summary.
 */
const countedAsAbsence = new Set(['vacation', 'absence', 'sickness', 'overtime', 'remoting', 'custom_vek'])
const withdrawn = new Set(['canceled', 'rejected'])

/** The short forms of everybody's absences and clockings, by employee. */
export function summarise(store: Store): Summaries {
  const summaries: Summaries = { absences: new Map(), presences: new Map() }
  for (const request of store.list('requests')) {
    if (withdrawn.has(String(request.status))) continue
    if (request.type === 'clocking') add(summaries.presences, request, presenceOf(request))
    else if (request.type === 'time_report') add(summaries.presences, request, reportOf(request))
    else if (countedAsAbsence.has(String(request.type))) add(summaries.absences, request, absenceOf(request))
  }
  return summaries
}

function add(lists: Summaries['absences'], request: StoredRecord, summary: Record<string, unknown>): void {
  // A request with several owners puts the same object in each of their lists, so a change to it
  // through one list shows in the others.
  for (const owner of idList(request.employees_id)) {
    const list = lists.get(owner)
    if (list) list.push(summary)
    else lists.set(owner, [summary])
  }
}

/** The short form of a request for days or hours off. */
export function absenceOf(request: StoredRecord): Record<string, unknown> {
  const data = part(request, 'data')
  // The sickness type may be stored as a record or as a bare value; either way the code is what is
  // passed on.
  const sickness = isRecord(data.sickness_type) ? data.sickness_type.code : data.sickness_type
  return {
    request_id: request._id,
    request_type: request.type,
    request_subtype: data.absence_type ?? sickness ?? request.subtype,
    absence_type: data.absence_type,
    status: request.status,
    startDate: data.startDate,
    endDate: data.endDate ?? data.startDate,
    startTime: data.startTime,
    endTime: data.endTime,
    project: data.project,
    fraction: request.fraction,
    related_employees_id: request.related_employees_id,
    involved_employees_id: request.involved_employees_id,
    escalated_employees_id: request.escalated_employees_id,
  }
}

function presenceOf(request: StoredRecord): Record<string, unknown> {
  // An open clocking has no stopDate here, which is how lastClockings knows to pass over it for
  // the last exit.
  const data = part(request, 'data')
  return {
    request_id: request._id,
    person_id: request.employees_id,
    type: 'clocking',
    subtype: request.subtype,
    status: request.status,
    startDate: data.startDate,
    stopDate: data.stopDate,
    location_match_in: data.start_location_match,
    location_match_out: data.stop_location_match,
    project: data.clocking_project,
    clocking_reason: data.clocking_reason,
    non_effective_time_clocking: data.non_effective_time_clocking,
    effective_time_clocking_hours: hoursOf(data.effective_time_clocking_hours_date),
    non_effective_time_clocking_hours: hoursOf(data.non_effective_time_clocking_hours_date),
    virtually_confirmed: request.virtually_confirmed,
  }
}

/** Durations are stored as a time of day; midnight means that none was given. */
function hoursOf(time: unknown): number | undefined {
  if (typeof time !== 'string') return undefined
  const [hours, minutes] = timeOf(time).split(':').map(Number)
  // 07:30 gives 7 + 30 / 60 = 7.5. Zero is falsy and so becomes undefined.
  return hours + minutes / 60 || undefined
}

/** Hours that were reported stand among the clockings. */
function reportOf(request: StoredRecord): Record<string, unknown> {
  // The fields that follow the spread replace those of a clocking, because a report keeps its
  // times and project under other names.
  const { startTime, endTime, time_report_project } = part(request, 'data')
  return {
    ...presenceOf(request),
    type: 'time_report',
    startDate: startTime,
    stopDate: endTime,
    project: time_report_project,
  }
}

/** When and where somebody has clocked in and out last. */
export function lastClockings(presences: readonly Record<string, unknown>[]) {
  // Finds the latest entry for one moment by comparing the dates as text, which holds only while
  // they share one format and offset. On a tie the one found first stays.
  const last = (moment: 'startDate' | 'stopDate', place: 'location_match_in' | 'location_match_out') => {
    const latest = presences
      .filter((presence) => presence[moment])
      .reduce<Record<string, unknown> | undefined>(
        (found, presence) => (found && String(found[moment]) >= String(presence[moment]) ? found : presence),
        undefined,
      )
    // Undefined when no presence has that moment.
    return latest && { date: latest[moment], location_match: latest[place] }
  }
  // The two are sought separately and may come from different presences: after a new clock-in, the
  // last exit still belongs to an earlier one.
  return {
    last_clock_in: last('startDate', 'location_match_in'),
    last_clock_out: last('stopDate', 'location_match_out'),
  }
}
