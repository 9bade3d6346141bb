// @vitest-environment happy-dom
import type { AxiosResponse, InternalAxiosRequestConfig } from 'axios'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { ComponentCrudService } from './ComponentCrudService'
import { CrudService } from './CrudService'
import { componentHttp, http } from './http'
import { persistentStorage } from './persistentStorage'
import { whenSessionEnds } from './sessionEnd'
import { beginSession } from './sessionSpan'

vi.spyOn(console, 'log').mockImplementation(() => {})

/** Answers that a test lets arrive when it likes, each with the companies that were asked. */
let waiting: { companies: string[]; arrive: (status?: number) => void }[]
const sessionEnds = vi.fn()

function answer(config: InternalAxiosRequestConfig): Promise<AxiosResponse> {
  const companies = new URL(http.getUri(config)).searchParams.getAll('companies_id')
  return new Promise((resolve) => {
    const record = { _id: companies.join() }
    const data = config.method === 'post' ? record : [record]
    const arrive = (status = 200) => resolve({ status, data, statusText: '', headers: {}, config })
    waiting.push({ companies, arrive })
  })
}

const settling = (call: Promise<unknown>) => {
  const settled = vi.fn()
  call.then(settled, settled)
  return settled
}
const soon = () => new Promise((resolve) => setTimeout(resolve, 20))

beforeEach(() => {
  waiting = []
  sessionEnds.mockClear()
  http.defaults.adapter = componentHttp.defaults.adapter = answer
  persistentStorage.set('companyID', 'first')
  whenSessionEnds(sessionEnds)
  beginSession()
})

describe.each([
  ['classic screen', new CrudService('requests')],
  ['newer view', new ComponentCrudService('requests')],
])('a call of a %s', (_, client) => {
  test.each([
    ['an answer', 200],
    ['the end of his session', 206],
  ])('whose user has left does not bring the next one %s', async (_, status) => {
    const settled = [settling(client.list()), settling(client.upsert({}))]
    await soon()
    beginSession()
    for (const { arrive } of waiting) arrive(status)
    await soon()
    for (const one of settled) expect(one).not.toHaveBeenCalled()
    expect(sessionEnds).not.toHaveBeenCalled()
  })

  test('reads from the company that has become the active one meanwhile, and still tells what was saved', async () => {
    const list = client.list()
    const saved = client.upsert({})
    await soon()
    persistentStorage.set('companyID', 'second')
    for (const { arrive } of waiting) arrive()
    await soon()
    expect(waiting.map(({ companies }) => companies)).toEqual([['first'], ['first'], ['second']])
    waiting[2].arrive()
    expect(await list).toMatchObject([{ _id: 'second' }])
    expect(await saved).toBeDefined()
  })
})
