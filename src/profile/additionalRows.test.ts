import { expect, test } from 'vitest'
import type { Employee } from '@/core/types'
import { additionalRows } from './additionalRows'

const employee: Employee = {
  _id: 'e1',
  phone: '600',
  corporate_phone: '600',
  email: 'ana@home.example',
  corporate_email: 'ana@work.example',
  address: { street: 'Calle <b>Mayor</b>, 1', city: 'Madrid' },
  emergency_contact_name: 'Luis',
}
const rows = (options: { isNewer?: boolean; isFixed?: boolean; isCompany?: boolean }, own = employee) =>
  additionalRows(own, {
    isNewer: false,
    isCompany: false,
    t: (key) => key.replace('additional-profile-data.', ''),
    edit: options.isFixed ? undefined : () => {},
    ...options,
  })
const texts = (...of: Parameters<typeof rows>) => rows(...of).flatMap(({ data }) => data ?? [])

test('what the two generations show', () => {
  expect(texts({})).toEqual([
    'phone: 600',
    'E-mail: ana@home.example',
    'corporate-email: ana@work.example',
    'Calle <b>Mayor</b>, 1\n , Madrid',
    'Luis - ',
    'no-observations',
  ])
  expect(texts({ isNewer: true })).toEqual(
    expect.arrayContaining(['Email:  ana@home.example', 'Calle <b>Mayor</b>, 1\n, Madrid']),
  )
  expect(texts({}, { _id: 'e2' })).toEqual(['no-observations'])
  const unnamed = { _id: 'e3', emergency_contact_name: null, emergency_contact_phone: '600' }
  expect(texts({}, unnamed as unknown as Employee)).toEqual([' - 600', 'no-observations'])
})

test.each([
  [{}, ['contact-details', 'address', 'emergency-contact']],
  [{ isCompany: true }, ['contact-details', 'address', 'emergency-contact', 'observations']],
  [{ isCompany: true, isFixed: true }, []],
])('%o can change %o', (options, titles) => {
  expect(rows(options).flatMap(({ title, rightAction }) => (rightAction ? title : []))).toEqual(titles)
})
