import { expect, test } from 'vitest'
import { readLink } from './links'
import { readNotification } from './push'

test.each([
  'https://links.quorvelin.example/signature-redirection?requests_id=7&companies_id=8',
  'com.quorvelin.employee://signature-redirection?requests_id=7&companies_id=8',
  'com.quorvelin.employee://signature-redirection/?requests_id=7&companies_id=8',
])('%s names a place in the app', (address) => {
  expect(readLink(address)).toEqual({
    path: '/signature-redirection',
    args: { requests_id: '7', companies_id: '8' },
  })
})

test('both phones deliver the same notification', () => {
  const value = { _id: '1', type: 'absence' }
  const android = { data: { body: 'Hola', entity: 'request', value: JSON.stringify(value) } }
  const ios = { body: 'Hola', data: { entity: 'request', value } }
  expect(readNotification(android, false)).toMatchObject(readNotification(ios, false))
  expect(readNotification(ios, false)).toMatchObject({ message: 'Hola', data: { value, foreground: false } })
})
