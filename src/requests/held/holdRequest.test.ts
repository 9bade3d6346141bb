import { beforeEach, expect, test, vi } from 'vitest'
import { CallFailure } from '@/core/CallFailure'
import { snapshotOf } from '@/core/dates'
import { persistentStorage } from '@/core/persistentStorage'
import { beginSession, leaveSession } from '@/core/sessionSpan'
import type { Request, RequestData, TaxLine } from '@/core/types'
import { restoreEmptied } from './emptied'
import { holdRequest } from './holdRequest'

/** A client whose answers come when the test says so. */
function slowClient() {
  const calls: {
    sent: Request
    params: Record<string, unknown>
    answer(reply?: Partial<Request>): void
    refuse(reason: unknown): void
  }[] = []
  const received = (record: Request) => ({ ...record, _original: snapshotOf(record) })
  return {
    calls,
    received,
    detail: vi.fn<(id: string) => Promise<Request>>(),
    upsert: (request: Request, params: Record<string, unknown>) =>
      new Promise<Request>((resolve, reject) => {
        const sent = snapshotOf(request)
        calls.push({
          sent,
          params,
          answer: (reply) => resolve(received({ ...snapshotOf(sent), ...reply })),
          refuse: reject,
        })
      }),
  }
}

let client: ReturnType<typeof slowClient>
let held: ReturnType<typeof holdRequest>
const data = () => held.request.value!.data!
const turn = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(() => {
  client = slowClient()
  held = holdRequest(client)
  held.open(client.received({ _id: 'r', type: 'absence', status: 'pending', data: { description: 'one' } }))
})

test('what is typed during a save stays on the screen and goes with the next one', async () => {
  data().description = 'two'
  const first = held.save()
  const second = held.save()
  await turn()
  expect(client.calls).toHaveLength(1)
  data().description = 'three'
  client.calls[0].answer({ longDesc: 'stored' })
  await first
  await turn()
  expect(held.request.value).toMatchObject({ longDesc: 'stored', data: { description: 'three' } })
  expect(client.calls[1].sent.data).toMatchObject({ description: 'three' })
  client.calls[1].answer()
  await second
  expect(held.isSaving.value).toBe(false)
})

test('a decision that was not stored does not travel with the next save', async () => {
  const reject = held.save({ action: 'reject', changes: (request) => (request.data!.approved = false) })
  await turn()
  data().description = 'typed meanwhile'
  client.calls[0].refuse(new Error('no network'))
  await expect(reject).rejects.toThrow('no network')
  expect(data()).toEqual({ description: 'typed meanwhile' })

  void held.save()
  await turn()
  expect(client.calls[1].params).toEqual({ action: 'save' })
  expect(client.calls[1].sent.data).toEqual({ description: 'typed meanwhile' })
})

test.each([
  ['their own step', 'me@x', 'pending', true],
  ["somebody else's", 'boss@x', 'canceled', false],
])(
  'after a refused decision the record is read anew; its history tells %s',
  async (_, by, status, isTaken) => {
    vi.spyOn(persistentStorage, 'get').mockReturnValue('Me@x')
    const bpm_history = [{ ts: new Date(0), by, action: { name: 'close' } }]
    client.detail
      .mockRejectedValueOnce(new Error('The decision is sent without a look at the record'))
      .mockResolvedValueOnce(
        client.received({ _id: 'r', type: 'absence', status, bpm_history, data: { description: 'one' } }),
      )
    data().description = 'typed'
    const close = held.save({ action: 'close' })
    await turn()
    client.calls[0].refuse(new CallFailure('refused', 400))
    expect(await close.then(Boolean, () => false)).toBe(isTaken)
    expect(held.request.value).toMatchObject({ status, data: { description: 'typed' } })
  },
)

test.each([
  ['somebody has decided', { status: 'rejected' }, 0],
  ['its days have changed', { data: { startDate: new Date(0) } }, 0],
  ['somebody has added a comment', { data: { comments: [], description: 'one' } }, 1],
])('a decision on a request of which %s since it was seen', async (_, change: Partial<Request>, sent) => {
  client.detail.mockResolvedValue(
    client.received({ _id: 'r', type: 'absence', status: 'pending', ...change }),
  )
  const close = held.save({ action: 'close' })
  const outcome = close.then(Boolean, (failure: CallFailure) => failure.reason)
  await turn()
  expect(client.calls).toHaveLength(sent)
  client.calls[0]?.answer()
  expect(await outcome).toBe(sent ? true : 'overtaken')
  if (!sent) expect(held.request.value).toMatchObject(change)
})

