import { beforeEach, expect, test, vi } from 'vitest'
import type { DocumentEntry } from '@/core/types'

const phone = vi.hoisted(() => ({ files: new Map<string, Blob>(), get: vi.fn() }))
vi.mock('@/core/http', async (original) => ({
  ...(await original<typeof import('@/core/http')>()),
  http: { get: phone.get },
}))
vi.mock('@/platform/files', () => ({
  fileStore: {
    find: async (path: string) => (phone.files.has(path) ? path : undefined),
    async write(path: string, file: Blob) {
      phone.files.set(path, file)
      return path
    },
  },
}))
vi.stubGlobal('localStorage', { getItem: () => null })

const { beginSession } = await import('@/core/sessionSpan')
const { DocumentCacheService } = await import('./DocumentCacheService')

const payslip: DocumentEntry = { holder_id: 'e1', type: 'payroll', name: 'marzo.pdf', hmac: 'ab12' }
const load = () => new DocumentCacheService('employees').getDocument(payslip)
const pdf = new Blob(['%PDF'], { type: 'application/pdf' })

beforeEach(() => {
  phone.files.clear()
  phone.get.mockReset().mockResolvedValue({ data: pdf })
})

test('a document is loaded once, however often and from wherever it is asked for', async () => {
  const paths = await Promise.all([load(), load()])
  expect([...paths, await load()]).toEqual(Array(3).fill('cache_documents/ab12.pdf'))
  expect(phone.get).toHaveBeenCalledOnce()
})

test.each([
  ['nothing', new Blob([])],
  ['a web page', new Blob(['<html>'], { type: 'text/html; charset=utf-8' })],
])('%s is not kept as a document, and the next try loads it', async (_, data) => {
  phone.get.mockResolvedValueOnce({ data })
  await expect(load()).rejects.toThrow()
  await expect(load()).resolves.toBe('cache_documents/ab12.pdf')
})

test('the next user does not wait for what the former one has asked for', async () => {
  phone.get.mockReturnValueOnce(new Promise(() => {}))
  void load()
  await vi.waitFor(() => expect(phone.get).toHaveBeenCalledOnce())
  beginSession()
  await expect(load()).resolves.toBe('cache_documents/ab12.pdf')
})

test('a payslip is there before the photos of all the colleagues, who get theirs as well', async () => {
  let send = (_: { data: Blob }) => {}
  const photo = new Promise((resolve) => (send = resolve))
  phone.get.mockImplementation(async (address: string) => (address.includes('thumb') ? photo : { data: pdf }))
  const cache = new DocumentCacheService('employees')
  const photos = Array.from({ length: 20 }, (_, person) =>
    cache.getDocument(
      { holder_id: `e${person}`, type: 'profile_picture', name: 'foto.jpg', hmac: `p${person}` },
      { thumb: 150 },
    ),
  )
  void load()
  await vi.waitFor(() => expect([...phone.files.keys()]).toEqual(['cache_documents/ab12.pdf']))
  send({ data: new Blob(['JPEG']) })
  expect(new Set(await Promise.all(photos)).size).toBe(20)
})
