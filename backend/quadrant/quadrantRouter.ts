import { Router } from 'express'
import { clone, fixMobileDatesInPatch } from '../../src/core/dates.ts'
import { withLocalDays } from '../../src/core/engineDays.ts'
import { build, type GivenFilter } from '../../src/quadrant/builder.ts'
import type { Calendar, QuadrantCompany, QuadrantEmployee, QuadrantEvent } from '../../src/quadrant/types.ts'
import { withSummaries } from '../companyRules.ts'
import { Refusal } from '../httpErrors.ts'
import { publicCalendars } from '../masterData/publicCalendars.ts'
import { callOf, companyGroup, myEmployeeIds, type Call } from '../protocol/call.ts'
import { text } from '../protocol/params.ts'
import { summarise } from '../requests/summaries.ts'
import type { BackendState } from '../state.ts'
import { isRecord } from '../store.ts'
import { inReferenceForm } from './referenceForm.ts'
import { giveRealHours } from './realHours.ts'
import { inZone, knownZone, onClockOf } from './zones.ts'

/** Time accounts, worked out by the engine that also runs on the phones. */
export function quadrantRouter(state: BackendState): Router {
  const router = Router()
  router.post('/quadrant', (request, response) => {
    const filter: unknown = request.body
    if (!isRecord(filter) || !isRecord(filter.dates)) throw new Refusal(400, { err: 'bad_filter' })
    const call = callOf(state, request, response)
    response.json(accountFor(call, filter as unknown as GivenFilter))
  })
  return router
}

function accountFor(call: Call, filter: GivenFilter) {
  const { store } = call.state
  const summaries = summarise(store)
  const companyIds = companyGroup(call).filter(
    (id) => id === call.companyId || filter.companies?.[id] === false,
  )
  const companies = store.list('companies').filter(({ _id }) => companyIds.includes(_id))
  const employees = store
    .list('employees')
    .filter(({ _id, companies_id }) => companyIds.includes(String(companies_id)) && isWanted(_id, filter))
    .map((employee) => withSummaries(employee, summaries))

  // Records hold instants; the engine counts by the clock that the asking phone shows.
  const zone = knownZone(text(call.params, 'timezone'))
  const records = inZone(zone, () =>
    fixMobileDatesInPatch({
      employees: withLocalDays(clone(employees)),
      companies: withLocalDays(clone(companies)),
      calendars: withLocalDays(clone(publicCalendars(call.state.now()))),
    }),
  ) as unknown as { employees: QuadrantEmployee[]; companies: QuadrantCompany[]; calendars: Calendar[] }

  // In UTC the times of the account, now among them, are those of the clock, written into the UTC fields as the phones expect.
  const account = onClockOf(zone, () => {
    const result = build(records.employees, records.companies, wholeTime(filter), records.calendars)
    if (filter.transform_mode === 'app_my_schedule') giveRealHours(result, zone)
    return inReferenceForm(result, filter)
  })
  if (filter.transform_mode === 'calendar_events') dropClockingsOfOthers(account.ref_map.events, call)
  return account
}

/** Who is away and who works when was so before anybody clocked. */
const wholeTime = (filter: GivenFilter): GivenFilter =>
  ['calendar_events', 'app_my_schedule'].includes(filter.transform_mode ?? '')
    ? { ...filter, omit_start_clocking_from: true }
    : filter

/** A calendar tells everybody who is away, and nobody when a colleague came in. */
function dropClockingsOfOthers(events: Record<string, QuadrantEvent>, call: Call): void {
  const own = myEmployeeIds(call)
  for (const [key, { request_type, employees_id }] of Object.entries(events)) {
    if (request_type === 'clocking' && !own.includes(String(employees_id))) delete events[key]
  }
}

/** With `_force_filter` only the people named with false are wanted, else all but those named with true. */
function isWanted(id: string, { people = {} }: GivenFilter): boolean {
  return people._force_filter ? people[id] === false : people[id] !== true
}
