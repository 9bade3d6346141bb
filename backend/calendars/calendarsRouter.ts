import { Router } from 'express'
import { idOf } from '../ids.ts'
import { callOf, companyGroup, myEmployeeIds } from '../protocol/call.ts'
import type { BackendState } from '../state.ts'
import { idList, parts } from '../store.ts'

const host = 'https://calendars.miravalle.example'

/** The links to which the user subscribes outside the app: his own calendar, and one for each team that he leads. */
export function calendarsRouter(state: BackendState): Router {
  const router = Router()
  router.get('/calendars', (request, response) => {
    const call = callOf(state, request, response)
    const mine = myEmployeeIds(call)
    const companies = state.store.list('companies').filter(({ _id }) => companyGroup(call).includes(_id))
    const led = companies
      .flatMap((company) => parts(company, 'teams'))
      .filter((team) => idList(team.last_related_employees_id).some((id) => mine.includes(id)))
    const calendars = [...mine.slice(0, 1), ...led.map(({ _id }) => String(_id))]
    response.json(calendars.map((id) => ({ url: `${host}/${idOf(`ical:${call.account.email}:${id}`)}.ics` })))
  })
  return router
}
