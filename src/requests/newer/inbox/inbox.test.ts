// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { receiveList } from '@/core/resourceProtocol'
import type { Request } from '@/core/types'
import { provideCatalogue } from '@/l10n/catalogues'
import es from '@/l10n/catalogues/es.json'
import { applyLanguage } from '@/l10n/translator'
import { listQuery } from './listQuery'
import { requestPages } from './requestPages'
import { requestRow } from './requestRow'

vi.mock(import('@/core/navigation'), async (original) => ({ ...(await original()), hasScreen: () => false }))

const status = { pending: true, done: true, canceled: false, rejected: false }
const all = { vacation: true, ticket: true, mileage: true, survey: true }
const filter = { status, type: all, employees_id: [] }

test.each([
  [filter, { type: { $in: ['vacation', 'expense', 'form'] } }],
  [
    { ...filter, type: { ...all, ticket: false, survey: false } },
    { type: { $in: ['vacation', 'expense'] }, subtype: { $in: ['mileage'] } },
  ],
  [{ ...filter, type: { vacation: true, ticket: false } }, { type: { $in: ['vacation'] } }],
  [
    { ...filter, type: { vacation: true }, employees_id: ['ana'], until: new Date(0) },
    { type: { $in: ['vacation'] }, employees_id: { $in: ['ana'] }, start: { $lte: new Date(0) } },
  ],
])('%o asks for %o', (given, expected) => {
  expect(listQuery(given)).toEqual({ status: { $in: ['pending', 'cancel_pending', 'done'] }, ...expected })
})

const page = (length: number, from = 0) =>
  Array.from({ length }, (_, index): Request => ({ _id: String(from + index), type: 'vacation' }))

/** Answers when the test says so. */
function slowPages() {
  const calls: { skip: number; answer(page: Request[]): void; fail(): void }[] = []
  const pages = requestPages(
    (_query, skip) =>
      new Promise((answer, reject) => calls.push({ skip, answer, fail: () => reject(new Error('offline')) })),
  )
  return { pages, calls }
}

test('the latest question counts, and a page for the former list does not follow the new one', async () => {
  const { pages, calls } = slowPages()
  const mine = pages.loadFirst(listQuery(filter))
  const theirs = pages.loadFirst(listQuery(filter))
  calls[1].answer(page(100))
  calls[0].answer(page(3))
  await Promise.all([mine, theirs])
  expect(pages.records.value).toHaveLength(100)

  const more = pages.loadMore()
  const renewed = pages.loadFirst(listQuery(filter), { staysMeanwhile: true })
  calls[2].answer(page(100, 100))
  calls[3].answer(page(100))
  await Promise.all([more, renewed])
  expect(pages.records.value).toHaveLength(100)

  const last = pages.loadMore()
  expect(calls[4].skip).toBe(100)
  calls[4].answer(page(37, 99))
  await last
  expect(pages.records.value).toHaveLength(136)
  expect(pages.allLoaded.value).toBe(true)
})

test('a page with an unreadable entry is full all the same', async () => {
  const { pages, calls } = slowPages()
  const first = pages.loadFirst(listQuery(filter))
  calls[0].answer(await receiveList([null as unknown as Request, ...page(99)]))
  await first
  expect(pages.records.value).toHaveLength(99)
  expect(pages.allLoaded.value).toBe(false)
})

test('a renewed list is as long as it was, and replaced at once', async () => {
  const { pages, calls } = slowPages()
  const first = pages.loadFirst(listQuery(filter))
  calls[0].answer(page(100))
  await first
  const second = pages.loadMore()
  calls[1].answer(page(100, 100))
  await second

  const renewed = pages.loadFirst(listQuery(filter), { staysMeanwhile: true })
  calls[2].answer(page(100, 1))
  await vi.waitFor(() => expect(calls).toHaveLength(4))
  expect(pages.records.value?.[0]._id).toBe('0')
  calls[3].answer(page(100, 101))
  await renewed
  expect(pages.records.value?.map(({ _id }) => _id)).toEqual(page(200, 1).map(({ _id }) => _id))
  expect(pages.allLoaded.value).toBe(false)
})

test('a list that cannot be renewed stays; one that never came is told as failed', async () => {
  const { pages, calls } = slowPages()
  const first = pages.loadFirst(listQuery(filter))
  calls[0].fail()
  await expect(first).rejects.toThrow('offline')
  expect(pages.hasFailed.value).toBe(true)

  const again = pages.loadFirst(listQuery(filter))
  calls[1].answer(page(2))
  await again
  const renewal = pages.loadFirst(listQuery(filter), { staysMeanwhile: true })
  calls[2].fail()
  await expect(renewal).rejects.toThrow('offline')
  expect(pages.records.value).toHaveLength(2)
  expect(pages.hasFailed.value).toBe(false)
})

test('a row of somebody else’s request names its kind and how it stands, whatever was typed into it', async () => {
  provideCatalogue('es', es)
  provideCatalogue('en', {})
  await applyLanguage('es')
  const row = (more: Partial<Request>) =>
    requestRow({ type: 'absence', employees_id: 'ana', status: 'cancel_pending', longDesc: 'Boda', ...more })
  expect(row({})).toMatchObject({ smallText: ['Permiso · Boda'], statusDesc: 'Pendiente' })
  expect(row({ longDesc: 'a &lt;b&gt;' }).smallText).toEqual(['Permiso · a &lt;b&gt;'])
  expect(row({ type: 'flex_payment', subtype: 'health' }).smallText).toEqual(['Retribución flexible'])
  expect(row({ type: 'parking_space' }).smallText).toEqual(['Parking space'])
  expect(row({ is_own: true }).smallText).toEqual(['Boda'])
})
