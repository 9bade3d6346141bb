import { expect, test } from 'vitest'
import { getArrayFromRangeDates, getArrayFromRangePlainDates } from './dayPieces'

const at = (day: number, hours: number, ms = 0) => new Date(2024, 2, day, hours, 0, 0, ms)

test('a night is split at midnight, each piece naming the other day', () => {
  const pieces = [
    { startDate: at(4, 22), stopDate: at(5, 0), endsOtherDay: 'Tuesday 05 Mar' },
    { startDate: at(5, 0), stopDate: at(5, 6), startsOtherDay: 'Monday 04 Mar' },
  ]
  expect(getArrayFromRangePlainDates(at(4, 22), at(5, 6))).toEqual(pieces)
  pieces[0].stopDate = at(5, 0, 999)
  expect(getArrayFromRangeDates(at(4, 22).toISOString(), at(5, 6))).toEqual(pieces)
})

test('what ends at midnight leaves nothing for the next day', () => {
  expect(getArrayFromRangePlainDates(at(4, 16), at(5, 0))).toEqual([
    { startDate: at(4, 16), stopDate: at(5, 0) },
  ])
  const starts = getArrayFromRangePlainDates(at(4, 16), at(6, 0)).map(({ startDate }) => startDate)
  expect(starts).toEqual([at(4, 16), at(5, 0)])
})

test('days on which the clocks change are whole days', () => {
  const pieces = getArrayFromRangePlainDates(at(30, 20), at(32, 1))
  expect(pieces.map(({ startDate }) => startDate)).toEqual([at(30, 20), at(31, 0), at(32, 0)])
  expect(pieces[1]).toMatchObject({ startsOtherDay: 'Saturday 30 Mar', endsOtherDay: 'Monday 01 Apr' })
})

test.each([
  ['on the same day', at(4, 9), at(4, 17)],
  ['before the start', at(4, 9), at(3, 17)],
  ['never', at(4, 9), new Date(Number.NaN)],
])('a range that ends %s is one piece', (_, startDate, stopDate) => {
  expect(getArrayFromRangePlainDates(startDate, stopDate)).toEqual([{ startDate, stopDate }])
})

test('an open range ends now', () => {
  const yesterday = new Date(Date.now() - 24 * 3600_000)
  const last = getArrayFromRangePlainDates(yesterday).at(-1)
  expect(Math.abs(last!.stopDate.getTime() - Date.now())).toBeLessThan(1000)
})
