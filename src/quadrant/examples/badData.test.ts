/*
 * Feeds the engine damaged or incomplete data and checks what it makes of it. Broken records
 * inside an employee must be passed over without disturbing the sound ones beside them, and a
 * missing company or schedule must still give an account. Wrong arguments to build and unknown
 * kinds of request must throw instead. Most cases share one week, Monday 4 to Sunday 10 March
 * 2024, and a shift of eight hours from Monday to Friday.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { build, type GivenFilter } from '../builder'
import type { Calendar, QuadrantEmployee } from '../types'
import { account, at, by_day, clocking, schedule, time } from './office'

// Silences the console so that complaints about the broken records do not fill the test output; no
// test checks these messages.
beforeEach(() => {
  for (const channel of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, channel).mockImplementation(() => {})
})

const week = { from: '2024-03-04', to: '2024-03-10' }
const office_hours = () => schedule({ start: time('09:00'), end: time('17:00') })
/**
 * Only a cast: the text reaches the engine unchanged, though the types promise a date.
 */
const as_date = (value: unknown) => value as Date

// Town leads to Region, Region to Country and Country back to Region, so a search that follows
// parents without noticing the circle would never end.
test('a calendar that is its own grandparent still has its holidays', () => {
  const holiday = (name: string, parent: string, day: string): Calendar => ({
    name,
    parent,
    years: [{ year: 2024, bankingHolidays: [{ start: at(day), title: name }] }],
  })
  const { worker } = account({
    company: {
      schedules: [office_hours()],
      calendars: [{ _id: 'calendar', name: 'Town', parent: 'Region' }],
    },
    calendars: [holiday('Region', 'Country', '2024-03-05'), holiday('Country', 'Region', '2024-03-06')],
    ...week,
  })
  // Tuesday's holiday comes from Region and Wednesday's from Country, so both levels were read
  // before the search stopped.
  expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 0, 0, 8, 8, 0, 0])
})

// Each record below is broken in its own way, and beside each stands a sound one that must count.
test('broken records count nothing and spoil nothing', () => {
  const employee: Partial<QuadrantEmployee> = {
    shifts: [
      { _id: 'endless', start: at('2024-03-05 08:00') },
      { _id: 'weeks long', start: at('2024-02-20 08:00'), end: at('2024-03-05 12:00') },
      { _id: 'wordy', start: as_date('monday'), end: as_date('later') },
      { _id: 'sound', start: at('2024-03-09 10:00'), end: at('2024-03-09 12:00') },
    ],
    sequences: [{ _id: 'lost', schedule_id: 'deleted long ago' }],
    presences: [
      clocking('2024-03-04 09:00', '17:00'),
      clocking('2024-03-05 09:00', undefined, { stopDate: 'around five' }),
      clocking('2024-03-06 09:00', undefined, {
        startDate: new Date(Number.NaN),
        stopDate: at('2024-03-06 17:00'),
      }),
      null as never,
    ],
    absences: [
      {
        request_type: 'vacation',
        startDate: at('2024-03-07'),
        endDate: at('2024-03-07'),
        fraction: { numerator: 1, denominator: 0 },
      },
      { request_type: 'vacation', startDate: 'soon' },
      { request_type: 'vacation', startDate: at('2024-03-08'), endDate: at('2024-03-08') },
    ],
    employment_periods: [{ startDate: at('2020-01-01') }, {}],
    contract_hours: [{ until: as_date('never'), contract_hours: { week: { regular: 40 } } }],
  }
  const { worker, result } = account({ company: { schedules: [office_hours()] }, employee, ...week })
  // Only Monday has two readable ends; Tuesday lacks a usable stop and Wednesday a usable start.
  expect(by_day(worker.days, 'worked_hours')).toEqual([8, 0, 0, 0, 0, 0, 0])
  // Thursday keeps its 8 hours because a vacation of 1/0 days takes nothing, Friday loses them to
  // the sound vacation, and Saturday has the 2 hours of the sound shift.
  expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 8, 8, 8, 0, 2, 0])
  // 8 hours worked against 4 × 8 + 2 = 34 planned.
  expect(worker.measured_overtime_hours).toBe(8 - 34)
  // One NaN or Infinity would spread through every sum it enters, so the numeric totals are
  // checked together, without listing them by name.
  const figures = Object.entries(result.totals).filter(([, value]) => typeof value === 'number')
  expect(figures.filter(([, value]) => !Number.isFinite(value))).toEqual([])
})

test('an employee of no known company, without schedule, calendar or contract', () => {
  const dates = { $gte: at('2024-03-04'), $lte: at('2024-03-10') }
  const stranger: QuadrantEmployee = {
    _id: 'e',
    companies_id: 'unknown',
    presences: [clocking('2024-03-04 09:00', '11:00')],
  }
  // Calls build directly, since the company given must not match the employee's.
  const { totals } = build(stranger, { _id: 'company' }, { dates }, [])
  // Nothing is planned, so the 2 hours worked are overtime in full.
  expect(totals).toMatchObject({
    worker_count: 1,
    scheduled_hours: 0,
    worked_hours: 2,
    measured_overtime_hours: 2,
  })
})

// The first two rows also lack dates, yet expect the other message: calendars and companies are
// checked before the date filter.
test.each<[string, unknown, unknown, unknown]>([
  ['No calendars', [], {}, undefined],
  ['no companies', undefined, {}, []],
  ['date filter is mandatory', [], { dates: { $gte: at('2024-03-04') } }, []],
  ['date filter is mandatory', [], { dates: { $gte: 'monday', $lte: 'friday' } }, []],
  // A slip of the finger: nobody can wait for the account of eighteen thousand years.
  ['date filter is mandatory', [], { dates: { $gte: at('2024-03-04'), $lte: new Date(20244, 2, 10) } }, []],
])('%s', (message, companies, filter, calendars) => {
  // The casts let wrong values past the compiler, as only the checks at run time are of interest
  // here.
  expect(() => build([], companies as [], filter as GivenFilter, calendars as [])).toThrow(message)
})

// Unlike a broken date, an unknown kind is not skipped: the whole account fails, and the message
// names the kind.
test('a kind of request that the engine does not know stops it', () => {
  const absences = [{ request_type: 'sabbatical', startDate: at('2024-03-05'), endDate: at('2024-03-05') }]
  expect(() => account({ employee: { absences }, ...week })).toThrow('not expected sabbatical')
})