test.each([
  ['has arrived without their knowing', [], 0],
  ['was given before it was opened again', ['me@x'], 1],
])('an approval in turn that %s', async (_, votes: string[], sent) => {
  vi.spyOn(persistentStorage, 'get').mockReturnValue('Me@x')
  const voted = (vote_chain: string[]) =>
    client.received({ _id: 'r', type: 'absence', status: 'pending', vote_chain })
  held.open(voted(votes))
  client.detail.mockResolvedValue(voted(['me@x']))
  const close = held.save({ action: 'close' })
  await turn()
  expect(client.calls).toHaveLength(sent)
  client.calls[0]?.answer()
  expect((await close).status).toBe('pending')
})

/** As the backend has it once what was typed has arrived. */
const asRead = (change: Partial<Request> = {}) =>
  client.received({ _id: 'r', type: 'absence', status: 'pending', data: { description: 'two' }, ...change })

test('what the user gives up while it is on its way is taken back once it has arrived, but no decision', async () => {
  data().description = 'two'
  const save = held.save({ changes: (request) => void (request.data!.approved = true) })
  await turn()
  held.drop()
  expect(data().description).toBe('one')
  client.detail.mockResolvedValue(asRead({ data: { description: 'two', approved: true } }))
  client.calls[0].answer()
  await save
  await turn()
  expect(client.calls[1].sent.data).toEqual({ description: 'one', approved: true })
})

test.each([
  ['is taken back also when the answer got lost', asRead, 'one', 1],
  ['stays where somebody has decided on it since', () => asRead({ status: 'done' }), 'two', 0],
  ['stays where somebody has gone on with it', () => asRead({ data: { description: 'three' } }), 'three', 0],
])('what the user gives up and has arrived %s', async (_, read, shown, sent) => {
  data().description = 'two'
  const save = held.save()
  await turn()
  held.drop()
  held.request.value!.longDesc = 'typed since'
  client.detail.mockImplementation(async () => read())
  if (sent) client.calls[0].refuse(new CallFailure('unanswered'))
  else client.calls[0].answer()
  await save.catch(() => {})
  await turn()
  const outcome = { longDesc: 'typed since', data: { description: shown } }
  expect(client.calls.slice(1).map((call) => call.sent)).toMatchObject(sent ? [outcome] : [])
  expect(held.request.value).toMatchObject(outcome)
})

test('what the user gives up while a save hangs is not sent once that has failed', async () => {
  data().description = 'two'
  const save = held.save({ changes: (request) => void (request.data!.approved = true) })
  await turn()
  held.request.value!.longDesc = 'typed since'
  // Asked before he may leave, and again when he does.
  expect(held.hasEdits()).toBe(true)
  held.drop()
  client.detail.mockResolvedValue(asRead({ data: { description: 'one' } }))
  client.calls[0].refuse(new CallFailure('unanswered'))
  await expect(save).rejects.toThrow()
  await turn()
  expect(client.calls).toHaveLength(1)
  expect(held.hasEdits()).toBe(false)
})

test('what is typed back during a save whose answer gets lost stays typed', async () => {
  data().description = 'two'
  const save = held.save()
  await turn()
  data().description = 'one'
  client.detail.mockResolvedValue(asRead())
  client.calls[0].refuse(new CallFailure('unanswered'))
  await save
  expect(data()).toEqual({ description: 'one' })
})

const [nine, six, eight, nextNine] = [9, 18, 20, 24 + 9].map((hour) => new Date(2026, 8, 16, hour))
const [monday, tuesday, friday] = [14, 15, 18].map((day) => new Date(2026, 8, day))
const taxed = (tax_base: number | null) => [{ tax_rate: 0, tax_base, tax_amount: 0 }] as TaxLine[]

