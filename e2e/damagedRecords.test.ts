/*
 * Hands the app replies with damaged records and checks that the sound ones still show. Calls go
 * through to the backend, and only the JSON that comes back is changed on its way to the page, so
 * the stored data stays as it was. The first test runs once for each kind of damage, walks through
 * the screens and gathers page errors and raw text keys in one list that has to stay empty. The
 * second breaks single fields of the company and the employee, saves an edit and looks at the
 * patch that was sent.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import es from '../src/l10n/catalogues/es.json' with { type: 'json' }
import { useApp } from './app.ts'
import { earlierSignIn, phone } from './phone.ts'

const app = useApp()
const rosa = 'rosa.camino@miravalle.example'

type Fields = Record<string, unknown>
/**
 * typeof also gives "object" for null and for lists, so both are ruled out by hand.
 */
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
const isDate = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\dT/.test(value)

/**
 * The key is passed along because some damages choose by it: besideKinds spares the fields in
 * kept, and two others strike only at kinds or at the status.
 */
type Damage = (value: unknown, key: string) => unknown
const kinds = ['type', 'subtype', 'request_type', 'status']
const kept = ['_id', 'companies_id', 'employees_id', 'type', 'request_type', 'status', 'name']
/** Ids and kinds stay, for without them most records would show nowhere. */
const besideKinds =
  (change: Damage): Damage =>
  (value, key) =>
    kept.includes(key) ? value : change(value, key)

/** What may stand in the place of a value. */
const damages: Record<string, Damage> = {
  'without values': besideKinds(() => null),
  'with numbers for everything': besideKinds(() => 42),
  'with dates in milliseconds': besideKinds((value) => (isDate(value) ? Date.parse(value) : value)),
  'with dates in words': besideKinds((value) => (isDate(value) ? 'mañana' : value)),
  'of kinds that the app does not know': (value, key) => (kinds.includes(key) ? 'brand_new' : value),
  'without a status': (value, key) => (key === 'status' ? null : value),
}

/** The key of a text, shown in its place. */
const rawKey = new RegExp(`(?<![\\w.@/-])(${Object.keys(es).join('|')})\\.[\\w.-]+`, 'g')

/**
 * Replacing the first character of the id gives the copy one of its own, a12 becoming d12, so it
 * stands beside the sound record instead of taking its place. Only the top level is changed field
 * by field; a nested object is handed to the damage as one value.
 */
const damagedCopy = (record: Fields, change: Damage): Fields =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => [
      key,
      key === '_id' ? `d${String(value).slice(1)}` : change(value, key),
    ]),
  )

/** The reply with a damaged copy and an empty place in each list of records, and in the events of an account. */
function withDamage(reply: unknown, change: Damage): unknown {
  if (Array.isArray(reply)) {
    const items = reply.map((item) => withDamage(item, change))
    const record = reply.find(isRecord)
    // From [r1, r2] comes [null, damaged r1, r1, r2], so the app meets the bad entries before the
    // good ones. A list without records, or one that already holds null, gets nothing added.
    return record && !reply.includes(null) ? [null, damagedCopy(record, change), ...items] : items
  }
  if (!isRecord(reply)) return reply
  const fields = Object.entries(reply).map(([key, value]) => [key, withDamage(value, change)] as const)
  const copy: Fields = Object.fromEntries(fields)
  if (isRecord(copy.events)) {
    const [event] = Object.values(reply.events as Fields)
    // Events are kept by key and not in a list, so the damaged ones need keys, none and odd. The
    // originals are spread last and would win if a key were the same.
    copy.events = { none: null, ...(isRecord(event) && { odd: damagedCopy(event, change) }), ...copy.events }
  }
  return copy
}

const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden):not(.ion-page-invisible)').last()

