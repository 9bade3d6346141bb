import { expect, test, vi } from 'vitest'
import { appLoadRequests, renewRequests, requestsPerPage } from './requestList'
import { rootScope } from './rootScope'
import type { Request } from './types'

let stored: Request[] = []
let calls = 0
vi.mock('./CrudService', () => ({
  CrudService: class {
    async list({ filter_opts }: { filter_opts: string }) {
      const { skip = 0, limit } = JSON.parse(filter_opts) as { skip?: number; limit: number }
      calls++
      return stored.slice(skip, skip + limit)
    }
  },
}))
vi.mock('./persistentStorage', () => ({ persistentStorage: { get: () => 'c' }, backUpSettings: () => {} }))

const request = (id: number, status = 'pending') => ({ _id: String(id), type: 'vacation', status }) as Request

test('after a save a long list holds every request once, also one that has gone on to a later page', async () => {
  const known = Array.from({ length: requestsPerPage + 50 }, (_, index) => request(index))
  rootScope.requests = known
  const filed = request(-1)
  stored = [filed, ...known]
  const list = await appLoadRequests(filed)
  expect(list.map(({ _id }) => _id)).toEqual(stored.map(({ _id }) => _id))
})

test('who comes back to thousands of requests has the latest read anew, by a few calls, and keeps all others', async () => {
  const ids = Array.from({ length: 3000 }, (_, index) => index)
  rootScope.requests = ids.map((id) => request(id))
  stored = ids.map((id) => request(id, 'done'))
  calls = 0
  const list = await renewRequests()
  expect(list.map(({ _id }) => _id)).toEqual(ids.map(String))
  expect([list[150].status, calls]).toEqual(['done', 5])
})
