import type { InternalAxiosRequestConfig } from 'axios'
import { AxiosError } from 'axios'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { BackendRecord } from './types'

const stored = new Map<string, string>()
vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => stored.set(key, value),
})
vi.spyOn(console, 'log').mockImplementation(() => {})

const { componentHttp, http } = await import('./http')
const { CrudService } = await import('./CrudService')
const { ComponentCrudService } = await import('./ComponentCrudService')
const { persistentStorage } = await import('./persistentStorage')
const { whenSessionEnds } = await import('./sessionEnd')
const { beginSession } = await import('./sessionSpan')

interface Call {
  method: string
  path: string
  query: URLSearchParams
  body: unknown
}

let calls: Call[]
let reply: { status: number; data: unknown }
let sessionEnds: number

/** Answers as a server does, through the clients' own reading and writing. */
async function answer(config: InternalAxiosRequestConfig) {
  const url = new URL(http.getUri(config))
  calls.push({
    method: config.method!,
    path: url.pathname,
    query: url.searchParams,
    body: config.data ? JSON.parse(config.data as string) : undefined,
  })
  const response = { ...reply, data: JSON.stringify(reply.data), statusText: '', headers: {}, config }
  if (reply.status >= 300)
    throw new AxiosError('refused', 'ERR', config, undefined, { ...response, data: reply.data })
  return response
}

beforeEach(() => {
  stored.clear()
  calls = []
  sessionEnds = 0
  reply = { status: 200, data: [] }
  http.defaults.adapter = componentHttp.defaults.adapter = answer
  persistentStorage.set('companyID', 'active')
  whenSessionEnds(() => sessionEnds++)
  beginSession()
})

interface Visit extends BackendRecord {
  day?: Date
  code?: string
  stops?: { place: string; paid?: boolean }[]
}
const visits = new CrudService<Visit>('requests')
const newerVisits = new ComponentCrudService<Visit>('requests')

const received = {
  _id: 'a/1',
  companies_id: 'other',
  day: '2024-03-04T08:00:00.000Z',
  code: '12Z',
  stops: [{ place: 'Vic' }],
}

test('a reply arrives typed, as a list, each record with its snapshot', async () => {
  reply.data = received
  const [visit] = await visits.list({ filter: { type: { $in: ['a b'] } }, ids: [1, 2], none: null })
  expect(visit.day).toEqual(new Date('2024-03-04T08:00:00.000Z'))
  expect(visit._original).toEqual({ ...received, day: visit.day })
  expect(visit._original).not.toBe(visit)

  const { query } = calls[0]
  expect(query.get('filter')).toBe('{"type":{"$in":["a b"]}}')
  expect(query.getAll('ids')).toEqual(['1', '2'])
  expect(query.has('none')).toBe(false)
  expect(query.get('companies_id')).toBe('active')
  expect(query.get('origin')).toBe('mobile')
})

describe('saving', () => {
  async function load() {
    reply.data = received
    return visits.detail('a/1')
  }

  test('sends only the change, under the company of the request', async () => {
    const visit = await load()
    visit.stops![0].paid = true
    await visits.upsert(visit, { action: 'save' })
    const { method, path, query, body } = calls[1]
    expect([method, path, query.get('companies_id')]).toEqual(['put', '/api/requests/a%2F1', 'other'])
    // An item of a list is replaced whole.
    expect(body).toEqual({
      _id: 'a/1',
      _patch: { stops: { _t: 'a', _0: [{ place: 'Vic' }, 0, 0], 0: [{ place: 'Vic', paid: true }] } },
    })
  })

  test('of a record with broken lists spares screens the gaps, and sends only what the user has changed', async () => {
    const nameless = { type: 'id' }
    reply.data = {
      _id: 'a',
      presences: null,
      documents: [nameless, { name: 'x' }],
      data: { comments: [{ message: 'x' }, null, { message: 'y' }] },
    }
    const talk = new CrudService<BackendRecord & { documents: object[]; data: { comments: object[] } }>(
      'requests',
    )
    const record = await talk.detail('a')
    expect(record).toMatchObject({
      documents: [{ name: 'x' }],
      data: { comments: [{ message: 'x' }, { message: 'y' }] },
    })
    expect(record).not.toHaveProperty('presences')
    await expect(talk.upsert(record, { action: 'save' })).rejects.toMatchObject({ reason: 'unchanged' })

    record.data.comments.pop()
    record.documents.push({ name: 'y' })
    await talk.upsert(record, { action: 'save' })
    const _patch = {
      documents: { _t: 'a', 2: [{ name: 'y' }] },
      data: { comments: { _t: 'a', _2: [{ message: 'y' }, 0, 0] } },
    }
    expect(calls[1].body).toEqual({ _id: 'a', _patch })
  })

  test('of a record with entries that a web view has sent twice shows and stores each once', async () => {
    const [ana, hugo] = [{ employees_id: 'ana' }, { employees_id: 'hugo' }]
    reply.data = { _id: 'a', accepted_by_employees: [ana, hugo, ana], related_employees_id: ['x', 'y', 'x'] }
    const swaps = new CrudService<BackendRecord & { note?: string }>('requests')
    const record = await swaps.detail('a')
    expect(record).toMatchObject({ accepted_by_employees: [ana, hugo], related_employees_id: ['x', 'y'] })
    record.note = 'typed'
    await swaps.upsert(record, { action: 'save' })
    expect(calls[1].body).toEqual({
      _id: 'a',
      _patch: {
        note: ['typed'],
        accepted_by_employees: { _t: 'a', _2: [ana, 0, 0] },
        related_employees_id: { _t: 'a', _2: ['x', 0, 0] },
      },
    })
  })

  test('of an unchanged record makes no call, but a step of its workflow does', async () => {
    const visit = await load()
    await expect(visits.upsert(visit, { action: 'save' })).rejects.toMatchObject({ reason: 'unchanged' })
    expect(calls).toHaveLength(1)
    await visits.upsert(visit, { action: 'close' })
    expect(calls[1].body).toEqual({ _id: 'a/1', _patch: {} })
  })

  test('from a newer view always calls, for the active company', async () => {
    const visit = await load()
    await newerVisits.upsert(visit, { action: 'save' })
    expect(calls[1].body).toEqual({ _id: 'a/1', _patch: {} })
    expect(calls[1].query.getAll('companies_id')).toEqual(['active'])
  })

  test('a new record sends it whole', async () => {
    reply.data = { _id: 'new', code: 'x' }
    await visits.upsert({ code: 'x' })
    expect(calls[0]).toMatchObject({ method: 'post', path: '/api/requests', body: { code: 'x' } })
  })
})

