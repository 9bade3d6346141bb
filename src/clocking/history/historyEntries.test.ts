import { beforeAll, expect, test, vi } from 'vitest'
import { secondsToHms } from '../clockedTime'
import type { Presence } from '../ClockingRequest'
import { daysOf, monthsOf, toHistory, type HistoryEntry } from './historyEntries'

beforeAll(() => void vi.useFakeTimers({ now: new Date(2024, 2, 20, 12), toFake: ['Date'] }))

const clocking = (from: Date, to?: Date, status = 'done'): Presence => ({
  request_id: from.toISOString(),
  status,
  startDate: from,
  stopDate: to,
})
const march = (day: number, hour: number) => new Date(2024, 2, day, hour)
const times = (entries: readonly HistoryEntry[]) =>
  entries.map(({ startDate, stopDate }) => [startDate.getHours(), stopDate?.getHours()])

test('a night across the end of a month counts in both', () => {
  const months = monthsOf(toHistory([clocking(new Date(2024, 1, 29, 22), march(1, 6))]))
  expect(months.map(({ total }) => secondsToHms(total))).toEqual(['2h 0m', '6h 0m'])
  expect(months[0].clockings[0]).toMatchObject({ endsOtherDay: expect.any(String) })
  expect(months[0].clockings[0].startsOtherDay).toBeUndefined()
  expect(months[1].clockings[0]).toMatchObject({ startsOtherDay: expect.any(String) })
})

test('what is open counts only for the days that are over', () => {
  const [month] = monthsOf(toHistory([clocking(march(20, 9), undefined, 'pending')]))
  expect(month).toMatchObject({ total: 0, clockings: [{ stopDate: undefined }] })
  expect(daysOf(month.clockings)).toEqual([])

  const forgotten = toHistory([clocking(march(19, 22), undefined, 'pending')])
  expect(times(forgotten)).toEqual([
    [22, 0],
    [0, 12],
  ])
  expect(daysOf(forgotten).map(({ day }) => day)).toEqual([19, 20])
})

test('rejected time counts in the total of its day and nowhere in the month', () => {
  const history = toHistory([
    clocking(march(2, 8), march(2, 9)),
    clocking(march(15, 8), march(15, 9), 'pending'),
    clocking(march(2, 10), march(2, 11), 'rejected'),
  ])
  expect(times(history)[1]).toEqual([10, 11])
  expect(monthsOf(history)).toMatchObject([{ approved_total: 3600, pending_total: 3600, total: 7200 }])
  expect(daysOf(history)).toMatchObject([
    { day: 2, approved_total: 3600, pending_total: 0, total: 7200 },
    { day: 15, approved_total: 0, pending_total: 3600, total: 3600 },
  ])
})

test("a night's report of hours, which ends by the clock before it begins, takes nothing away", () => {
  const history = toHistory([clocking(march(4, 8), march(4, 9)), clocking(march(4, 22), march(4, 6))])
  expect(monthsOf(history)).toMatchObject([{ total: 9 * 3600 }])
  expect(daysOf(history)).toMatchObject([{ day: 4, total: 9 * 3600 }])
})

test.each([
  [0, '0h 0m'],
  [59, '0h 0m'],
  [-120, '0h 0m'],
  [5400, '1h 30m'],
  [90_000, '25h 0m'],
])('%s seconds read "%s"', (seconds, text) => {
  expect(secondsToHms(seconds)).toBe(text)
})
