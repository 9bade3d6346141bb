import type { AddressInfo } from 'node:net'
import express from 'express'
import { createBackend, type Backend, type BackendOptions } from './createBackend.ts'

export interface ListeningBackend extends Backend {
  address: string
  stop: () => Promise<void>
}

/** A backend on a free port of this machine; with a folder it also serves the built app that lies there. */
export async function listen(
  options: BackendOptions & { appFolder?: string } = {},
): Promise<ListeningBackend> {
  const backend = createBackend(options)
  if (options.appFolder) backend.app.use(express.static(options.appFolder))
  const server = backend.app.listen(0, '127.0.0.1')
  // Growing a company can hold up everything for longer than the usual 5 seconds, and the next call would be cut off.
  server.keepAliveTimeout = 60_000
  await new Promise((resolve, reject) => server.once('listening', resolve).once('error', reject))
  return {
    ...backend,
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    stop: () =>
      new Promise((resolve) => {
        server.close(() => resolve())
        server.closeAllConnections()
      }),
  }
}
