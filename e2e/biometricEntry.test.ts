import { expect, test } from 'vitest'
import type { Biometrics } from '../src/platform/biometrics.ts'
import { useApp } from './app.ts'
import { openAgain, type PhoneInHand } from './phone.ts'

declare const quorvelinPhone: PhoneInHand & { biometrics: Biometrics }

const app = useApp()

async function openLocked() {
  const script = { platform: 'ios', biometrics: 'available' } as const
  const page = await openAgain(app, 'ana.ruiz@miravalle.example', script, { touchIdEnabled: true })
  await page.waitForURL(/authenticate/)
  // The check starts by itself; the button is free again once it has failed.
  const enter = page.getByRole('button', { name: 'Pulsa para entrar' })
  await expect.poll(() => enter.isDisabled()).toBe(true)
  await page.evaluate(() => quorvelinPhone.answerCheck(false))
  await expect.poll(() => enter.isEnabled()).toBe(true)
  expect(app.backend.received('/api/employees')).toEqual([])
  return { page, enter }
}

test('a finger that is not recognised can try again, and opens the session once it is', async () => {
  const { page, enter } = await openLocked()
  await enter.click()
  await expect.poll(() => enter.isDisabled()).toBe(true)
  await page.evaluate(() => quorvelinPhone.answerCheck(true))
  await page.waitForURL(/tabs\/clocking/)
})

test('a phone that refuses further tries leads to the sign-in and keeps its user', async () => {
  const { page, enter } = await openLocked()
  await page.evaluate(() => (quorvelinPhone.biometrics.state = async () => 'locked-out'))
  await enter.click()
  await page.waitForURL(/new-signIn/)
  expect(await page.evaluate(() => localStorage.getItem('quorvelin-userID'))).toBeTruthy()
})
