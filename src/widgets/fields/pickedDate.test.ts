import { expect, test } from 'vitest'
import { pickedDay, pickedTime } from './pickedDate'

test.each([
  ['2024-03-31', new Date(2024, 2, 31)], // the night on which the clocks go forward
  ['0002-03-31', new Date('0002-03-31T00:00')], // a year on its way to 2024 must not become 1902
  ['', null],
])('the day %s begins at local midnight', (text, date) => {
  expect(pickedDay(text)).toEqual(date)
})

test.each([
  ['08:30', new Date(2024, 4, 5), new Date(2024, 4, 5, 8, 30)],
  ['08:30', undefined, new Date(1970, 0, 1, 8, 30)],
  ['08:30:15', undefined, undefined],
  ['', new Date(2024, 4, 5), null],
])('the time %s on %s', (text, day, time) => {
  expect(pickedTime(text, day)).toEqual(time)
})

test('the day that was given stays as it is', () => {
  const day = new Date(2024, 4, 5)
  pickedTime('08:30', day)
  expect(day).toEqual(new Date(2024, 4, 5))
})
