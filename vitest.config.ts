import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

const shared = {
  plugins: [vue()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
}

export default defineConfig({
  test: {
    // What code logs matters only where a test fails.
    silent: 'passed-only',
    projects: [
      {
        ...shared,
        test: {
          name: 'unit',
          environment: 'node',
          // Generous, for a machine on which others work too.
          testTimeout: 60_000,
          hookTimeout: 60_000,
          // Newer versions of Node bring a storage of their own, which hides that of the tests' page.
          execArgv: 'localStorage' in globalThis ? ['--no-experimental-webstorage'] : [],
          sequence: { groupOrder: 0 },
          include: ['src/**/*.test.ts', 'backend/**/*.test.ts'],
          // The phone's zone in most companies; a test of another zone sets it for itself.
          env: { TZ: 'Europe/Madrid' },
        },
      },
      {
        ...shared,
        test: {
          name: 'e2e',
          environment: 'node',
          include: ['e2e/**/*.test.ts'],
          globalSetup: ['e2e/buildApp.ts'],
          // The days that a test works out must be those that its page shows.
          env: { TZ: 'Europe/Madrid' },
          testTimeout: 120_000,
          hookTimeout: 60_000,
          // As long as the browser's own waiting; on a busy machine a second is soon over.
          expect: { poll: { timeout: 30_000 } },
          // A fault fails for whoever works on the app; a change that waits to land may miss one tap on a busy machine.
          retry: Number(process.env.BROWSER_RETRIES ?? 0),
          maxWorkers: 4,
          // Each browser wants a processor to itself, and Vitest wants an order where projects differ in workers.
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
})
