// Runs every measurement in bench/, bundled first so that the code runs as it does in the app.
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
  const measurement = await import(pathToFileURL(resolve(outDir, `${name}.bench.js`)).href)
  await measurement.default()
}
