import { expect, test } from 'vitest'
import type { RequestData } from '@/core/types'
import { partsOfNewAbsence } from './absenceOptions'

const day = new Date(2026, 2, 5)
const part = (parts: ReturnType<typeof partsOfNewAbsence>) =>
  Object.entries(parts)
    .filter(([, isShown]) => isShown)
    .map(([name]) => name)

test.each<[string, RequestData, 'days' | 'hours' | undefined, object, string[]]>([
  ['before a type is chosen', { startDate: day, endDate: day }, undefined, {}, []],
  ['by days', { absence_type: 'test' }, 'days', {}, ['modeChoice', 'days', 'additionalInfo']],
  ['never by days', { absence_type: 'test' }, 'days', { hide_days: true }, ['hours', 'additionalInfo']],
  ['never by hours', { absence_type: 'test' }, 'days', { hide_hours: true }, ['days', 'additionalInfo']],
  ['a wedding', { absence_type: 'wedding' }, 'hours', {}, ['modeChoice', 'hours']],
  [
    'personal matters without a time',
    { absence_type: 'personal_matter', startDate: day, startTime: day },
    'hours',
    {},
    ['modeChoice', 'hours'],
  ],
  [
    'personal matters with their time',
    { absence_type: 'personal_matter', startDate: day, startTime: day, endTime: day },
    'hours',
    {},
    ['modeChoice', 'hours', 'additionalInfo'],
  ],
])('%s', (_, data, mode, hidden, parts) => {
  expect(part(partsOfNewAbsence(data, mode, hidden))).toEqual(parts)
})
