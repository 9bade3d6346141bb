import { fileURLToPath } from 'node:url'
import { build } from 'vite'

/** Whoever runs the tests beside somebody else names a folder of his own, or one run would empty the other's. */
const folder = process.env.E2E_APP_FOLDER ?? 'e2e-app'
export const appFolder = fileURLToPath(new URL(`../node_modules/.cache/${folder}`, import.meta.url))

/** The tests run the built app, once for all of them; its mode leaves the door for a scripted phone open. */
export default async function buildApp(): Promise<void> {
  await build({
    mode: 'test',
    logLevel: 'error',
    build: { outDir: appFolder, emptyOutDir: true, minify: false, reportCompressedSize: false },
  })
}
