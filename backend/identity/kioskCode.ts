import { Router } from 'express'
import { idOf } from '../ids.ts'
import { callOf } from '../protocol/call.ts'
import type { BackendState } from '../state.ts'

/** The code that a kiosk accepts from the user for the next moments. */
export function kioskCodeRouter(state: BackendState): Router {
  const router = Router()
  router.get('/qr_kiosk', (request, response) => {
    const { account, companyId } = callOf(state, request, response)
    const moment = Math.floor(state.now().getTime() / 10_000)
    response.json(idOf(`kiosk:${companyId}:${account.email}:${moment}`))
  })
  return router
}
