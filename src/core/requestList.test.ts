import { expect, test, vi } from 'vitest'
import { appLoadRequests, requestsPerPage } from './requestList'
import { rootScope } from './rootScope'
import type { Request } from './types'

let stored: Request[] = []
vi.mock('./CrudService', () => ({
  CrudService: class {
    list = async () => stored.slice(0, requestsPerPage)
  },
}))
vi.mock('./persistentStorage', () => ({ persistentStorage: { get: () => 'c' }, backUpSettings: () => {} }))

test('after a save a long list holds every request once, also one that has gone on to a later page', async () => {
  const request = (id: number): Request => ({ _id: String(id), type: 'vacation' })
  const known = Array.from({ length: requestsPerPage + 50 }, (_, index) => request(index))
  rootScope.requests = known
  const filed = request(-1)
  stored = [filed, ...known]
  const list = await appLoadRequests(filed)
  expect(list.map(({ _id }) => _id)).toEqual(stored.map(({ _id }) => _id))
})
