import { afterEach, describe, expect, test } from 'vitest'
import {
  calculateOffset,
  calendarDay,
  clone,
  fixMobileDatesInPatch,
  fromUTC,
  inferTypes,
  merge,
  toUTC,
} from './dates'

describe('re-typing a reply', () => {
  test.each([
    ['2024-03-04T08:00:00.000Z', new Date(Date.UTC(2024, 2, 4, 8))],
    ['2024-03-04T08:00:00Z', new Date(Date.UTC(2024, 2, 4, 8))],
    ['2024-03-04T08:00:00+00:00', '2024-03-04T08:00:00+00:00'],
    ['2024-03-04', '2024-03-04'],
    // Codes that a lenient parser takes for dates, and that saving would then change.
    ['12Z', '12Z'],
    ['ES-1Z', 'ES-1Z'],
    ['Plaza, 1Z', 'Plaza, 1Z'],
    ['2024-13-45T08:00:00Z', '2024-13-45T08:00:00Z'],
    ['5f43a1b2c3d4e5f60718293a', '5f43a1b2c3d4e5f60718293a'],
  ])('%s', (text, expected) => {
    expect(inferTypes(text)).toEqual(expected)
  })

  test('changes nested records in place and leaves nulls alone', () => {
    const record = { days: [{ start: '2024-03-04T08:00:00.000Z' }], end: null }
    expect(inferTypes(record)).toBe(record)
    expect(record).toEqual({ days: [{ start: new Date('2024-03-04T08:00:00.000Z') }], end: null })
  })
})

test('a clone shares nothing and keeps dates', () => {
  const record = { start: new Date(0), list: [1] }
  const copy = clone(record)
  expect(copy).toEqual(record)
  expect(copy.start).not.toBe(record.start)
  expect(clone(0)).toBe(0)
})

test('merging keeps what the target has and adds what it lacks', () => {
  expect(merge({ a: { b: 1 }, list: [{ x: 1 }] }, { a: { c: 2 }, d: 3, list: [{ y: 2 }], e: null })).toEqual({
    a: { b: 1, c: 2 },
    d: 3,
    list: [{ x: 1, y: 2 }],
  })
})

describe('wall-clock dates on a phone in Madrid', () => {
  test.each([
    ['winter', '2024-01-15T08:00:00.000Z', '2024-01-15T09:00:00.000Z'],
    ['summer', '2024-07-15T06:00:00.000Z', '2024-07-15T08:00:00.000Z'],
  ])('a %s date moves by the offset of its own day', (_, instant, wallClock) => {
    const shifted = fixMobileDatesInPatch(
      { date: new Date(instant), text: instant, code: '12Z' },
      5,
      'Asia/Tokyo',
    )
    expect(shifted).toEqual({ date: new Date(wallClock), text: wallClock, code: '12Z' })
    expect(fromUTC(toUTC(new Date(instant)))).toEqual(new Date(instant))
  })
})

test.each([
  ['2024-01-15', -1, 'Europe/Madrid', -1],
  ['2024-07-15', -2, 'Europe/Madrid', -2],
  ['2024-07-15', -2, 'UTC', -2],
  ['2024-07-15', 0, 'Europe/Amsterdam', 0],
  ['2024-07-15', 3, undefined, 3],
])('on %s with the offset %s, %s is %s hours away', (day, offset, zone, expected) => {
  expect(calculateOffset(new Date(day), offset, zone)).toBe(expected)
})

const usualZone = process.env.TZ
afterEach(() => void (process.env.TZ = usualZone))

test.each(['Europe/Madrid', 'Atlantic/Canary', 'America/Mexico_City'])(
  'a day stays the same in %s',
  (zone) => {
    process.env.TZ = zone
    for (const stored of [
      new Date(2026, 6, 15), // by this phone
      '2026-07-15T00:00:00Z', // by the newer forms
      '2026-07-14T22:00:00Z', // by a phone in Madrid
      new Date(2026, 6, 15, 23, 59, 59), // the end of a day
    ]) {
      expect(calendarDay(stored)).toEqual(new Date(2026, 6, 15))
    }
    expect(calendarDay('2026-01-14T23:00:00Z')).toEqual(new Date(2026, 0, 15))
  },
)
