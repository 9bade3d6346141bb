import { fileURLToPath } from 'node:url'
import type { Request, Response } from 'express'
import { runnerImport, type Connect, type Logger, type Plugin } from 'vite'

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

async function mount(middlewares: Connect.Server, logger: Logger): Promise<void> {
  // Not imported above: what Vite's settings import cannot share code with the app, as the time account does.
  const path = fileURLToPath(new URL('./createBackend.ts', import.meta.url))
  const { module } = await runnerImport<typeof import('./createBackend.ts')>(path)
  const { app } = module.createBackend({
    allowRemoteControl: true,
    onMagicLink: (email, token) =>
      logger.info(`Sign-in link for ${email}: /magic-link-redirection?token=${token}`, { timestamp: true }),
  })
  // Both servers are Node's own: Express only adds to the request and the response that it is given.
  middlewares.use((request, response, next) => app(request as Request, response as Response, next))
}
