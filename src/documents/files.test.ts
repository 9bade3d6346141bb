import { beforeEach, expect, test, vi } from 'vitest'
import { CallFailure } from '@/core/CallFailure'
import { http } from '@/core/http'
import { rootScope } from '@/core/rootScope'
import type { Company, Employee } from '@/core/types'
import { cacheName } from './DocumentCacheService'
import { newestFirst } from './documentOrder'
import { FileService } from './FileService'
import { shownName } from './openDocument'

vi.mock('@/widgets/modals/modals', () => ({}))
vi.stubGlobal('localStorage', { getItem: (key: string) => (key === 'quorvelin-companyID' ? '"c1"' : null) })

const ana = { _id: 'e1', firstName: 'Ana María', lastName: 'López Ruiz' } as Employee
const date = new Date(2024, 2, 5)
const payslip = { label: 'Nómina mensual' }

beforeEach(() => {
  rootScope.employee = ana
  rootScope.company = { _id: 'c1', name: 'Molinos / Sur' } as Company
})

test.each([
  [
    new FileService('employees'),
    'scan.PDF',
    payslip,
    { date, extra: 2 },
    '2024_3_5_Ana_María_López_Ruiz_Nomina_mensual_2.PDF',
  ],
  [
    new FileService('employees', { newer: true }),
    'scan.PDF',
    payslip,
    { date, extra: 2 },
    '2024_3_4_Ana_María_López_Ruiz_Nomina_mensual_2.PDF',
  ],
  [new FileService('employees'), 'x.pdf', payslip, {}, '_Ana_María_López_Ruiz_Nomina_mensual.pdf'],
  [
    new FileService('employees', { newer: true }),
    'x.pdf',
    payslip,
    {},
    'Ana_María_López_Ruiz_Nomina_mensual.pdf',
  ],
  [
    new FileService('companies'),
    'x.pdf',
    { label: 'Formación / PRL' },
    {},
    '_Molinos___Sur_Formacion___PRL.pdf',
  ],
  [
    new FileService('requests', { newer: true }),
    'x.jpg',
    { label: 'Parte de Baja' },
    { date, extra: 42 },
    '2024_3_4__Parte_de_Baja_42.jpg',
  ],
  [
    new FileService('human_tasks', { newer: true }),
    'x.jpg',
    { label: 'A|\tB' },
    { date, prefix: 'firma' },
    'firma__A_B.jpg',
  ],
  // A field that was emptied holds a date that is none.
  [
    new FileService('requests'),
    'x.jpg',
    { label: 'Parte' },
    { date: new Date(Number.NaN) },
    '_Ana_María_López_Ruiz_Parte.jpg',
  ],
])('%# a file is named after its day, person and kind', (service, fileName, type, parts, name) => {
  const holder = { ...ana, companies_id: 'c2' }
  const isOwn = name.includes('Ana')
  expect(service.calculateFilename(fileName, isOwn ? holder : { _id: 'x' }, type, parts)).toBe(name)
})

test('nothing in a name leads to another address', () => {
  const service = new FileService('requests')
  const address = new URL(
    service.calculateUrl('a/b?c#1.jpg', { _id: 'r/1', companies_id: 'c2' }, 'x', {
      subject: '50% + I&D #1',
      companies_id: 'c3',
    }),
  )
  expect(address.pathname).toBe('/api/files/requests/r%2F1/x/a%2Fb%3Fc%231.jpg')
  expect(Object.fromEntries(address.searchParams)).toMatchObject({
    companies_id: 'c2',
    subject: '50% + I&D #1',
  })
  expect(() => service.calculateUrl('..', { _id: 'r1' }, 'x')).toThrow('names no file')
})

test('an ordinary address reads as it always has', () => {
  const address = new FileService('employees').calculateUrl('p.jpg', { _id: 'e1' }, 'profile_picture', {
    thumb: 150,
    date,
  })
  expect(address).toMatch(
    /\/api\/files\/employees\/e1\/profile_picture\/p\.jpg\?thumb=150&date=2024-03-04T23:00:00\.000Z&companies_id=c1&origin=mobile&timezone=Europe\/Madrid&offset=-[12]$/,
  )
})

test.each([
  ['ab12', 'x.pdf', undefined, 'ab12.pdf'],
  ['ab12', 'x.png', 150, 'ab12_thumb_150.jpg.png'],
  ['ab12', 'x.jpg', 150, 'ab12_thumb_150.jpg'],
  ['ab12', 'dibujo.svg', undefined, 'ab12.txt'],
  ['ab12', 'contrato', undefined, 'ab12.txt'],
  ['../../ab', 'x.p/../df', undefined, '._._ab.txt'],
])('%s of %s is kept as a file of its own folder', (hmac, name, thumb, file) => {
  expect(cacheName({ hmac, name }, thumb)).toBe(file)
})

test.each([
  ['Nómina Marzo 2024.pdf', 'nmina-marzo-2024.pdf'],
  ['a.b.pdf', 'ab.pdf'],
  ['contrato', 'contrato.pdf'],
  ['文書.pdf', 'document.pdf'],
])('%s is shown as %s', (name, shown) => {
  expect(shownName(name)).toBe(shown)
})

test('the newest documents come first, those of one day as they were, and those without a day last', () => {
  const documents = [
    { name: 'undated' },
    { name: 'old', date: new Date(2024, 0, 1) },
    { name: 'new', date: '2024-03-01T00:00:00Z' },
    { name: 'as new', date: new Date('2024-03-01T00:00:00Z') },
    { name: 'undated too' },
  ]
  const order = ['new', 'as new', 'old', 'undated', 'undated too']
  expect(newestFirst(documents).map(({ name }) => name)).toEqual(order)
})

test('a file that is gone already leaves its holder, and others stay', async () => {
  const [gone, kept] = ['a.jpg', 'b.jpg'].map((name) => ({ type: 'attachments', name, hmac: name }))
  const holder = { _id: 't1', name: 'typed', _original: { _id: 't1', name: '', documents: [gone, kept] } }
  const remove = vi.spyOn(http, 'delete')
  remove.mockRejectedValueOnce(new CallFailure('refused', 404))
  const left = await new FileService('human_tasks').deleteFile('a.jpg', holder, 'attachments')
  expect(left).toMatchObject({ name: '', documents: [kept], _original: { documents: [kept] } })

  remove.mockRejectedValueOnce(new CallFailure('refused', 403))
  await expect(new FileService('human_tasks').deleteFile('a.jpg', holder, 'attachments')).rejects.toThrow()
})
