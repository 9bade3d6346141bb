import { Router } from 'express'
import { Refusal } from '../httpErrors.ts'
import type { Control } from './control.ts'

const offered = [
  'answer',
  'endSessions',
  'growCompany',
  'received',
  'forgetReceived',
  'lastMagicLink',
  'magicLink',
  'reset',
] as const satisfies (keyof Control)[]

/**
 * The control for tests in another process: POST /_control/NAME with the list of arguments as body,
 * answered with { result }.
 */
export function remoteControl(control: Control): Router {
  const router = Router()
  router.post('/:name', (request, response) => {
    const name = offered.find((one) => one === request.params.name)
    if (!name || !Array.isArray(request.body)) throw new Refusal(400, { err: 'bad_control_call' })
    const operation = control[name] as (...values: unknown[]) => unknown
    response.json({ result: operation.apply(control, request.body) })
  })
  return router
}
