/*
 * Runs the project's checks and exits with 0 only when all of them succeed. Packages and browser
 * are settled first; types, lint and unit tests then run side by side, and the browser tests
 * follow on their own.
 */
import { spawn } from 'node:child_process'
import { findChromium } from './chromium.mjs'
import { installPackages, projectFolder } from './install.mjs'

installPackages()
const chromium = findChromium()

const results = await Promise.all([
  check('Types', 'types'),
  check('Lint and format', 'lint'),
  check('Unit tests', 'unit'),
])
if (chromium) {
  results.push(await check('Browser tests', 'e2e', { CHROMIUM_PATH: chromium }))
} else {
  console.error(
    '✗ Browser tests: no Chromium found. Install Chromium or Chrome, or name it in CHROMIUM_PATH.',
  )
  // A missing browser counts as a failed check, so the exit code is 1 even when the other three
  // pass.
  results.push(false)
}
process.exitCode = results.every(Boolean) ? 0 : 1

/** Runs a script of package.json; what it printed is shown only when it fails, and then whole. */
function check(title, script, settings = {}) {
  const started = Date.now()
  return new Promise((resolve) => {
    const child = spawn('npm', ['run', '--silent', script], {
      cwd: projectFolder,
      env: { ...process.env, ...settings },
      shell: process.platform === 'win32',
    })
    // Held back until the end, because checks that run at the same time would mix their lines on
    // the terminal.
    const output = []
    child.stdout.on('data', (data) => output.push(data))
    child.stderr.on('data', (data) => output.push(data))
    child.on('error', (error) => output.push(Buffer.from(String(error))))
    child.on('close', (code) => {
      const seconds = ((Date.now() - started) / 1000).toFixed(1)
      console.log(`${code === 0 ? '✓' : '✗'} ${title} (${seconds} s)`)
      if (code !== 0) process.stdout.write(Buffer.concat([...output, Buffer.from('\n')]))
      resolve(code === 0)
    })
  })
}
