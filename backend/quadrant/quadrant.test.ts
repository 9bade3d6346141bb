/*
 * Runs the app's own quadrant service against a backend started for these tests, signed in as one
 * employee. The setup fixes the clock, logs in over HTTP and puts the session cookie into the
 * defaults of the shared `http` client, on which the later calls rely. `week` builds a fresh
 * filter for each call.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { fromUTC, toUTC } from '../../src/core/dates.ts'
import { LambdaQuadrantService, type BackendQuadrantFilter } from '../../src/core/LambdaQuadrantService.ts'
import { http } from '../../src/core/http.ts'
import { listen, type ListeningBackend } from '../listen.ts'
import { employeeId } from '../sample/ids.ts'
import { samplePassword } from '../sample/samplePeople.ts'

const ana = 'ana.ruiz@miravalle.example'
const anaId = employeeId('miravalle', ana)
let backend: ListeningBackend

// Vitest lifts this mock above the imports, so both functions read `backend` only when called; by
// then `beforeAll` has set it.
vi.mock('../../src/core/backendAddress.ts', () => ({
  httpEndpoint: () => `${backend.address}/api`,
  getBaseUrl: () => backend.address,
}))

beforeAll(async () => {
  vi.stubGlobal('localStorage', { getItem: () => null })
  backend = await listen({ now: () => new Date('2026-03-11T11:00:00Z') })
  const reply = await fetch(`${backend.address}/login`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email: ana, password: samplePassword }),
  })
  http.defaults.headers.common.cookie = reply.headers.getSetCookie()[0].split(';')[0]
})
afterAll(() => backend.stop())

/**
 * Months count from zero, so this is 2 to 8 March 2026, wholly before the fixed clock. With
 * `_force_filter`, `false` means that the person is wanted.
 */
const week = (more: Partial<BackendQuadrantFilter> = {}): BackendQuadrantFilter => ({
  dates: { $gte: toUTC(new Date(2026, 2, 2)), $lte: toUTC(new Date(2026, 2, 8, 23, 59)) },
  group_by: { time: 'day', dimension: 'employees' },
  people: { _force_filter: true, [anaId]: false },
  ...more,
})

test('the own week comes with its clockings by the clock, and with records in place of keys', async () => {
  const filter = week()
  const result = await LambdaQuadrantService.get(filter)
  // The service sets this on the filter object that it was given, which is why the test keeps that
  // object in a variable.
  expect(filter.front_mode).toBe(true)
  expect(result.workers.map(({ _id }) => _id)).toEqual([anaId])

  const clockings = result.workers[0].events.filter(({ request_type }) => request_type === 'clocking')
  expect(clockings.length).toBeGreaterThan(0)
  for (const { startDate, stopDate, employees_id } of clockings) {
    const [start, stop] = [fromUTC(startDate as Date), fromUTC(stopDate as Date)]
    expect([start.getHours(), stop.getHours(), employees_id]).toEqual([6, 15, anaId])
    const key = `202603${String(start.getDate()).padStart(2, '0')}`
    // In the factory twenty minutes of each shift are a break.
    const hours = (stop.getTime() - start.getTime()) / 3_600_000 - 20 / 60
    // A shift from 6:00 to 15:00 would give 9 - 0.333 = 8.667 hours.
    expect(result.workers[0].days[key].worked_hours).toBeCloseTo(hours, 6)
  }
})

test('calendars get who is away, and when nobody but the user came in', async () => {
  // An empty `people` wants everybody, so colleagues' clockings are missing because the backend
  // drops them and not because of the filter.
  const { ref_map, workers } = await LambdaQuadrantService.get(
    week({ transform_mode: 'calendar_events', people: {} }),
  )
  const events = Object.values(ref_map!.events)
  const ownersOf = (clockings: boolean) => [
    ...new Set(
      events
        .filter(({ request_type }) => (request_type === 'clocking') === clockings)
        .map(({ employees_id }) => employees_id),
    ),
  ]
  expect(ownersOf(true)).toEqual([anaId])
  expect(ownersOf(false).some((id) => id !== anaId)).toBe(true)
  expect(workers).toBeUndefined()
})

test('without an account there is a failure', async () => {
  // This filter has no `dates`, which the route refuses with 400 before it looks up any record.
  await expect(LambdaQuadrantService.get({} as BackendQuadrantFilter)).rejects.toMatchObject({ status: 400 })
})
