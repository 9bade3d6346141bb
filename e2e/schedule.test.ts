import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { ForcedAnswer } from '../backend/control/forcedAnswers.ts'
import { signIn, useApp } from './app.ts'

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'
const hugo = 'hugo.santos@miravalle.example'
const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden)').last()

async function openSchedule(page: Page, email: string): Promise<void> {
  await signIn(page, email)
  await page.getByText('Mi perfil').first().click()
  await page.getByText('Mi horario').click()
}

// The stocktaking of the next Saturdays begins at 8 in Madrid, whose clocks may have changed until then.
const localHours = (timeZone: string) => {
  const saturday = new Date()
  saturday.setDate(saturday.getDate() + ((6 - saturday.getDay() + 7) % 7 || 7))
  const day = saturday.toISOString().slice(0, 10)
  const inMadrid = (hour: string) =>
    [1, 2]
      .map((ahead) => new Date(`${day}T${hour}+0${ahead}:00`))
      .find((moment) => moment.toLocaleTimeString('sv', { timeZone: 'Europe/Madrid' }).startsWith(hour))!
  return ['08:00', '13:30']
    .map((hour) => inMadrid(hour).toLocaleTimeString('sv', { timeZone }).slice(0, 5))
    .join(' - ')
}

test.each([
  ['classic', ana, 'Europe/Madrid'],
  ['newer', hugo, 'Asia/Kolkata'],
  ['classic', ana, 'America/Bogota'],
])(
  'the %s schedule of %s tells in %s when and where the next Saturday is worked',
  async (_generation, email, zone) => {
    const page = await app.open({ timezoneId: zone })
    await openSchedule(page, email)
    const saturday = page.locator('.page:not([inert]) li, ion-content > ol li').filter({ hasText: 'Sáb' })
    await saturday.first().waitFor()
    // On a Saturday or Sunday the next one lies in the week to come.
    if (
      !(await saturday
        .getByText('Inventario')
        .isVisible()
        .catch(() => false))
    ) {
      await page.waitForTimeout(1000)
      if (!(await saturday.getByText('Inventario').isVisible()))
        await page.locator('.period ion-button').last().click()
    }
    await saturday.getByText('Inventario').click()
    const [start, end] = localHours(zone).split(' - ')
    const detail = page.locator('ion-modal').last()
    await detail.getByText('Almacén de Coslada').waitFor()
    expect(await detail.locator('dd').allInnerTexts()).toEqual(
      expect.arrayContaining([start, end, 'Recuento']),
    )
  },
)

test.each<[string, ForcedAnswer]>([
  ['the backend keeps to itself', { status: 500 }],
  ['comes without the user', { status: 200, body: { workers: [], days: {}, ref_map: {} } }],
])('a week that %s can be asked for again', async (_fault, answer) => {
  const page = await app.open({ platform: 'android' })
  await signIn(page, hugo)
  await page.waitForURL(/clocking/)
  app.backend.answer('/api/quadrant', answer)
  await page.evaluate(() => (location.hash = '#/android/profile_shifts'))
  await page.getByRole('button', { name: 'Reintentar' }).click()
  await page.getByText('Descanso').first().waitFor()
  expect(await page.getByRole('button', { name: 'Reintentar' }).count()).toBe(0)
})

test('some companies show no more than the name of the schedule', async () => {
  const page = await app.open()
  await openSchedule(page, 'ivan.duarte@miravalle-logistica.example')
  await shown(page).getByText('Oficina', { exact: true }).waitFor()
})

test('the company calendar opens on the day it is asked for, and its link can be copied', async () => {
  const page = await app.open({ platform: 'android', permissions: ['clipboard-write', 'clipboard-read'] })
  await signIn(page, ana)
  await page.waitForURL(/clocking/)
  const year = new Date().getFullYear()
  await page.evaluate((hash) => (location.hash = hash), `#/android/calendar?year=${year}&month=0&day=6`)
  await page.getByText('Epifanía del Señor').waitFor()
  await page.getByRole('button', { name: `enero ${year}` }).waitFor()

  await page.getByRole('button', { name: 'iCal' }).click()
  await page.getByRole('button', { name: 'Copiar enlace' }).click()
  await page.getByText('Enlace copiado').waitFor()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(/^https:.*\.ics$/)
})
