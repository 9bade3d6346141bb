/*
 * Drives one backend over real HTTP, with its clock standing at 11:00 in Greenwich on 11 March
 * 2026. The server is shared by the whole run; before each test the sample data comes back and the
 * cookie is emptied, so no test can build on records or sessions of another. `call` sends the
 * module's `cookie` and keeps the one that it gets back, so a sign-in changes who the following
 * calls come from. Calls of different people therefore have to follow one another and cannot run
 * side by side.
 */
import { create } from 'jsondiffpatch/with-text-diffs'
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest'
import { signInAnswers } from './control/forcedAnswers.ts'
import { providerToken } from './identity/signIn.ts'
import { listen, type ListeningBackend } from './listen.ts'
import { companyId, employeeId } from './sample/ids.ts'
import { samplePassword, secondFactorCode } from './sample/samplePeople.ts'

const ana = 'ana.ruiz@miravalle.example'
const miravalle = companyId('miravalle')
const anaId = employeeId('miravalle', ana)

type Json = Record<string, unknown>
let backend: ListeningBackend
let cookie = ''

beforeAll(async () => {
  backend = await listen({ now: () => new Date('2026-03-11T11:00:00Z'), allowRemoteControl: true })
})
afterAll(() => backend.stop())
beforeEach(() => {
  backend.control.reset()
  cookie = ''
})

/**
 * `Body` is `never` unless given, and `never` fits every type: a result can go straight into a
 * variable such as `const got: Json[]` without a cast.
 */
async function call<Body = never>(
  method: string,
  address: string,
  body?: unknown,
): Promise<{ status: number; body: Body }> {
  const response = await fetch(backend.address + address, {
    method,
    headers: { cookie, ...(body !== undefined && { 'content-type': 'application/json' }) },
    body: body === undefined ? undefined : JSON.stringify(body),
  })
  // The last cookie set wins, cut to its name and value: `a=1; Path=/` becomes `a=1`. A reply that
  // sets none leaves the current session in place.
  cookie = response.headers.getSetCookie().at(-1)?.split(';')[0] ?? cookie
  const text = await response.text()
  return { status: response.status, body: (text ? JSON.parse(text) : undefined) as Body }
}

const signIn = (email = ana) => call('POST', '/login', { email, password: samplePassword })
/**
 * Nested values travel as JSON inside one parameter: `{ list: true, filter: { status: 'done' } }`
 * becomes `list=true` and a `filter` holding `{"status":"done"}`, escaped for the address.
 */
const query = (params: Json) =>
  new URLSearchParams(
    Object.entries(params).map(([key, value]) => [
      key,
      typeof value === 'object' ? JSON.stringify(value) : String(value),
    ]),
  ).toString()

describe('session', () => {
  test('opens with the right password only and ends at logout', async () => {
    expect((await call('GET', '/api/employees')).status).toBe(206)
    expect((await call('POST', '/login', { email: ana, password: 'wrong' })).status).toBe(401)
    expect((await signIn()).body).toMatchObject({ email: ana, companies_id: miravalle, language: 'es' })
    expect((await call('GET', `/api/whoami/${ana}`)).body).toMatchObject({ employees_id: anaId })
    // The old cookie is put back after the logout, because `call` may have replaced it. The 206
    // then shows that the session has ended on the server, not just in the client.
    const ended = cookie
    await call('GET', '/logout')
    cookie = ended
    expect((await call('GET', '/api/employees')).status).toBe(206)
  })

  test('waits for the second factor, also after a sign-in by a provider or a link', async () => {
    const elena = 'elena.prieto@miravalle.example'
    const doors = [
      () => signIn(elena),
      () => call('POST', '/login/google-sso', { idToken: providerToken(elena) }),
      () => call('GET', `/auth/magiclink/callback?token=${backend.control.magicLink(elena)}`),
    ]
    // From the second pass on, the cookie sent along belongs to a session that has just been let
    // in. The 206 after the door shows that a new sign-in asks for the code again.
    for (const door of doors) {
      expect(await door()).toEqual({ status: 206, body: { error: '2FA_auth_needed' } })
      expect((await call('GET', '/api/employees')).status).toBe(206)
      // A missing code is refused, yet the half-open session survives it: the right code is
      // accepted right afterwards without another sign-in.
      expect((await call('POST', '/login/2fa', {})).status).toBe(401)
      expect((await call('POST', '/login/2fa', { code: secondFactorCode })).body).toMatchObject({
        email: elena,
      })
      expect((await call('GET', '/api/employees')).status).toBe(200)
    }
  })

  test('a link signs in once, until it expires', async () => {
    await call('POST', '/auth/magiclink', { email: ana })
    const callback = `/auth/magiclink/callback?token=${backend.control.lastMagicLink(ana)}`
    expect((await call('GET', callback)).body).toMatchObject({ email: ana })
    expect((await call('GET', callback)).status).toBe(401)
    // A life of minus 60 seconds makes a link that ran out a minute ago, without moving the clock.
    const expired = backend.control.magicLink(ana, undefined, -60)
    expect((await call('GET', `/auth/magiclink/callback?token=${expired}`)).status).toBe(401)
  })
})

