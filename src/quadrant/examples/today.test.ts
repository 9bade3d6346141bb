/*
 * Checks what an account says when the present moment matters: a clocking still open, a day not
 * yet over, hours proposed afterwards. The clock is set to a moment of Tuesday 5 March 2024 before
 * account runs, since the outcome hangs on it, and Monday serves as the finished day. The tables
 * carry times as text and the dates are made inside the tests, because in_every_zone switches the
 * zone in a hook, after the tables have been read.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { Parametrization, QuadrantEmployee } from '../types'
import { account, at, clocking, schedule, time, warnings_of } from './office'
import { in_every_zone } from './zones'

// Also runs after a failed expectation, so a frozen date does not pass on to the next test.
afterEach(() => void vi.useRealTimers())

/** Tuesday 5 March 2024 at a time of the clock, with office hours from 9 to 17. */
function at_work(now: string, employee: Partial<QuadrantEmployee>, parametrization: Parametrization = {}) {
  // Only Date is replaced, so real timeouts go on running. The text is read in the zone under
  // test: 12:00 is noon there.
  vi.useFakeTimers({ now: at(`2024-03-05 ${now}`), toFake: ['Date'] })
  return account({
    company: { schedules: [schedule({ start: time('09:00'), end: time('17:00') })], parametrization },
    employee,
    from: '2024-03-04',
    to: '2024-03-06',
  })
}

in_every_zone(() => {
  test('who is at work has worked until now', () => {
    const { worker } = at_work('12:00', {
      // The phone may be far from the workplace.
      presences: [clocking('2024-03-05 09:00', undefined, { tz: { timezone: 'Europe/Madrid' } })],
    })
    const today = worker.days['20240305']
    expect(today).toMatchObject({ worked_hours: 3, not_clocked_out: 1, is_today: true, on_duty: true })
    expect(today.duty_started).toEqual(at('2024-03-05 09:00'))
    expect(warnings_of(today)).toEqual([])
  })

  test('the clocking that was left open yesterday is an error after a whole day', () => {
    const open = { presences: [clocking('2024-03-04 09:00')] }
    // Each run sets the clock anew: 08:59 is 23 h 59 min after the start, 09:00 exactly 24 h.
    const [evening, next_day] = ['08:59', '09:00'].map((now) => at_work(now, open).worker.days['20240304'])
    // One minute short of a day: the hours run on.
    expect(evening.worked_hours).toBeCloseTo(23 + 59 / 60, 6)
    expect(warnings_of(evening)).toContain('fail_to_clockout')
    // After 24 hours the clocking counts one second, 1/3600 of an hour. With only three digits of
    // precision that would pass for zero.
    expect(next_day.worked_hours).toBeCloseTo(1 / 3600, 9)
    expect(warnings_of(next_day)).toContain('closing_error')
  })

  test('a clock that runs ahead does not give a day of work', () => {
    // The start lies two minutes ahead of now. Wrapped round midnight, minus two minutes would be
    // 23 h 58 min; it has to count as 0.
    const { worker } = at_work('09:00', { presences: [clocking('2024-03-05 09:02')] })
    expect(worker.worked_hours).toBe(0)
  })

  test.each([
    ['08:30', []], // nobody is late yet
    ['09:30', ['fail_to_work']],
  ])('at %s nothing is clocked', (now, warnings) => {
    const { worker } = at_work(now, {})
    expect(warnings_of(worker.days['20240305'])).toEqual(warnings)
    expect(worker.days['20240306']).not.toHaveProperty('is_today')
  })

  test('a day without clockings gets one proposed, today does not', () => {
    const doctor = { request_type: 'absence', request_subtype: 'unpaid_leave', startDate: at('2024-03-04') }
    const hours = { startTime: time('09:00'), endTime: time('11:00') }
    // Still so now.
    const on_call = { start: at('2024-03-04 17:00'), end: at('2024-03-05 19:00'), availability: true }
    const { worker } = at_work(
      '18:00',
      { absences: [{ ...doctor, ...hours }], shifts: [on_call] },
      { create_virtual_clocking: true },
    )
    // The six hours are also expected as a date, counted from 1970 in UTC, so that it is the same
    // in all the zones.
    const [proposed, ...others] = worker.events.filter((event) => event.virtual)
    // 8 hours less the two of the leave.
    expect(proposed).toMatchObject({
      start: at('2024-03-04 09:00'),
      end: at('2024-03-04 17:00'),
      effective_time_clocking_hours: expect.closeTo(6, 9),
      effective_time_clocking_hours_date: new Date('1970-01-01T06:00:00Z'),
      title: 'Fichaje de Ana Ruiz',
    })
    // Today's office hours ended at 17:00 and it is 18:00, but the on-call shift runs until 19:00.
    // Neither today nor Wednesday may get a proposal.
    expect(others).toEqual([])
    // A proposed clocking adds its hours without being counted as a clocking.
    expect(worker.days['20240304']).toMatchObject({ worked_hours: expect.closeTo(6, 9), clocking_count: 0 })
  })

  test.each([
    ['17:15', 0, 0.25], // a quarter of an hour is within the tolerance
    ['17:16', 16 / 60, 0],
  ])('work until %s makes overtime of what is beyond the tolerance', (until, extra, measured) => {
    const overtime = { create_virtual_overtime: { enabled: true } }
    const { worker } = at_work('18:00', { presences: [clocking('2024-03-04 09:00', until)] }, overtime)
    const monday = worker.days['20240304']
    // Past the tolerance the whole excess counts, 16 minutes and not just the one beyond 15. It
    // then stands in the extra hours and no longer in the measured balance.
    expect(monday.extra_hours).toBeCloseTo(extra, 9)
    expect(monday.measured_overtime_hours).toBeCloseTo(measured, 9)
    expect(monday.events.filter((event) => event.simulated)).toHaveLength(extra ? 1 : 0)
    expect(warnings_of(monday)).not.toContain('non_reported_overtime')
  })

  test.each([
    ['15:00', 5.5], // six hours reach the limit
    ['14:59', 5 + 59 / 60],
  ])('a rule takes half an hour from six: until %s', (until, worked) => {
    vi.useFakeTimers({ now: at('2024-03-05 18:00'), toFake: ['Date'] })
    // The limit is in hours, the amount in minutes: 6 h becomes 5.5 h, while 5 h 59 min stays
    // whole.
    const substract_rule = { limit: { hours: 6 }, amount: 30 }
    const { worker } = account({
      company: { schedules: [schedule({ start: time('09:00'), end: time('17:00'), substract_rule })] },
      employee: { presences: [clocking('2024-03-04 09:00', until)] },
      from: '2024-03-04',
      to: '2024-03-04',
    })
    expect(worker.days['20240304'].worked_hours).toBeCloseTo(worked, 9)
    // The rule does not shorten the planned 8 hours: 5.5 - 8 = -2.5.
    expect(worker.measured_overtime_hours).toBeCloseTo(worked - 8, 9)
  })
})
