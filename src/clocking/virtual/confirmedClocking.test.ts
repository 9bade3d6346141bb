import { expect, test } from 'vitest'
import { confirmedClocking } from './confirmedClocking'
import { formattedHours } from './proposalTexts'

test('a confirmed night ends on the next morning, and its hours are those of the clock', () => {
  const { data } = confirmedClocking({
    request_id: 'night',
    startDate: new Date(2024, 2, 4, 22),
    stopDate: new Date(2024, 2, 4, 6),
    effective_time_clocking_hours_date: new Date(Date.UTC(1970, 0, 1, 7, 30)),
  })
  expect(data.stopDate).toEqual(new Date(2024, 2, 5, 6))
  expect(data.effective_time_clocking_hours_date).toEqual(new Date(1970, 0, 1, 7, 30))
})

test.each([
  [7.5, '7h30m'],
  [8, '8h'],
  [0.25, '15m'],
  [0, ''],
  [undefined, ''],
])('%s effective hours read "%s"', (hours, text) => {
  expect(formattedHours(hours)).toBe(text)
})