describe('resource protocol', () => {
  test('filters, widens and pages lists, by GET and by POST', async () => {
    await signIn()
    const filter = {
      type: { $in: ['vacation', 'overtime'] },
      status: 'done',
      'data.endDate': { $lt: '2026-03-11' },
    }
    const got: Json[] = (await call('GET', `/api/requests?${query({ list: true, filter })}`)).body
    expect(got.map(({ type, is_own }) => [type, is_own])).toEqual([['vacation', true]])
    const body = { filter: JSON.stringify(filter), list: true }
    expect((await call('POST', '/api/requests?get=true', body)).body).toEqual(got)

    const companyOf = async (params: Json) =>
      new Set(
        ((await call('GET', `/api/employees?${query(params)}`)).body as Json[]).map(
          (one) => one.companies_id,
        ),
      )
    expect(await companyOf({})).toEqual(new Set([miravalle]))
    expect(await companyOf({ all_employees: true })).toEqual(new Set([miravalle, companyId('logistica')]))

    const page = async (filter_opts: Json): Promise<Json[]> =>
      (await call('GET', `/api/requests?${query({ include_canceled: true, filter_opts })}`)).body
    // Skipping 2 and taking 3 has to give the third to fifth of the first five. Comparing two
    // pages needs no knowledge of the sample, but it does need both calls to sort alike.
    expect(await page({ limit: 3, skip: 2 })).toEqual((await page({ limit: 5 })).slice(2))
    expect((await call('GET', '/api/requests?filter=%7Bbroken')).status).toBe(400)
  })

  test('applies every form of delta to the record as it was sent', async () => {
    await signIn()
    const sent: { documents: Json[]; observations?: string } = (await call('GET', `/api/employees/${anaId}`))
      .body
    // The differ writes a text delta only for strings from a minimum length on; a short note would
    // be replaced whole and leave that form untested.
    const long =
      'Prefiere que se la avise por teléfono antes de cualquier cambio de turno o de línea de trabajo. '
    const save = async (before: unknown, after: unknown) => {
      // Items of a list are recognised by their content. One that only changes place keeps its
      // hash and can be sent as a move; one with a new subject has another hash and goes out as a
      // removal and an addition.
      const differ = create({ objectHash: (item) => JSON.stringify(item) })
      const _patch = differ.diff(JSON.parse(JSON.stringify(before)), JSON.parse(JSON.stringify(after)))
      return (await call('PUT', `/api/employees/${anaId}`, { _id: anaId, _patch })).body
    }
    const [first, second, ...others] = sent.documents
    const moved = {
      ...sent,
      observations: long,
      documents: [...others, { ...second, subject: 'Marzo' }, first],
    }
    expect(await save(sent, moved)).toEqual(moved)
    const reworded = { ...moved, observations: long.replace('teléfono', 'correo') }
    expect(await save(moved, reworded)).toEqual(reworded)
    expect((await call('GET', `/api/employees/${anaId}`)).body).toEqual(reworded)
  })

  test('carries a request from its owner to its approver and back', async () => {
    await signIn()
    const approvers = [employeeId('miravalle', 'luis.ortega@miravalle.example')]
    // In summer 22:00 in Greenwich is midnight in Madrid, so `2026-05-03T22:00Z` is 4 May there
    // and the description reads 04/05 to 05/05.
    const filed: Json = (
      await call('POST', '/api/requests?action=save', {
        type: 'vacation',
        employees_id: anaId,
        related_employees_id: approvers,
        data: { startDate: '2026-05-03T22:00:00.000Z', endDate: '2026-05-04T22:00:00.000Z' },
      })
    ).body
    expect(filed).toMatchObject({
      status: 'pending',
      companies_id: miravalle,
      longDesc: '04/05/2026 - 05/05/2026',
    })

    const address = `/api/requests/${String(filed._id)}`
    await signIn('pablo.herrero@miravalle.example')
    // This user is neither the owner nor the named approver, and gets 404 rather than 403: the
    // answer does not tell that the request exists.
    expect((await call('GET', address)).status).toBe(404)
    await signIn('luis.ortega@miravalle.example')
    expect((await call('PUT', `${address}?action=close`, { _patch: {} })).body).toMatchObject({
      status: 'done',
    })
    await signIn()
    expect((await call('GET', address)).body).toMatchObject({ status: 'done', is_own: true })
    const { absences }: { absences: Json[] } = (await call('GET', `/api/employees/${anaId}`)).body
    expect(absences.find(({ request_id }) => request_id === filed._id)).toMatchObject({ status: 'done' })
  })

  test('human resources decide on the clockings of the whole group, which keep their effective time', async () => {
    const ivan = 'ivan.duarte@miravalle-logistica.example'
    const ivanId = employeeId('logistica', ivan)
    await signIn(ivan)
    // Start and stop are 8 hours apart, while the effective time is a time of day on 1 January
    // 1970: 06:30 in Greenwich is 07:30 in Madrid, hence 7.5. The expected value thus tells the
    // two apart.
    const data = {
      startDate: '2026-02-01T08:00:00.000Z',
      stopDate: '2026-02-01T16:00:00.000Z',
      effective_time_clocking_hours_date: '1970-01-01T06:30:00.000Z',
    }
    const clocking = { type: 'clocking', subtype: 'manual', employees_id: ivanId, data }
    const { _id }: Json = (await call('POST', '/api/requests?action=save', clocking)).body

    await signIn('rosa.camino@miravalle.example')
    expect((await call('GET', `/api/requests/${String(_id)}`)).status).toBe(200)
    expect((await call('POST', '/api/requests?multi_action=true&action=validate', [_id])).status).toBe(200)
    await signIn(ivan)
    const { presences }: { presences: Json[] } = (await call('GET', `/api/employees/${ivanId}`)).body
    expect(presences.find(({ request_id }) => request_id === _id)).toMatchObject({
      status: 'done',
      effective_time_clocking_hours: 7.5,
    })
  })

  test('counts leave honestly, and refuses days on which somebody is away already', async () => {
    await signIn()
    // Asks for the days left as if `current_request` were filed too; asking stores nothing.
    const left = async (current_request: Json | null = null): Promise<number> =>
      (await call<Json>('POST', '/api/dashboard/vacations/', { current_request })).body.pending_eoy as number
    // Takes the day before the one meant, since 22:00 in Greenwich begins the next day in Madrid
    // in summer: `days('2026-05-07', '2026-05-10')` runs from Friday 8 to Monday 11 May.
    const days = (startDate: string, endDate: string) => ({
      startDate: `${startDate}T22:00:00.000Z`,
      endDate: `${endDate}T22:00:00.000Z`,
    })
    const file = (type: string, data: Json, more: Json = {}) =>
      call<Json>('POST', '/api/requests?action=save', { type, employees_id: anaId, data, ...more })

    const before = await left()
    // Friday to Monday: two working days.
    const filed = await file('vacation', days('2026-05-07', '2026-05-10'))
    expect(await left()).toBe(before - 2)
    // The stored request and its changed form are one.
    const changed = { startDate: '2026-05-08T00:00:00.000Z', endDate: '2026-05-08T00:00:00.000Z' }
    const fraction = { numerator: 1, denominator: 2, range: 'first' }
    // With the `_id` of the stored request, its 2 days give way to the half day of the changed
    // form: `before - 0.5`, where counting both would give `before - 2.5`.
    expect(await left({ _id: filed.body._id, ...changed, data: changed, fraction })).toBe(before - 0.5)

    // 11 to 12 May meets the stored leave on Monday 11. Had the half day tried above been saved,
    // the leave would cover 8 May alone and Monday would be free.
    const again = await file('vacation', days('2026-05-10', '2026-05-11'))
    expect(again).toMatchObject({ status: 400, body: { type: 400, conflicts: [{ can_be_forced: false }] } })
    const training = { absence_type: 'training', ...days('2026-05-10', '2026-05-10') }
    expect((await file('absence', training)).body.conflicts).toMatchObject([{ can_be_forced: true }])
    expect((await file('absence', training, { force_conflict: true })).status).toBe(200)

    await call('PUT', `/api/requests/${String(filed.body._id)}?action=cancel`, { _patch: {} })
    expect(await left()).toBe(before)
  })

  test('hours for personal matters are counted on the day that the phone shows', async () => {
    await signIn()
    const left = async (current_request?: object, zone = 'Europe/Madrid') => {
      const address = `/api/dashboard/personal_matters/?timezone=${zone}`
      return (await call<Json>('POST', address, { current_request })).body.pending_eoy as number
    }
    // In Greenwich this first day of the year still begins in the old one.
    const data = {
      absence_type: 'personal_matter',
      startDate: '2025-12-31T23:00:00Z',
      startTime: '2026-01-01T08:00:00Z',
      endTime: '2026-01-01T10:00:00Z',
    }
    // From 08:00 to 10:00 makes 2 hours, and they must be missing from the balance of 2026
    // although `startDate` reads 2025: 23:00 in Greenwich is midnight in Madrid.
    expect((await left()) - (await left({ data }))).toBe(2)
    // The newer forms store a day as midnight in Greenwich, when it is still the old year in Bogotá.
    const newer = { ...data, startDate: '2026-01-01T00:00:00Z' }
    expect((await left(undefined, 'America/Bogota')) - (await left({ data: newer }, 'America/Bogota'))).toBe(
      2,
    )
  })

  test('knows all master tables by the names that the app asks for', async () => {
    await signIn()
    const names = [
      ...[
        'file_types',
        'process_definitions',
        'absence_types_codes',
        'province_codes',
        'country_codes',
        'countries',
      ],
      ...['relationship_codes', 'coin_codes', 'expense_codes', 'flex_payment_codes', 'public_calendars'],
      ...['flex_payment_providers', 'sickness_leave_codes', 'allowance_codes', 'sickness_leave_codes'],
      ...['sickness_event_codes', 'nationality_codes', 'languages'],
    ]
    const tables: Record<string, unknown[]> = (
      await call('GET', `/api/master_data/?${names.map((name) => `types=${name}`).join('&')}`)
    ).body
    expect(Object.keys(tables).sort()).toEqual([...new Set(names)].sort())
    expect(Object.values(tables).every((rows) => rows.length > 0)).toBe(true)
  })

  test('stores uploads, sent as they are or in a form, and serves them to who may see them', async () => {
    await signIn()
    const address = `/api/files/employees/${anaId}/national_id/dni.pdf`
    const form = new FormData()
    form.set('file', new Blob(['in a form']), 'dni.pdf')
    // The same content again is the same document; another one under that name is kept beside it.
    for (const [body, content, kept] of [
      ['as it is', 'as it is', 'dni.pdf'],
      ['as it is', 'as it is', 'dni.pdf'],
      [form, 'in a form', 'dni_2.pdf'],
    ] as const) {
      // `fetch` is used directly, since `call` would turn the body into JSON. No content type is
      // set either: for a form `fetch` writes it itself, with the boundary that separates the
      // parts.
      const reply = await fetch(backend.address + address, { method: 'POST', headers: { cookie }, body })
      const [holder] = (await reply.json()) as { documents: Json[] }[]
      expect(holder.documents.filter(({ name }) => name === kept)).toHaveLength(1)
      const file = await fetch(backend.address + address.replace('dni.pdf', kept), { headers: { cookie } })
      expect(await file.text()).toBe(content)
    }
    const payslip = address.replace('national_id', 'regular_payroll')
    expect((await call('POST', payslip, {})).status).toBe(403)
    await signIn('hugo.santos@miravalle.example')
    expect((await call('GET', address)).status).toBe(404)
  })
})

