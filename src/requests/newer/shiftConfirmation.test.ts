import { expect, test } from 'vitest'
import {
  commonStatus,
  confirm,
  hasPendingStatus,
  transformName,
  withoutReasonStatus,
  type ShiftConfirmationEntry,
} from './shiftConfirmation'

const shifts = (): ShiftConfirmationEntry[] =>
  Array.from({ length: 3 }, () => ({ schedule: {}, confirmation_status: 'pending' }))

test('a rejected shift has its reasons until it is confirmed after all', () => {
  const entries = shifts()
  confirm(entries[0], 'rejected')
  expect(entries[0].rejection_reasons).toEqual({ schedule: true, position: false, location: false })
  expect([hasPendingStatus(entries), commonStatus(entries, 'rejected')]).toEqual([true, 'pending'])

  entries[0].rejection_reasons!.position = true
  for (const entry of entries) confirm(entry, 'rejected')
  expect(entries.map(({ rejection_reasons }) => rejection_reasons?.position)).toEqual([true, false, false])
  expect(commonStatus(entries, 'rejected')).toBe('rejected')

  for (const entry of entries) confirm(entry, 'confirmed')
  expect(entries.some((entry) => 'rejection_reasons' in entry)).toBe(false)
})

test('a rejection needs a reason', () => {
  const [entry] = shifts()
  confirm(entry, 'rejected')
  expect(withoutReasonStatus([entry])).toBe(false)
  entry.rejection_reasons = { schedule: false }
  expect(withoutReasonStatus([entry])).toBe(true)
  entry.rejection_reasons = {}
  expect(withoutReasonStatus([entry])).toBe(true)
})

const places = [{ _id: 'm', name: 'Madrid' }]
const positions = [{ _id: 'c', name: 'Caja' }]
test.each([
  [{ day: { name: 'Mañana' }, name: 'Semana', location: 'm', position: 'c' }, 'Mañana/Madrid/Caja'],
  [{ name: 'Semana', position: 'c' }, 'Semana/Caja'],
  [{ name: 'Tarde/Sevilla', location: 'm' }, 'Tarde/Sevilla'],
  [{ location: 'gone', position: 'c' }, 'Caja'],
])('%j is called %s', (schedule, title) => {
  expect(transformName(schedule, places, positions)).toBe(title)
})