test.each<[string, Partial<Request>, typing: RequestData, typed: RequestData]>([
  [
    'kilometres',
    { type: 'expense', data: { mileage: 15, amount: 3.9 } },
    { mileage: null, amount: null },
    { mileage: 20, amount: 5.2 },
  ],
  [
    'overtime',
    { type: 'overtime', data: { startTime: nine, endTime: six } },
    { startTime: six },
    { startTime: six, endTime: eight },
  ],
  [
    'overtime without a length',
    { type: 'overtime', data: { startTime: nine, endTime: nine } },
    { startTime: six },
    { startTime: nextNine, endTime: nextNine },
  ],
  [
    'correction of a clocking',
    { type: 'clocking', data: { startDate: nine, stopDate: six } },
    { startDate: eight },
    { startDate: eight, stopDate: nextNine },
  ],
  [
    'remote work',
    { type: 'remoting', data: { startDate: monday, endDate: tuesday } },
    { startDate: friday },
    { startDate: friday, endDate: friday },
  ],
  [
    'taxes of a receipt',
    { type: 'expense', data: { amount: 10, tax_lines: taxed(10) } },
    { tax_lines: taxed(null) },
    { amount: 12, tax_lines: taxed(12) },
  ],
  [
    "a child's nursery check",
    { type: 'flex_payment', data: { holders: [{ amount: 50 }] } },
    { holders: [{ amount: null }] },
    { holders: [{ amount: 80 }] },
  ],
])('a save that has waited takes no half-typed %s along', async (_, stored, typing, typed) => {
  const record = snapshotOf({ _id: 'r', status: 'pending', ...stored } as Request)
  client.detail.mockResolvedValue(client.received(snapshotOf(record)))
  held.open(client.received(record))
  data().description = 'left'
  const first = held.save()
  data().merchant = 'left, too'
  const second = held.save()
  Object.assign(data(), typing)
  await turn()
  client.calls[0].answer()
  await first
  await turn()
  client.calls[1].answer()
  await second
  for (const { sent } of client.calls) expect(sent.data).toMatchObject(stored.data!)
  expect(data()).toMatchObject({ merchant: 'left, too', ...typing })

  Object.assign(data(), typed)
  const third = held.save()
  await turn()
  expect(client.calls[2].sent.data).toMatchObject(typed)
  client.calls[2].answer()
  expect(held.hasEdits()).toBe(true)
  await third
  expect(held.hasEdits()).toBe(false)
})

test.each([
  ['adds the last line', ['a', 'b'], ['a', 'b', 'c'], ['a', 'b', 'c', 'c']],
  ['takes out the first line', ['a', 'b', 'c'], ['b', 'c'], ['c']],
])('a save that %s and arrives twice is put right by another', async (_, former, meant, doubled) => {
  const lines = (rates: string[]) =>
    rates.map((tax_rate) => ({ tax_rate, tax_base: 0, tax_amount: 0 })) as unknown as TaxLine[]
  const ticket = (rates: string[]) => ({ amount: 0, tax_lines: lines(rates) })
  const stored = (rates: string[]) => client.received({ _id: 'r', type: 'expense', data: ticket(rates) })
  held.open(stored(former))
  client.detail.mockResolvedValueOnce(stored(former)).mockResolvedValueOnce(stored(doubled))
  data().tax_lines = lines(meant)
  const save = held.save()
  await turn()
  client.calls[0].answer({ data: ticket(doubled) })
  await expect.poll(() => client.calls.length).toBe(2)
  expect(client.calls[1].sent.data).toEqual(ticket(meant))
  client.calls[1].answer()
  expect((await save).data).toEqual(ticket(meant))
})

test('a failed save is told also where the line hangs, and a late reading changes nothing', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  let answer = (_: Request) => {}
  client.detail.mockReturnValue(new Promise((resolve) => (answer = resolve)))
  data().description = 'two'
  const save = held.save()
  const outcome = expect(save).rejects.toThrow('offline')
  await vi.advanceTimersByTimeAsync(0)
  client.calls[0].refuse(new Error('offline'))
  await vi.advanceTimersByTimeAsync(10_000)
  await outcome
  vi.useRealTimers()
  answer(client.received({ _id: 'r', type: 'absence', status: 'done', data: {} }))
  await turn()
  expect(held.request.value).toMatchObject({ status: 'pending', data: { description: 'two' } })
})

test('an answer for the former request does not show on the next one', async () => {
  void held.save()
  let arrive: (request: Request) => void = () => {}
  client.detail.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)))
  const stale = held.load('former')
  await turn()
  held.open(client.received({ _id: 'next', type: 'vacation' }))
  client.calls[0].answer()
  arrive(client.received({ _id: 'former', type: 'absence' }))
  expect(await stale).toBe(false)
  expect(held.request.value?._id).toBe('next')
})

test('a reload keeps what was typed and takes the rest from the backend', async () => {
  data().description = 'typed'
  client.detail.mockResolvedValueOnce(
    client.received({ _id: 'r', type: 'absence', status: 'done', data: { description: 'one', amount: 3 } }),
  )
  await held.load('r')
  expect(held.request.value).toMatchObject({ status: 'done', data: { description: 'typed', amount: 3 } })
})

test('a reload that a save has overtaken does not bring the former state back', async () => {
  const read = (status: string) =>
    client.received({ _id: 'r', type: 'absence', status, data: { description: 'one' } })
  let arrive: (request: Request) => void = () => {}
  client.detail
    .mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)))
    .mockResolvedValueOnce(read('pending'))
    .mockResolvedValueOnce(read('done'))
  const reload = held.load('r')
  await turn()
  const close = held.save({ action: 'close' })
  await turn()
  client.calls[0].answer({ status: 'done' })
  await close
  arrive(read('pending'))
  await reload
  expect(held.request.value).toMatchObject({ status: 'done' })
})

