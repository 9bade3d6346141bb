import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app.ts'

const app = useApp()

async function openSamples(group: string, platform: 'ios' | 'android' = 'ios'): Promise<Page> {
  const page = await app.open({ platform, hasTouch: true })
  await page.goto(`${app.address}/?platform=${platform}&samples=${group}`)
  return page
}

const focused = (page: Page) => page.evaluate(() => document.activeElement?.textContent?.trim())
const told = (page: Page) =>
  page
    .getByRole('log')
    .innerText()
    .then((text) => text.trim())

test.each(['ios', 'android'] as const)(
  'on %s, modals lie over each other and give the focus back',
  async (platform) => {
    const page = await openSamples('Frames', platform)
    await page.getByRole('button', { name: 'Abrir' }).press('Enter')
    await page.getByRole('button', { name: 'Otro encima' }).press('Enter')
    await page.getByRole('dialog', { name: 'Encima' }).waitFor()
    await page.getByText('Texto').waitFor()

    await page.keyboard.press('Escape')
    await page.getByText('Texto').waitFor({ state: 'detached' })
    expect(await focused(page)).toBe('Otro encima')

    await page.getByRole('button', { name: 'Cerrar' }).click()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
    expect(await focused(page)).toBe('Abrir')
    expect(await told(page)).toBe('close-modal')
  },
)

test('an option among hundreds is found by its code, and leaving the sheet changes nothing', async () => {
  const page = await openSamples('Frames')
  await page.getByRole('button', { name: '400 options' }).click()
  // The page has a search field of its own.
  await page.getByRole('dialog', { name: 'Proyecto' }).waitFor()
  await page.locator('ion-modal').getByRole('searchbox').fill('p-307- PROY')
  await page.getByRole('button', { name: 'P-307 - Proyecto 207' }).click()
  await expect.poll(() => told(page)).toBe('select-item "P-307"')
  expect(await focused(page)).toBe('400 options')

  await page.getByRole('button', { name: '3 options' }).click()
  await page.getByRole('dialog', { name: 'Proyecto' }).waitFor()
  // The page's own field; a few options need none.
  expect(await page.locator('ion-searchbar').count()).toBe(1)
  await page.getByRole('button', { name: 'Cancelar' }).press('Escape')
  await expect.poll(() => told(page)).toContain('close-select')
})

test('a pull refreshes only when it went far enough', async () => {
  const page = await openSamples('Frames')
  const session = await page.context().newCDPSession(page)
  await page.getByRole('log').waitFor()

  async function pull(distance: number) {
    const touch = (type: 'touchStart' | 'touchMove', y: number) =>
      session.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 200, y }] })
    await touch('touchStart', 320)
    for (let moved = 0; moved <= distance; moved += 10) await touch('touchMove', 320 + moved)
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await page.waitForTimeout(700)
  }
  await pull(150)
  expect(await told(page)).toBe('')
  await pull(260)
  expect(await told(page)).toBe('do-refresh')
  await page.locator('ion-refresher.refresher-refreshing').waitFor({ state: 'detached' })
})

test('5,000 people are searched without a wait, and only those in sight are drawn', async () => {
  const page = await openSamples('People')
  await page.getByText('persona.1@').waitFor()
  expect(await page.getByRole('listitem').count()).toBeLessThan(60)

  await page.getByRole('searchbox').fill('zoë núñez')
  await page.getByText('persona.6@').waitFor()
  await page.getByRole('button', { name: 'Borrar' }).click()
  await page.getByText('persona.1@').waitFor()
  await page.locator('ion-content').evaluate((content: HTMLIonContentElement) => content.scrollToBottom())
  await page.getByText('persona.4998@').waitFor()
})

test('markup in a record runs nothing, leads nowhere and covers nothing', async () => {
  const page = await openSamples('Lists')
  await page.getByRole('link', { name: 'maria@empresa.example' }).waitFor()
  expect(await page.locator('[onerror]').count()).toBe(0)
  expect(await page.locator('[href^="javascript"]').count()).toBe(0)
  expect(await page.locator('em').evaluate((text) => text.outerHTML)).toBe(
    '<em style="color: rgb(201, 48, 44);">Disponibles</em>',
  )
})
