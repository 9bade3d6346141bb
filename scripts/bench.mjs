// Runs every measurement in bench/, bundled first so that the code runs as it does in the app.
import { spawnSync } from 'node:child_process'
import { readdir, readFile } from 'node:fs/promises'
import { basename, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { build } from 'vite'

const root = resolve(import.meta.dirname, '..')
const wanted = process.argv[2]
const { devDependencies } = JSON.parse(await readFile(resolve(root, 'package.json'), 'utf8'))
const names = (await readdir(resolve(root, 'bench')))
  .filter((file) => file.endsWith('.bench.ts'))
  .map((file) => basename(file, '.bench.ts'))
  .filter((name) => !wanted || name === wanted)

for (const name of names) {
  const outDir = resolve(root, 'node_modules/.cache/bench', name)
  await build({
    root,
    configFile: false,
    logLevel: 'error',
    plugins: [vue()],
    resolve: { alias: { '@': resolve(root, 'src') } },
    // The app's own libraries are bundled as in the app; tools stay where they are.
    ssr: { noExternal: true, external: Object.keys(devDependencies) },
    build: { ssr: `bench/${name}.bench.ts`, outDir, minify: false, target: 'node20' },
  })
  console.log(`\n${name}`)
  // Each in a process of its own: one measurement's memory and stand-ins must not weigh on the next.
  const file = pathToFileURL(resolve(outDir, `${name}.bench.js`)).href
  const run = `(await import('${file}')).default()`
  const { status } = spawnSync(process.execPath, ['--input-type=module', '--eval', run], {
    cwd: root,
    stdio: 'inherit',
  })
  if (status !== 0) process.exitCode = 1
}
