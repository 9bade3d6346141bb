import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { receipt } from '../backend/files/pictures.ts'
import { signIn, useApp } from './app.ts'
import { phone, requestsOf } from './phone.ts'

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'

const modal = (page: Page) => page.locator('ion-modal').last()
const tap = (page: Page, name: string) =>
  modal(page).getByRole('button', { name, exact: true }).filter({ visible: true }).click()
const toast = (page: Page, text: string) => page.locator('ion-toast').filter({ hasText: text })
const told = async (page: Page, text: string) => {
  await toast(page, text).waitFor()
  await toast(page, text).evaluateAll((toasts) => toasts.forEach((one) => one.remove()))
}

const uploads = () => app.backend.received().filter(({ address }) => address.includes('/files/requests/'))
const steps = () =>
  app.backend
    .received()
    .filter(
      ({ method, address, query }) => method !== 'GET' && address.startsWith('/api/requests') && query.action,
    )
    .map(({ query }) => query.action)

async function draw(page: Page): Promise<void> {
  const box = async () => (await modal(page).locator('canvas').boundingBox())!
  // As a hand does, it waits until the paper has slid in.
  await expect.poll(async () => Math.round((await box()).y + (await box()).height)).toBe(780)
  const { x, y, width, height } = await box()
  await page.mouse.move(x + width * 0.2, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + width * 0.5, y + height * 0.4)
  await page.mouse.move(x + width * 0.8, y + height / 2)
  await page.mouse.up()
}

