import type { Request, Response } from 'express'
import type { Connect, Logger, Plugin } from 'vite'
import { createBackend } from './createBackend.ts'

/**
 * Puts the stand-in backend in front of the dev server and of the preview server, so that app and backend
 * share one process and one origin. It takes no part in a build, nor in Vitest's own server.
 */
export function standInBackend(): Plugin {
  return {
    name: 'stand-in-backend',
    apply: (_config, { command }) => command === 'serve' && !process.env.VITEST,
    configureServer: ({ middlewares, config }) => mount(middlewares, config.logger),
    configurePreviewServer: ({ middlewares, config }) => mount(middlewares, config.logger),
  }
}

function mount(middlewares: Connect.Server, logger: Logger): void {
  const { app } = createBackend({
    allowRemoteControl: true,
    onMagicLink: (email, token) =>
      logger.info(`Sign-in link for ${email}: /magic-link-redirection?token=${token}`, { timestamp: true }),
  })
  // Both servers are Node's own: Express only adds to the request and the response that it is given.
  middlewares.use((request, response, next) => app(request as Request, response as Response, next))
}
