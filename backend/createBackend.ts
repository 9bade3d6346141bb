import express, { Router, type Express } from 'express'
import { calendarsRouter } from './calendars/calendarsRouter.ts'
import { Control } from './control/control.ts'
import { remoteControl } from './control/remoteControl.ts'
import { filesRouter } from './files/filesRouter.ts'
import { ticketScanRouter } from './files/ticketScan.ts'
import { readUpload } from './files/uploads.ts'
import { notFound, sendErrors } from './httpErrors.ts'
import { identityRouter } from './identity/identityRouter.ts'
import { kioskCodeRouter } from './identity/kioskCode.ts'
import { requireSession } from './identity/session.ts'
import { signInRouter } from './identity/signIn.ts'
import { leaveRouter } from './leave/leaveRouter.ts'
import { resourceRouter } from './protocol/resources.ts'
import { quadrantRouter } from './quadrant/quadrantRouter.ts'
import { shiftSearchRouter } from './shiftSwaps/shiftSearchRouter.ts'
import { sampleState } from './sample/sampleState.ts'

export interface BackendOptions {
  /** Opens the control also under /_control, for tests that run in another process. */
  allowRemoteControl?: boolean
  /** Fills the first sample company up to this many people. */
  people?: number
  /** The moment around which the sample data lie, and the backend's clock. */
  now?: () => Date
  /** Told of every sign-in link, which is not really e-mailed. */
  onMagicLink?: (email: string, token: string) => void
}

export interface Backend {
  /** Answers the backend's own addresses and leaves all others to whoever comes next. */
  app: Express
  control: Control
}

const ownAddresses = ['/api', '/files', '/login', '/logout', '/auth', '/_control']

export function createBackend(options: BackendOptions = {}): Backend {
  const state = sampleState(options.now ?? (() => new Date()))
  const control = new Control(state)
  if (options.people) control.growCompany(options.people)

  const app = express()
  app.disable('x-powered-by')
  // The replies are small and change at every call: a tag would only cost time.
  app.disable('etag')
  app.use(['/files', '/api/files', '/api/ticket_scan'], readUpload)
  app.use(ownAddresses, express.json({ limit: '40mb' }))
  if (options.allowRemoteControl) app.use('/_control', remoteControl(control))
  app.use(ownAddresses, control.handler)
  app.use(signInRouter(state, options.onMagicLink ?? (() => {})))

  // The library that draws maps asks for it; a real one is signed with the company's key.
  app.get('/mapkit-token', (_request, response) => void response.json({ token: 'sample-token' }))

  const api = Router()
  api.use(requireSession(state))
  api.use('/files', filesRouter(state))
  api.use(ticketScanRouter(state))
  api.use(identityRouter(state))
  api.use(kioskCodeRouter(state))
  api.use(quadrantRouter(state))
  api.use(leaveRouter(state))
  api.use(calendarsRouter(state))
  api.use(shiftSearchRouter(state))
  api.use(resourceRouter(state))
  api.use((request) => {
    throw notFound(request.path)
  })
  app.use('/api', api)
  app.use('/files', requireSession(state), filesRouter(state))
  app.use(sendErrors)
  return { app, control }
}
