import { beforeAll, expect, test, vi } from 'vitest'
import { in_every_zone } from '@/quadrant/examples/zones'
import type { QuadrantEvent } from '@/quadrant/types'
import type { CalendarEvent } from './CalendarEvent'

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })

const { rootScope } = await import('@/core/rootScope')
const { provideCatalogue } = await import('@/l10n/catalogues')
const { applyLanguage } = await import('@/l10n/translator')
const { default: english } = await import('@/l10n/catalogues/en.json')
const { formatQuadrantEvents } = await import('./CalendarEvent')
const { CalendarEventsConverter } = await import('./CalendarEventsConverter')
const { eventsByDay, markerOf, monthGrid } = await import('./monthDays')

beforeAll(async () => {
  provideCatalogue('en', english)
  provideCatalogue('es', {})
  await applyLanguage('en')
  const people = [
    { _id: 'me', firstName: 'Ana', lastName: 'Ruiz' },
    { _id: 'luis', firstName: 'Luis', lastName: 'Ortega', lastName2: 'Sanz' },
    { _id: 'maria', firstName: 'María Auxiliadora', lastName: 'Urrutia' },
  ]
  Object.assign(rootScope, { employee: people[0], all_people: people })
})

const at = (text: string) => new Date(`2026-03-${text}Z`)
const event = (start: string, end: string | undefined, more: QuadrantEvent = {}): QuadrantEvent => ({
  request_type: 'absence',
  employees_id: 'luis',
  start: at(start),
  end: end ? at(end) : undefined,
  ...more,
})
const daysOf = (events: CalendarEvent[]) => [...eventsByDay(events, new Date(2026, 2, 15)).keys()]

const half = { request_type: 'vacation', fraction: { numerator: 1, denominator: 2 } }
in_every_zone(() => {
  test.each([
    ['the half of a day', event('09T00:00', '09T00:00', half), undefined, true, [9]],
    ['one whole day', event('09T09:00', '09T09:00'), true, false, [9]],
    ['several days', event('10T00:00', '14T00:00'), true, false, [10, 11, 12, 13, 14]],
    ['some hours', event('09T08:00', '09T16:00'), false, false, [9]],
    ['a night', event('09T22:00', '10T06:00'), false, false, [9, 10]],
    ['until midnight', event('09T16:00', '10T00:00'), false, false, [9]],
    ['nearly a day', event('09T00:00', '09T23:30'), true, false, [9]],
    ['a little less', event('09T00:00', '09T23:29'), false, false, [9]],
    ['no end', event('09T00:00', undefined), false, false, [9]],
    ['across the change of the clocks', event('28T00:00', '30T00:00'), true, false, [28, 29, 30]],
  ])('%s', async (_name, source, allDay, halfDay, days) => {
    const events = await formatQuadrantEvents({ one: source })
    expect(events[0]).toMatchObject({ halfDay })
    expect(events[0].allDay).toBe(allDay)
    expect(daysOf(events)).toEqual(days)
  })
})

test.each([
  [{ request_type: 'vacation', status: 'pending', employees_id: 'me' }, 'Vacation (pending approval)'],
  [{ absence_type: 'wedding', status: 'done' }, 'Marriage of Luis Ortega'],
  [{ employees_id: 'maria' }, 'Absence of María Auxiliadora U...'],
  // Neither a code nor the word "undefined": what the backend calls it.
  [{ request_type: 'presence', title: 'Luis is in' }, 'Luis is in'],
  [{ employees_id: 'gone' }, 'Absence'],
])('%o is titled "%s"', async (more, title) => {
  const [{ title: shown }] = await formatQuadrantEvents({ one: event('09T00:00', '09T00:00', more) })
  expect(shown).toBe(title)
})

test('holidays come last with their own title, and an event without a start spoils nothing', async () => {
  const events = await formatQuadrantEvents({
    holiday: event('01T00:00', '01T00:00', {
      request_type: 'festive',
      title: 'Spring',
      employees_id: undefined,
    }),
    broken: { request_type: 'absence' },
    absence: event('09T00:00', '09T00:00'),
  })
  expect(events.map(({ _id }) => _id)).toEqual(['absence', 'holiday'])
  expect(events[1]).toMatchObject({ title: 'Spring', allDay: true, bankingHoliday: true })
})

test('a day is marked for others only, and more strongly when the user is away as well', async () => {
  const [own, others] = await formatQuadrantEvents({
    own: event('09T00:00', '09T00:00', { employees_id: 'me' }),
    others: event('09T00:00', '09T00:00'),
  })
  expect([[], [own], [others], [own, others]].map((events) => markerOf(events))).toEqual([
    undefined,
    undefined,
    'calendar-event-indicator',
    'calendar-event-indicator-filled',
  ])
})

test.each([
  [new Date(2026, 1, 10), '26-0', '8-2'],
  [new Date(2026, 10, 1), '26-9', '6-11'],
])('the grid of a month begins on a Monday before it and has each day once', (month, first, last) => {
  const days = monthGrid(month).map((day) => `${day.getDate()}-${day.getMonth()}`)
  expect([days[0], days.at(-1), new Set(days).size]).toEqual([first, last, 42])
})

test('absences of the session and holidays make one month, by their start and kind', () => {
  const day = (number: number, hour = 0) => new Date(2026, 2, number, hour)
  const entry = (request_type: string, more: object = {}) => ({
    request_type,
    request_id: request_type,
    employee_id: 'luis',
    startDate: day(9),
    endDate: day(9),
    status: 'done',
    ...more,
  })
  const calendar = {
    years: [{ year: 2026, bankingHolidays: [{ start: day(9), title: 'Spring', allDay: true }] }],
  }
  const edited = {
    _id: 'absence',
    type: 'absence',
    data: { startDate: day(5), startTime: day(1, 9), endTime: day(1, 11) },
  }
  const month = CalendarEventsConverter.absencesAndBankHolidaysToMonthCalendar(
    [entry('sickness'), entry('vacation'), entry('absence')],
    calendar,
    edited,
  )
  expect(month.map(({ title }) => title)).toEqual([
    'Absence',
    'Vacation of Luis Ortega',
    'Spring',
    'Medical leave of Luis Ortega',
  ])
  expect(month[0]).toMatchObject({ startTime: day(5, 9), endTime: day(5, 11), ownEvent: true, pending: true })
  expect(month[0]).not.toHaveProperty('allDay')
  expect(month[2].endTime).toEqual(new Date(2026, 2, 9, 23, 59, 59))
})
