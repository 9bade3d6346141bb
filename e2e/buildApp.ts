import { fileURLToPath } from 'node:url'
import { build } from 'vite'

export const appFolder = fileURLToPath(new URL('../node_modules/.cache/e2e-app', import.meta.url))

/** The tests run the built app, once for all of them; its mode leaves the door for a scripted phone open. */
export default async function buildApp(): Promise<void> {
  await build({
    mode: 'test',
    logLevel: 'error',
    build: { outDir: appFolder, emptyOutDir: true, minify: false, reportCompressedSize: false },
  })
}
