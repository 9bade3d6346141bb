import { beforeEach, expect, test, vi } from 'vitest'
import { CallFailure } from '@/core/CallFailure'
import { CrudService } from '@/core/CrudService'
import { snapshotOf } from '@/core/dates'
import type { Request } from '@/core/types'
import { creationOf } from './creation'

/** What the backend holds, and what becomes of the next answer. */
let stored: Request[]
let fate: 'arrives' | 'lost' | 'call lost'
let isOffline: boolean
let made = 0

const withSnapshot = (request: Request) => ({ ...snapshotOf(request), _original: snapshotOf(request) })
const newId = () => Math.floor(Date.now() / 1000).toString(16) + String(++made).padStart(16, '0')

async function upsert(request: Request): Promise<Request> {
  const own = fate
  fate = 'arrives'
  if (own === 'call lost' || isOffline) throw new CallFailure('unanswered')
  const record = { ...snapshotOf(request), _id: request._id || newId() }
  stored = [...stored.filter(({ _id }) => _id !== record._id), record]
  if (own === 'lost') throw new CallFailure('unanswered')
  return withSnapshot(record)
}

beforeEach(() => {
  stored = []
  fate = 'arrives'
  isOffline = false
  const read = <Reply>(reply: () => Reply) =>
    isOffline ? Promise.reject(new CallFailure('unanswered')) : Promise.resolve(reply())
  vi.spyOn(CrudService.prototype, 'list').mockImplementation(() => read(() => stored.map(withSnapshot)))
  vi.spyOn(CrudService.prototype, 'detail').mockImplementation((id) =>
    read(() => withSnapshot(stored.find(({ _id }) => _id === id)!)),
  )
})

const ticket = (amount: number) =>
  ({ type: 'expense', subtype: 'ticket', data: { amount, startDate: new Date(0) } }) as Request

test('a request whose answer got lost is recognised at once', async () => {
  fate = 'lost'
  expect(await creationOf({ upsert })(ticket(5), {})).toMatchObject({ _id: stored[0]._id })
  expect(stored).toHaveLength(1)
})

test('one that could not be looked for is found by the next tap, which stores what was typed since', async () => {
  const create = creationOf({ upsert })
  vi.spyOn(CrudService.prototype, 'list').mockRejectedValueOnce(new CallFailure('unanswered'))
  fate = 'lost'
  await expect(create(ticket(5), {})).rejects.toThrow()
  isOffline = true
  await expect(create(ticket(7), {})).rejects.toThrow()
  isOffline = false
  fate = 'call lost'
  await expect(create(ticket(7), {})).rejects.toThrow()
  await create(ticket(7), {})
  expect(stored.map(({ data }) => data?.amount)).toEqual([7])
})

test('one that never arrived is sent again, also where the same was filed a moment ago', async () => {
  await creationOf({ upsert })(ticket(5), {})
  const create = creationOf({ upsert })
  fate = 'call lost'
  await expect(create(ticket(5), {})).rejects.toThrow()
  await create(ticket(5), {})
  expect(stored).toHaveLength(2)
})

test('a document to sign is not taken for another one that somebody has sent meanwhile', async () => {
  const signature = (more: object) => ({ type: 'signature', data: {}, ...more }) as Request
  stored = [signature({ _id: newId(), documents: [{ name: 'other.pdf', hmac: 'o' }] })]
  for (const documents_references of [[{ name: 'chosen.pdf', hmac: 'c' }], []]) {
    fate = 'call lost'
    await expect(creationOf({ upsert })(signature({ documents_references }), {})).rejects.toThrow()
  }
})
