/*
 * Answers how much vacation or personal leave an employee has left, optionally counting a request
 * that is still being filed. Both routes let askedAbout find the employee, the company and the
 * calendars and rewrite their dates, then run the calculation in the UTC zone. The zones have to
 * agree: the dates carry the phone's local days written in UTC, and another zone could move them
 * to a neighbouring day.
 */
import { Router } from 'express'
import { clone, fixMobileDatesInPatch, inferTypes } from '../../src/core/dates.ts'
import { withLocalDays } from '../../src/core/engineDays.ts'
import { leave_account, personal_matter_balance } from '../../src/quadrant/leaveBalance.ts'
import type { AbsenceEntry } from '../../src/quadrant/types.ts'
import { withSummaries } from '../companyRules.ts'
import { notFound } from '../httpErrors.ts'
import { publicCalendars } from '../masterData/publicCalendars.ts'
import { callOf, companyGroup, myEmployeeIds, type Call } from '../protocol/call.ts'
import { text } from '../protocol/params.ts'
import { inZone, knownZone } from '../quadrant/zones.ts'
import { absenceOf, summarise } from '../requests/summaries.ts'
import type { BackendState } from '../state.ts'
import { isRecord, type StoredRecord } from '../store.ts'
import { vacationBalance, type Asked } from './vacationBalance.ts'

/** How much leave somebody has left, counted by the engine that also runs on the phones. */
export function leaveRouter(state: BackendState): Router {
  const router = Router()

  router.post('/dashboard/vacations', (request, response) => {
    const call = callOf(state, request, response)
    const asked = askedAbout(call, request.body, { type: 'vacation' })
    response.json(inZone('UTC', () => vacationBalance(asked, call.state.now())))
  })

  router.post('/dashboard/personal_matters', (request, response) => {
    const call = callOf(state, request, response)
    const { employee, company, calendars, current } = askedAbout(call, request.body, {
      type: 'absence',
      hasInstants: true,
    })
    // Month 11 is December, so this is the last millisecond of the current UTC year.
    // vacationBalance instead takes the year from the start of the request.
    const until = new Date(Date.UTC(call.state.now().getUTCFullYear(), 11, 31, 23, 59, 59, 999))
    response.json(
      inZone('UTC', () =>
        personal_matter_balance(leave_account(employee, company, until, calendars, current)),
      ),
    )
  })

  return router
}

interface Question {
  type: string
  /** The request's times are moments; others have been written by the phone as its clock shows them, in UTC. */
  hasInstants?: boolean
}

/** Whose balance it is, with all dates as the asking phone's clock shows them, written in UTC. */
function askedAbout(call: Call, body: unknown, { type, hasInstants }: Question): Asked {
  const { current_request, employees_id } = isRecord(body) ? body : {}
  const { store } = call.state
  // The default when the body names no employee: the caller's own record in the company of the
  // call.
  const mine = myEmployeeIds(call).find((id) => store.find('employees', id)?.companies_id === call.companyId)
  const found = store.find('employees', employees_id ?? mine)
  // An employee outside the company group gets the same 404 as one that doesn't exist.
  if (!found || !companyGroup(call).includes(String(found.companies_id))) throw notFound('employee')

  const employee = withSummaries(found, summarise(store))
  const company = store.find('companies', found.companies_id)
  const calendars = publicCalendars(call.state.now())
  // `type` comes after the spread, so the route decides the type, whatever the request says.
  const asked = isRecord(current_request)
    ? (inferTypes(absenceOf({ ...current_request, type } as unknown as StoredRecord)) as AbsenceEntry)
    : undefined
  // The conversion gets clones, so that the stored records and `asked` keep their own dates;
  // `asked` is still needed unconverted below.
  const { absences, ...records } = inZone(knownZone(text(call.params, 'timezone')), () =>
    fixMobileDatesInPatch({
      employee: withLocalDays(clone(employee)),
      company: withLocalDays(clone(company)),
      calendars: withLocalDays(clone(calendars)),
      ...withLocalDays({ absences: asked ? [clone(asked)] : [] }),
    }),
  ) as unknown as Omit<Asked, 'current'> & { absences: AbsenceEntry[] }
  // Converting a request already written in the phone's local days would shift it a second time,
  // so only moments take the converted copy. Without a request both choices are undefined.
  return { ...records, current: hasInstants ? absences[0] : asked }
}