/** The request as its signer finds it after reading the document. */
async function openRead(id: string): Promise<Page> {
  const page = await app.open({ before: phone({ platform: 'ios' }) })
  await signIn(page, ana)
  await page.waitForURL(/#\/tabs\//)
  await page.evaluate((hash) => (location.hash = hash), `#/tabs/inbox/signature/${id}`)
  await page.getByRole('button', { name: 'Revisar documento antes de firmar' }).click()
  await tap(page, 'Cerrar')
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  return page
}

/** As its signer has it before him once he has drawn his signature, which is not sent yet. */
async function openDrawn(id: string): Promise<Page> {
  const page = await openRead(id)
  await page.getByRole('button', { name: 'Firmar', exact: true }).click()
  await draw(page)
  return page
}

/** The sample whose document asks for texts, and one that does not. */
async function samples(): Promise<{ withFields: string; plain: string }> {
  const [[withFields], [plain]] = await Promise.all(
    // Their order depends on the day.
    ['Entrega de equipos', 'Protección de datos'].map((subject) =>
      requestsOf(app.address, ana, 'signature', subject),
    ),
  )
  return { withFields, plain }
}

test('a document is signed once, with what was filled in, whatever happens to the calls', async () => {
  const { withFields } = await samples()
  const page = await openRead(withFields)
  const sign = page.getByRole('button', { name: 'Firmar', exact: true })
  await page.getByRole('button', { name: 'Rellenar información solicitada' }).click()
  expect(await sign.count()).toBe(0)
  await modal(page).getByLabel('Número de serie').fill('SN-42')
  await modal(page).getByLabel('Talla').fill('M')
  await tap(page, 'Cerrar')

  // Looked at and left again, it is still filled in.
  const place = page.url()
  for (let visit = 0; visit < 2; visit++) {
    await page.getByRole('button', { name: 'Atrás' }).filter({ visible: true }).click()
    await sign.waitFor({ state: 'detached' })
    await page.evaluate((address) => location.assign(address), place)
    await page.getByRole('button', { name: 'Revisar documento antes de firmar' }).click()
    await tap(page, 'Cerrar')
    await page.locator('ion-modal').waitFor({ state: 'detached' })
    await sign.waitFor()
  }

  // Cleared, there is nothing to sign with.
  await sign.click()
  await draw(page)
  await tap(page, 'Borrar')
  await tap(page, 'Firmar')
  await told(page, 'Firma requerida')
  expect(await page.evaluate(() => quorvelinPhone!.vibrations)).toEqual([500])

  // The image does not arrive; the drawing has to be opened again.
  await draw(page)
  app.backend.answer('/api/files/requests/*', { method: 'POST', status: 503 })
  await tap(page, 'Firmar')
  await told(page, 'puedes volver a intentarlo')
  expect(await modal(page).getByRole('button', { name: 'Firmar', exact: true }).isDisabled()).toBe(true)
  await tap(page, 'Cancelar')
  await page.locator('ion-modal').waitFor({ state: 'detached' })

  // It arrives, and the answer to the last step gets lost.
  app.backend.forgetReceived()
  await page.getByRole('button', { name: 'Volver a firmar' }).click()
  await draw(page)
  let isLost = false
  await page.route(`**/api/requests/${withFields}?*action=close*`, async (route) => {
    if (isLost) return route.continue()
    isLost = true
    await route.fetch()
    await route.abort()
  })
  await modal(page).getByRole('button', { name: 'Firmar', exact: true }).dblclick({ force: true })
  await page.getByText('Entrega de equipos - Firmado').waitFor()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  expect(steps()).toEqual(['close'])
  expect(uploads()).toHaveLength(1)
  expect(decodeURIComponent(uploads()[0].address)).toMatch(/\/signature\/\d+_\d+_\d+_Ana_Ruiz_Firma_1\.b64$/)

  const record = await page.evaluate(async (id) => {
    const reply = await fetch(`/api/requests/${id}`)
    return (await reply.json()) as { documents: { annotations?: { value?: string }[] }[] }
  }, withFields)
  const values = record.documents.flatMap(({ annotations }) => annotations ?? []).map(({ value }) => value)
  expect(values.slice(0, 2)).toEqual(['SN-42', 'M'])
})

test('a signed version without content is no success', async () => {
  const { plain } = await samples()
  const page = await openRead(plain)
  await page.route(`**/api/requests/${plain}?*`, async (route) => {
    const reply = await route.fetch()
    await route.fulfill({ body: (await reply.text()).replace('"file_length":48000', '"file_length":0') })
  })
  await page.getByRole('button', { name: 'Firmar', exact: true }).click()
  await draw(page)
  await tap(page, 'Firmar')
  await page.getByText('Se ha producido un error al firmar el documento').waitFor()
  expect(await page.getByText('Firmado').count()).toBe(0)
})

test('what another phone has signed meanwhile is not signed again', async () => {
  const { plain } = await samples()
  const page = await openDrawn(plain)
  const other = await openDrawn(plain)
  await tap(other, 'Firmar')
  await other.getByText(/ - Firmado$/).waitFor()

  app.backend.forgetReceived()
  await tap(page, 'Firmar')
  await page.getByText(/ - Firmado$/).waitFor()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  expect([steps(), uploads()]).toEqual([[], []])
})

/** Takes a step on the request behind the screen's back; answers with the record as it is then. */
const change = (page: Page, id: string, action: string, _patch: object = {}) =>
  page.evaluate(
    async ([address, body]) => {
      const headers = { 'content-type': 'application/json' }
      const reply = await fetch(address, { method: 'PUT', body, headers })
      return (await reply.json()) as object
    },
    [`/api/requests/${id}?action=${action}`, JSON.stringify({ _id: id, _patch })],
  )

test('a document that is withdrawn while the drawn signature is on its way is not signed', async () => {
  const { plain } = await samples()
  const page = await openDrawn(plain)
  await page.route('**/api/files/requests/**', async (route) => {
    await change(page, plain, 'cancel')
    await route.continue()
  })
  await tap(page, 'Firmar')
  await told(page, 'Algo ha cambiado mientras tanto')
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await page.getByText('Cancelado').waitFor()
  expect(steps()).toEqual(['save', 'cancel'])
})

test('a document that is signed as soon as the drawn signature is there is closed all the same', async () => {
  const { plain } = await samples()
  const page = await openDrawn(plain)
  await page.route('**/api/files/requests/**', async (route) => {
    const [{ documents }] = (await (await route.fetch()).json()) as [{ documents: object[] }]
    const signed = { ...documents[0], signed: true, file_length: 48_000 }
    const added = { documents: { _t: 'a', [documents.length]: [signed] } }
    await route.fulfill({ json: [await change(page, plain, 'save', added)] })
  })
  await tap(page, 'Firmar')
  await page.getByText('Firmado', { exact: true }).waitFor()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  expect(steps().at(-1)).toBe('close')
})

test('a paper is photographed, read and signed; a picture that did not arrive is sent again alone', async () => {
  const picture = `data:image/png;base64,${receipt('paper', 300).toString('base64')}`
  const page = await app.open({ before: phone({ platform: 'android', pictures: [picture] }) })
  await signIn(page, ana)
  await page.waitForURL(/#\/android\//)
  await page.evaluate(() => (location.hash = '#/android/inbox'))
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await modal(page).getByText('Firmar documento', { exact: true }).click()
  await modal(page).getByText('Hacer foto').click()
  const goOn = modal(page).getByRole('button', { name: 'Continuar' }).filter({ visible: true })
  await modal(page).getByRole('combobox', { name: 'Tipo' }).waitFor()
  expect(await goOn.isDisabled()).toBe(true)
  await modal(page).getByRole('combobox', { name: 'Tipo' }).selectOption({ label: 'Otro documento' })
  await modal(page).getByLabel('Descripción').fill('Recibo de llaves')

  app.backend.answer('/api/files/requests/*', { method: 'POST', status: 500 })
  await goOn.click()
  await told(page, 'ha ocurrido un error al enviar')
  await goOn.click()
  await modal(page).getByText('Recibo de llaves').waitFor()
  expect(steps()).toEqual(['save'])
  expect(uploads().at(-1)?.query).toMatchObject({ subject: 'Recibo de llaves' })

  // Nobody signs what he has not opened.
  await goOn.click()
  await page.locator('ion-alert').getByRole('button', { name: 'Revisar' }).click()
  await page.locator('.pswp').waitFor()
  // While it fades in, the picture cannot be closed.
  await expect
    .poll(async () => {
      await page
        .locator('.pswp__button--close')
        .click({ timeout: 1000 })
        .catch(() => {})
      return page.locator('.pswp').count()
    })
    .toBe(0)
  await goOn.click()
  await page.locator('ion-alert').getByRole('button', { name: 'Confirmar' }).click()
  await modal(page).locator('canvas').waitFor()
  await draw(page)
  await tap(page, 'Firmar')
  await modal(page).getByText('Acabas de firmar el documento').waitFor()
})