// Two employee records, one sign-in: the session can also read the record at the other company,
// which lets one user see both sides of the change.
test('whoever works for two companies tells both at once who he is', async () => {
  const marta = 'marta.ibanez@miravalle.example'
  const [here, there] = [employeeId('miravalle', marta), employeeId('logistica', marta)]
  await signIn(marta)
  const phoneThere = async () => (await call<Json>('GET', `/api/employees/${there}`)).body.phone
  const before = await phoneThere()
  // A list with a single value is the delta's form for setting a field without naming its old
  // value.
  const change = (phone: string, params = '') =>
    call('PUT', `/api/employees/${here}${params}`, { _id: here, _patch: { phone: [phone] } })
  await change('600000001')
  expect(await phoneThere()).toBe(before)
  await change('600000002', '?related_companies=true')
  expect(await phoneThere()).toBe('600000002')
})

describe('control', () => {
  test('forces answers, in this process and from another one', async () => {
    const { control } = backend
    // Without `times` a forced answer serves one call, so each of these is used up by the `signIn`
    // that follows, and the last sign-in reaches the real address.
    control.answer('/login', signInAnswers.sessionOver)
    expect((await signIn()).status).toBe(422)
    control.answer('/login', signInAnswers.noBody)
    expect(await signIn()).toEqual({ status: 200, body: undefined })
    control.answer('/login', signInAnswers.noNetwork)
    await expect(signIn()).rejects.toThrow()
    await signIn()

    // The body is the list of arguments that `answer` takes. Over HTTP they are JSON, which has no
    // infinity; `'always'` is turned into it on arrival.
    await call('POST', '/_control/answer', ['/api/*', { method: 'GET', status: 500, times: 'always' }])
    expect((await call('GET', '/api/requests')).status).toBe(500)
    expect((await call('GET', '/api/employees')).status).toBe(500)
    expect((await call('POST', '/api/registered_logins', { email: ana })).status).toBe(200)
    expect(control.received('/api/registered_logins')).toMatchObject([
      { method: 'POST', body: { email: ana } },
    ])
  })

  test('loses only the reply of a call that was carried out', async () => {
    await signIn()
    // The route runs and only its sending is replaced by a cut connection, so the client sees a
    // failure although the token has been saved.
    backend.control.answer('/api/devices/phone-1', { drop: 'reply' })
    await expect(call('PUT', '/api/devices/phone-1', { _id: 'phone-1', token: 'push' })).rejects.toThrow()
    expect((await call('GET', '/api/devices/phone-1')).body).toMatchObject({ token: 'push' })
  })

  test('ends sessions with the status asked for and serves a company of 5,000', async () => {
    backend.control.growCompany(5000)
    await signIn()
    expect((await call('GET', '/api/employees')).body).toHaveLength(5000)
    // This clears the sessions as well as setting the status; the cookie still sent then belongs
    // to no session and gets 422 in place of 206.
    backend.control.endSessions(422)
    expect((await call('GET', '/api/employees')).status).toBe(422)
    // Thousands of people take their time on a busy machine.
  }, 120_000)
})
