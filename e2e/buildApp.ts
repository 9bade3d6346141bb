import { rm } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'

/** Each run has a folder of its own, so that two at once don't empty each other's; its workers inherit the name. */
const run = (process.env.E2E_RUN ??= String(process.pid))
export const appFolder = fileURLToPath(new URL(`../node_modules/.cache/e2e-app-${run}`, import.meta.url))

/** The tests run the built app, once for all of them; its mode leaves the door for a scripted phone open. */
export default async function buildApp(): Promise<() => Promise<void>> {
  await build({
    mode: 'test',
    logLevel: 'error',
    build: { outDir: appFolder, emptyOutDir: true, minify: false, reportCompressedSize: false },
  })
  return () => rm(appFolder, { recursive: true, force: true })
}