test.each(Object.entries(damages))('records %s cost only themselves', async (_, change) => {
  const { backup, storageState } = await earlierSignIn(app.address, rosa)
  const page = await app.open({
    storageState,
    before: phone({ platform: 'ios', backup }),
    viewport: { width: 390, height: 3000 },
  })
  // The real answer is fetched first, and status and headers are kept. Anything but JSON, such as
  // a picture, passes unchanged.
  await page.route('**/api/**', async (route) => {
    const response = await route.fetch()
    const isJson = response.headers()['content-type']?.includes('json')
    await route.fulfill({ response, ...(isJson && { json: withDamage(await response.json(), change) }) })
  })
  const failures: string[] = []
  page.on('pageerror', ({ message }) => failures.push(message))
  // The app may have loaded whole data when it was opened. Reloading makes it fetch again through
  // the route, with the listener for errors already in place.
  await page.reload()

  // A locator is looked up anew at each use, so this one follows whichever screen is showing as
  // the address changes below.
  const screen = shown(page)
  await screen.locator('ion-segment-button', { hasText: 'Equipo' }).click()
  await screen.locator('.day').filter({ hasText: /[1-9]/ }).first().waitFor({ state: 'attached' })
  // Each text belongs to a sound record and must appear although a damaged copy stands in the same
  // list.
  for (const [address, text] of [
    ['calendar', /Vacaciones de|Baja médica de|Teletrabajo de/],
    ['people', 'Marta Ibáñez Cordero'],
    ['documents', /Código ético/],
    ['payroll-list', /^Nómina de \w+ \d{4}$/],
    ['tasks', 'Seguridad en planta'],
    ['tasks/inbox', 'Entrevista de salida'],
    ['inbox', 'TELETRABAJO'],
  ] as const) {
    await page.evaluate((hash) => void (location.hash = hash), `#/tabs/${address}`)
    await screen.getByText(text).first().waitFor()
    // match gives null when nothing is found, hence the empty list. A raw key is a top-level key
    // of the Spanish catalogue followed by a dot and more; the pattern skips those inside longer
    // words or addresses.
    failures.push(...((await screen.innerText()).match(rawKey) ?? []))
  }
  expect(failures).toEqual([])
  // Pictures may still be on their way when the page closes.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})

test("texts of the company's and the employee's that are none lock nobody out and are not saved as edits", async () => {
  const { backup, storageState } = await earlierSignIn(app.address, 'marta.ibanez@miravalle.example')
  const page = await app.open({ storageState, before: phone({ platform: 'ios', backup }) })
  // Keyed by the part of the API address that each set of broken fields is meant for.
  const damage = {
    companies: { name: 42, parametrization: { color: 42 } },
    employees: { bankAccount: 42, firstName: 42, phone: {} },
  }
  for (const [entity, broken] of Object.entries(damage)) {
    // The word boundary lets the pattern fit the list, a single record and an address with a
    // query. The method is not looked at, so the reply to a PUT comes back broken too, while the
    // request itself goes out untouched.
    await page.route(new RegExp(`/api/${entity}\\b`), async (route) => {
      const response = await route.fetch()
      const records = (await response.json()) as Fields | Fields[]
      const change = (record: Fields) => ({ ...record, ...broken })
      await route.fulfill({ response, json: Array.isArray(records) ? records.map(change) : change(records) })
    })
  }
  await page.reload()

  const openSection = (name: string) => page.getByRole('navigation').getByRole('button', { name }).click()
  await openSection('Mi empresa')
  await shown(page).getByRole('button', { name: '42...' }).waitFor()
  await shown(page).getByText('Compañeros').waitFor()

  await openSection('Mi perfil')
  await page.getByText('42 Ibáñez Cordero').waitFor()
  await page.getByRole('button', { name: 'Datos personales', exact: true }).click()
  await page.getByLabel('Segundo apellido').fill('Cortés')
  await page.getByRole('button', { name: 'Guardar' }).click()
  await page.locator('ion-toast').waitFor()
  const saves = app.backend
    .received()
    .filter(({ method, address }) => method === 'PUT' && address.startsWith('/api/employees/'))
  // Exactly one save, holding the old and the new surname. The numbers and the empty object put
  // into other fields were never edited, so none of them may turn up in the patch.
  expect(saves.map(({ body }) => (body as { _patch: Fields })._patch)).toEqual([
    { lastName2: ['Cordero', 'Cortés'] },
  ])
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})
