import { beforeEach, expect, test, vi } from 'vitest'
import { rootScope } from '@/core/rootScope'
import type { DocumentEntry, Employee, ReadDocumentsMap } from '@/core/types'

const backend = vi.hoisted(() => ({ detail: vi.fn(), upsert: vi.fn() }))
vi.mock('@/core/CrudService', () => ({
  CrudService: class {
    detail = backend.detail
    upsert = backend.upsert
  },
}))
const stored = new Map<string, string>()
vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
})

const { DocumentBadgeState } = await import('./DocumentBadgeState')
const { isRead, markDocumentRead } = await import('./readMarks')
const { readDocumentsService } = await import('./readDocumentsService')

const payslip: DocumentEntry = { type: 'payslip', hmac: 'ab12', name: 'Nomina.marzo.pdf' }
const key = 'ab12Nomina_marzo_pdf'
const diploma: DocumentEntry = { type: 'diploma', hmac: 'cd', name: 'x.pdf' }

beforeEach(async () => {
  stored.clear()
  readDocumentsService.forget()
  rootScope.employee = { _id: 'me' } as Employee
  backend.detail.mockReset().mockResolvedValue([])
  backend.upsert.mockReset().mockImplementation(async (map: ReadDocumentsMap) => map)
  await readDocumentsService.getFromBackend('me')
  rootScope.payrollDocsBadge = 1
  rootScope.trainingDocsBadge = 1
})

test('an opened document lowers its badge once, and the dot of the news goes with the last payslip', () => {
  expect(DocumentBadgeState.newNotificationBubble.value).toBe(true)
  markDocumentRead(payslip, 'payroll')
  markDocumentRead(payslip, 'payroll')
  expect(rootScope.payrollDocsBadge).toBe(0)
  // Unread training documents light no dot.
  expect([rootScope.trainingDocsBadge, DocumentBadgeState.newNotificationBubble.value]).toEqual([1, false])
})

test('a document that does not come is unread again', () => {
  const takeMarkBack = markDocumentRead(payslip, 'payroll')
  takeMarkBack()
  expect([isRead(payslip, rootScope.read_documents_map!), rootScope.payrollDocsBadge]).toEqual([false, 1])
})

test('who starts without a map gets one of his own', async () => {
  markDocumentRead(payslip, 'payroll')
  await readDocumentsService.persist(rootScope.read_documents_map)
  expect(backend.upsert).toHaveBeenCalledWith({ _id: 'me', [key]: { read_date: expect.any(Date) } })
})

test('what was read without a network stays read after the next load, and another phone is heard', async () => {
  backend.upsert.mockRejectedValue(new Error('offline'))
  markDocumentRead(payslip, 'payroll')
  await readDocumentsService.persist(rootScope.read_documents_map).catch(() => {})
  readDocumentsService.forget()
  backend.detail.mockResolvedValue({ _id: 'me', cdx_pdf: { read_date: new Date() } })
  await readDocumentsService.getFromBackend('me')
  expect([payslip, diploma].map((document) => isRead(document, rootScope.read_documents_map!))).toEqual([
    true,
    true,
  ])
})

test('nothing is noted for whoever has no employee record', () => {
  rootScope.employee = {} as Employee
  markDocumentRead(payslip, 'payroll')
  expect(rootScope.read_documents_map?.[key]).toBeUndefined()
  expect(rootScope.payrollDocsBadge).toBe(1)
})
