import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { build_quadrant, QuadrantCache, type QuadrantEmployee } from './index'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const employee: QuadrantEmployee = { _id: 'e', companies_id: 'c' }
const company = { _id: 'c' }
const filter = () => ({ dates: { $gte: new Date(2024, 2, 4), $lte: new Date(2024, 2, 5) } })

test('the same records and an equal filter give the same account for five minutes', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {})
  const calendars: [] = []
  const first = build_quadrant(employee, company, filter(), calendars)
  expect(build_quadrant(employee, company, filter(), calendars)).toBe(first)
  expect(build_quadrant({ ...employee }, company, filter(), calendars)).not.toBe(first)
  expect(build_quadrant(employee, company, filter(), calendars, undefined)).not.toBe(first)

  vi.setSystemTime(Date.now() + 300_000)
  expect(build_quadrant(employee, company, filter(), calendars)).not.toBe(first)
  expect(log).toHaveBeenCalledWith('Removing item from quadrant cache')
})

test('a failed call is not remembered', () => {
  expect(() => build_quadrant(employee, company, filter(), undefined as never)).toThrow('No calendars')
  expect(() => build_quadrant(employee, company, filter(), undefined as never)).toThrow('No calendars')
})

test('what has expired leaves by itself', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const cache = new QuadrantCache<string>(1000, ['json'])
  cache.set([{ a: 1 }], 'known')
  expect(cache.get([{ a: 1 }])).toBe('known')
  vi.advanceTimersByTime(1001)
  expect(console.log).toHaveBeenCalledTimes(1)
  expect(cache.get([{ a: 1 }])).toBeUndefined()
})
