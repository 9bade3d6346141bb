import { describe, expect, test } from 'vitest'
import { calculateOffset, clone, fixMobileDatesInPatch, fromUTC, inferTypes, merge, toUTC } from './dates'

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
