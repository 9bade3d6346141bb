import express from 'express'

export interface BackendOptions {
  /** Opens the control also under /_control, for tests that run in another process. */
  allowRemoteControl?: boolean
}

export function createBackend(_options: BackendOptions = {}) {
  const app = express()
  app.disable('x-powered-by')
  return { app }
}
