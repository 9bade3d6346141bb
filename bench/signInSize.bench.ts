import { readFile } from 'node:fs/promises'
import { resolve } from 'node:path'
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { reportGoal } from './goal.ts'

const allowedKB = 240

/** The JavaScript that a browser fetches until the sign-in screen stands, as it travels. */
export default async function measureSignInScreen(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const backend = await listen({ appFolder })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const page = await browser.newPage()
  const scripts = new Set<string>()
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (pathname.endsWith('.js')) scripts.add(pathname)
  })
  await page.goto(backend.address, { waitUntil: 'networkidle' })
  await page.locator('input[type=email]').waitFor()
  await browser.close()
  await backend.stop()

  const sizes = await Promise.all(
    [...scripts].map(async (path) => gzipSync(await readFile(appFolder + path)).length / 1000),
  )
  const total = sizes.reduce((sum, size) => sum + size, 0)
  reportGoal(console.log, `compressed JavaScript in ${scripts.size} files, in KB`, total, allowedKB)
}
