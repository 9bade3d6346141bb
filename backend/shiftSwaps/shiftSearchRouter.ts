/*
 * Answers searches for shifts and people that fit a swap, under one route whose last part names
 * the search. The route first settles who is asking, then hands call, employee and body to the
 * matching entry of searches. Most entries collect planned shifts, drop those that clash with
 * somebody's plan and let byDay group the remainder by date; the push search returns ids of
 * colleagues instead. Nothing is stored here.
 */
import { Router } from 'express'
import { dayOf } from '../clock.ts'
import { notFound, Refusal } from '../httpErrors.ts'
import { callOf, myEmployeeIds, type Call } from '../protocol/call.ts'
import type { BackendState } from '../state.ts'
import { isRecord, part, type StoredRecord } from '../store.ts'
import { colleaguesOf, openShifts, overlaps, shiftsOfEmployee, type Planned } from './plannedShifts.ts'

interface Search {
  call: Call
  me: StoredRecord
  body: Record<string, unknown>
}

/**
 * The shift in except is one the employee would give away, so it does not stand in the way.
 * Without it, each of his shifts counts.
 */
const isFree = (employee: StoredRecord, shift: Planned, except?: Planned) =>
  !shiftsOfEmployee(employee).some((own) => own._id !== except?._id && overlaps(own, shift))

const shiftsOfColleagues = ({ call, me }: Search) =>
  colleaguesOf(call.state.store, me).flatMap((colleague) => shiftsOfEmployee(colleague))

/** The shift of one's own for which others are looked for. */
function ownShift({ me, body }: Search): Planned {
  const from = part(body, 'from')
  // The id may stand under shift or under sequence. With neither it is undefined, matches no shift
  // and ends in the refusal.
  const id = part(from, 'shift')._id ?? part(from, 'sequence')._id
  const found = shiftsOfEmployee(me).find(({ _id }) => _id === id)
  if (!found) throw new Refusal(400, { err: 'unknown_shift' })
  return found
}

const searches: Record<string, ((search: Search) => unknown) | undefined> = {
  shifts_to_swap: (search) => byDay(shiftsOfEmployee(search.me), search),
  open_shifts_for_employee: (search) => {
    // Only open shifts of the employee's own company are offered, and only where none of his
    // shifts overlaps.
    const open = openShifts(search.call.state.store, search.me.companies_id)
    return [
      {
        days: byDay(
          open.filter((shift) => isFree(search.me, shift)),
          search,
        ),
      },
    ]
  },
  alternatives_for_swapping(search) {
    const own = ownShift(search)
    // An exchange must work for both sides: each has to be free for the other's shift once his own
    // is gone. Two shifts that overlap each other are left out even so. The employee is present
    // because shiftsOfEmployee sets it on each shift.
    const fitting = shiftsOfColleagues(search).filter(
      (shift) =>
        !overlaps(own, shift) && isFree(search.me, shift, own) && isFree(shift.employee!, own, shift),
    )
    return { alternatives: byDay(fitting, search) }
  },
  // Here the caller takes a shift and gives none, so his whole plan has to leave room for it.
  alternatives_for_pull_swapping: (search) => ({
    alternatives: byDay(
      shiftsOfColleagues(search).filter((shift) => isFree(search.me, shift)),
      search,
    ),
  }),
  // The reverse case: the caller gives his shift away, so the colleague's plan decides.
  alternatives_for_push_swapping(search) {
    const own = ownShift(search)
    return colleaguesOf(search.call.state.store, search.me)
      .filter((colleague) => isFree(colleague, own))
      .map(({ _id }) => _id)
  },
}

/** What is still to come of the days asked for, whose limits are the clock's, written as if in Greenwich. */
function byDay(shifts: Planned[], { call, body }: Search) {
  // A missing $gte turns into the text "undefined", which sorts after any date, so nothing is
  // found; a missing $lte sets no upper limit.
  const { $gte, $lte } = part(body, 'dates')
  const now = call.state.now().toISOString()
  const days: Record<string, { schedules: unknown[] }> = {}
  for (const { _id, start, end, employee } of shifts) {
    const day = dayOf(start)
    // Both limits are inclusive and compared by their first ten characters, without converting
    // them to another time zone. A shift that has already begun is left out even when its day is
    // asked for.
    if (start < now || day < String($gte).slice(0, 10) || day > String($lte).slice(0, 10)) continue
    // The keys have no hyphens: 2025-07-01 becomes 20250701.
    const key = day.replaceAll('-', '')
    const holder = employee && {
      employees_id: employee._id,
      employee_full_name: [employee.firstName, employee.lastName, employee.lastName2]
        .filter(Boolean)
        .join(' '),
    }
    ;(days[key] ??= { schedules: [] }).schedules.push({
      _id,
      type: 'shift',
      date: start,
      start,
      end,
      ...holder,
    })
  }
  return days
}

/** The shifts and people that can take part in a swap. */
export function shiftSearchRouter(state: BackendState): Router {
  const router = Router()
  router.post('/magic/:search', (request, response) => {
    // The check for an own key keeps inherited names such as "constructor" from passing as a
    // search.
    const search = Object.hasOwn(searches, request.params.search) && searches[request.params.search]
    if (!search) throw notFound(request.params.search)
    const call = callOf(state, request, response)
    const body: unknown = request.body
    const me = isRecord(body) && state.store.find('employees', body.employees_id)
    // The employee named in the body must be one of the caller's own. An unknown id gets the same
    // 403 as somebody else's.
    if (!me || !myEmployeeIds(call).includes(me._id)) throw new Refusal(403, { err: 'forbidden' })
    response.json(search({ call, me, body: body as Record<string, unknown> }))
  })
  return router
}