describe('when the session is over', () => {
  test.each([visits, newerVisits])('a save fails instead of passing for saved', async (client) => {
    reply = { status: 206, data: { error: 'session' } }
    await expect(client.upsert({ code: 'x' })).rejects.toBeDefined()
    expect(sessionEnds).toBe(1)
  })

  test('a rejected call of a classic screen never settles; a newer view hears of it', async () => {
    reply = { status: 422, data: { err: 'over' } }
    const settled = vi.fn()
    void visits.list().then(settled, settled)
    await new Promise((resolve) => setTimeout(resolve, 20))
    expect(settled).not.toHaveBeenCalled()
    expect(sessionEnds).toBe(1)
    await expect(newerVisits.upsert({ code: 'x' })).rejects.toMatchObject({ status: 422 })
  })
})

describe('a save counts as stored only when the record comes back', () => {
  test.each([
    ['nothing', undefined],
    ['a web page', '<html>Sign in to the Wi-Fi</html>'],
    ['a list', []],
    ['an error sent as a success', { err: 'broken' }],
    ['another record', { _id: 'b/2', type: 'visit' }],
    ['a record of another kind', { _id: 'a/1', type: 'other' }],
  ])('%s', async (_, data) => {
    for (const client of [visits, newerVisits]) {
      reply = { status: 200, data }
      const failure = { reason: 'nonsense', mayHaveArrived: true }
      await expect(client.upsert({ _id: 'a/1', type: 'visit' } as Visit)).rejects.toMatchObject(failure)
    }
  })
})

test('a web page in the place of what a query finds is neither a record nor none', async () => {
  reply = { status: 200, data: '<html>Sign in to the Wi-Fi</html>' }
  for (const client of [visits, newerVisits])
    await expect(client.find({ code: 'x' })).rejects.toMatchObject({ reason: 'nonsense' })
})

test('a failure tells whether the backend has refused or was not reached', async () => {
  for (const client of [visits, newerVisits]) {
    http.defaults.adapter = componentHttp.defaults.adapter = answer
    reply = { status: 400, data: { err: 'broken' } }
    const refused = { reason: 'refused', status: 400, data: { err: 'broken' }, mayHaveArrived: false }
    await expect(client.detail('1')).rejects.toMatchObject(refused)
    await expect(client.upsert({ code: 'x' })).rejects.toMatchObject(refused)
    reply.status = 502
    await expect(client.upsert({ code: 'x' })).rejects.toMatchObject({ mayHaveArrived: true })
    http.defaults.adapter = componentHttp.defaults.adapter = () =>
      Promise.reject(new AxiosError('no network'))
    await expect(client.detail('1')).rejects.toMatchObject({ reason: 'unanswered' })
  }
})

test('a POST list keeps its parameters in the body', async () => {
  await visits.list({ filter: 'f' }, 'mobile', true)
  expect([...calls[0].query.keys()].sort()).toEqual(['companies_id', 'get', 'origin'])
  expect(calls[0].body).toMatchObject({ filter: 'f', origin: 'mobile' })

  await newerVisits.list(null, { filter: 'f' }, true, null)
  expect(calls[1].query.has('list')).toBe(false)
  expect(calls[1].body).toEqual({ filter: 'f' })
})