test('an upload waits for the save before it, and neither undoes the other', async () => {
  data().description = 'two'
  const save = held.save()
  const upload = vi.fn(async (request: Request) =>
    client.received({ ...snapshotOf(request), data: { description: 'two' }, documents: [photo] }),
  )
  const photo = { name: 'a.jpg', type: 'attachments', hmac: 'h' }
  const change = held.change(upload)
  await turn()
  expect(upload).not.toHaveBeenCalled()
  client.calls[0].answer()
  await save
  data().description = 'typed meanwhile'
  await change
  expect(held.request.value).toMatchObject({
    data: { description: 'typed meanwhile' },
    documents: [{ name: 'a.jpg' }],
    _original: { data: { description: 'two' } },
  })
})

test('an entry is added to the list as it stands by then, not as it stood on the screen', async () => {
  const theirs = { message: 'Theirs', date: new Date(0) }
  const mine = { message: 'Mine', date: new Date(1) }
  client.detail.mockResolvedValueOnce(
    client.received({ _id: 'r', type: 'absence', data: { description: 'one', comments: [theirs] } }),
  )
  data().description = 'typed'
  void held.save({
    addsToList: true,
    changes: (request) => (request.data!.comments = [...(request.data!.comments ?? []), mine]),
  })
  await turn()
  expect(client.calls[0].sent.data).toEqual({ description: 'typed', comments: [theirs, mine] })
})

test('a list that was edited is written entry by entry into what others have made of it', async () => {
  const request = (related_employees_id: string[], tasks: object[]) =>
    client.received({ _id: 'r', type: 'clocking', related_employees_id, data: { tasks } } as Request)
  const [inventory, till] = ['inventory', 'till'].map((_id) => ({ _id, desc: 'To do' }))
  held.open(request(['ana', 'leo'], [inventory, till]))
  Object.assign(held.request.value!, { related_employees_id: ['leo', 'mia'] })
  Object.assign(data(), { tasks: [{ ...inventory, desc: 'Done' }] })

  client.detail.mockResolvedValueOnce(request(['eva', 'ana', 'leo'], [{ _id: 'new' }, till, inventory]))
  void held.save()
  await turn()
  expect(client.calls[0].sent).toMatchObject({
    related_employees_id: ['eva', 'leo', 'mia'],
    data: { tasks: [{ _id: 'new' }, { _id: 'inventory', desc: 'Done' }] },
  })
})

test('what was typed when the session ended is there again, without the decision that was under way', async () => {
  beginSession()
  held.open(client.received({ _id: 'r', type: 'absence', status: 'pending', data: { description: 'one' } }))
  data().description = 'typed'
  void held.save({ action: 'reject', changes: (request) => (request.data!.approved = false) })
  await turn()
  leaveSession()
  beginSession()

  const read = (status: string) =>
    client.detail.mockResolvedValueOnce(
      client.received({ _id: 'r', type: 'absence', status, data: { description: 'one' } }),
    )
  const later = holdRequest(client)
  read('pending')
  await later.load('r')
  expect(later.request.value!.data).toEqual({ description: 'typed' })
})

test.each<[object, object, object?]>([
  [{ startTime: null }, { startTime: new Date(1) }],
  [
    { mileage: Number.NaN, amount: null, amount_per_km: 1 },
    { mileage: 10, amount: 2, amount_per_km: 0.2 },
  ],
  [{ num_days: -1 }, { num_days: 2 }],
  // Taken out by the way of counting, or never there.
  [{ endDate: new Date(2) }, { startTime: new Date(1) }, { endDate: new Date(2) }],
  [{ amount: null }, {}, { amount: null }],
])('a stored request with %o gets back what was emptied', (typed, stored, expected = stored) => {
  const request = { type: 'any', data: typed, _original: { data: stored } } as unknown as Request
  restoreEmptied(request)
  expect(request.data).toEqual(expected)
})

test('a client may be an object with a state of its own', async () => {
  class Client {
    private readonly status = 'done'
    detail = () => Promise.reject(new Error('not asked for'))
    async upsert(request: Request) {
      return { ...snapshotOf(request), _id: 'r', status: this.status }
    }
  }
  const form = holdRequest(new Client())
  for (const _id of [undefined, 'r']) {
    form.open({ _id, type: 'clocking', status: 'pending', data: {} })
    expect(await form.save({ action: 'close' })).toMatchObject({ status: 'done' })
  }
})
