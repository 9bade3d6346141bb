import type { Connect, Plugin } from 'vite'
import { createBackend } from './createBackend.ts'

/**
 * Puts the stand-in backend in front of the dev server and of the preview server, so that app and backend
 * share one process and one origin. It takes no part in a build, nor in Vitest's own server.
 */
export function standInBackend(): Plugin {
  const mount = (middlewares: Connect.Server) => {
    const { app } = createBackend({ allowRemoteControl: true })
    middlewares.use((request, response, next) => app(request, response, next))
  }
  return {
    name: 'stand-in-backend',
    apply: (_config, { command }) => command === 'serve' && !process.env.VITEST,
    configureServer: (server) => mount(server.middlewares),
    configurePreviewServer: (server) => mount(server.middlewares),
  }
}
