/*
 * Checks that the screens follow the company an employee has chosen, and that a colleague can be
 * found with the ways to reach her. A change of company goes through switchTo; afterwards the
 * documents, the address and the companies_id of the calls show which company the app is working
 * for. If the new company cannot be loaded, the stored choice and the documents have to stay those
 * of the old one.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { showTeam, signIn, useApp } from './app.ts'

const app = useApp()

/** Works in both companies of the group. */
const inTwoCompanies = 'marta.ibanez@miravalle.example'

const openSection = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('button', { name }).click()

async function switchTo(page: Page, company: string): Promise<void> {
  await openSection(page, 'Mi empresa')
  // The button carries the current company's name, cut short with dots, such as "Miravalle
  // Serv...". The pattern accepts either company, so the switch works in both directions.
  await page.getByRole('button', { name: /^(Alimentación|Miravalle) .*\.\.\.$/ }).click()
  await page.locator('ion-action-sheet').getByRole('button', { name: company }).click()
}

test('after a change of company nothing of the former one is left', async () => {
  const page = await app.open()
  await signIn(page, inTwoCompanies)
  await openSection(page, 'Trámites')
  await showTeam(page)
  await page.getByText('Vacaciones · Hugo Santos').first().click()
  // Something must follow the slash, which means that one request is open. After the change the
  // address has to end in inbox, with that request no longer selected.
  await page.waitForURL(/inbox\/./)

  await switchTo(page, 'Miravalle Servicios')
  await page.getByRole('button', { name: 'Miravalle Serv...' }).waitFor()
  // The first screen that is opened again is built anew, too.
  await openSection(page, 'Trámites')
  // Ionic keeps screens that were left in the page, so only a visible title counts.
  await page.locator('ion-title:visible', { hasText: 'Trámites' }).waitFor()
  await openSection(page, 'Mi empresa')
  await page.getByText('Documentos de empresa').click()
  await page.getByText('Seguridad en el muelle de carga').waitFor()
  // Looked for only after a document of the new company has shown; on a list still loading the
  // count would be 0 without proving anything.
  expect(await page.getByText('Código ético').count()).toBe(0)

  await openSection(page, 'Trámites')
  await page.waitForURL(/inbox$/)
  const companies = app.backend.received('/api/requests').map(({ query }) => query.companies_id)
  expect(companies.at(-1)).not.toBe(companies[0])
})

test('a company that cannot be loaded changes nothing', async () => {
  const page = await app.open()
  await signIn(page, inTwoCompanies)
  await openSection(page, 'Mi empresa')
  const company = () => page.evaluate(() => localStorage.getItem('quorvelin-companyID'))
  const before = await company()
  app.backend.answer('/api/companies', { status: 500 })
  await switchTo(page, 'Miravalle Servicios')
  await page.locator('ion-toast').waitFor()
  // The toast tells of the failure, but the stored choice may settle later, hence the poll.
  await expect.poll(company).toBe(before)
  await page.getByText('Documentos de empresa').click()
  await page.getByText('Código ético').waitFor()
})

test.each([
  ['ana.ruiz@miravalle.example', undefined],
  ['hugo.santos@miravalle.example', 'android' as const],
])('%s finds a colleague and how to reach her', async (email, platform) => {
  const page = await app.open({ platform })
  await signIn(page, email)
  // On Android the section is reached through the menu; without a platform it stands in the
  // navigation.
  if (platform) {
    await page.getByRole('button', { name: 'Menú' }).first().click()
    await page.locator('ion-menu').getByText('Mi empresa').click()
  } else await openSection(page, 'Mi empresa')
  await page.getByText('Compañeros').click()
  const people = page.locator('ion-item.person:visible')
  await people.first().waitFor()
  // The employee must not be listed among his own colleagues. The wait before it matters, since an
  // empty list would pass as well.
  expect(await people.filter({ hasText: email }).count()).toBe(0)

  await page.locator('ion-searchbar input:visible').fill('BEGOÑA')
  await expect.poll(() => people.count()).toBe(1)
  await people.click()
  await page.getByText('Contacto de emergencia').waitFor()
  const links = page.locator('#personDetailList a:visible')
  const addresses = await links.evaluateAll((found) => found.map((link) => link.getAttribute('href')))
  // Only the part before the colon is compared, so tel:600 counts as tel, and the order of the
  // links matters too.
  expect(addresses.map((address) => address?.split(':')[0])).toEqual(['sms', 'tel', 'mailto'])

  // The list may still be on its way out.
  await page.locator('ion-header [data-back]:visible').last().click()
  await people.first().waitFor()
})
