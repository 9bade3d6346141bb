import { beforeAll, expect, test, vi } from 'vitest'
import { account, at, schedule, time } from '@/quadrant/examples/office'
import { in_every_zone } from '@/quadrant/examples/zones'
import type { DayDescriptor } from '@/quadrant/types'
import type { ScheduleEntry } from './ScheduleEvent'

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })

const { provideCatalogue } = await import('@/l10n/catalogues')
const { applyLanguage } = await import('@/l10n/translator')
const { default: english } = await import('@/l10n/catalogues/en.json')
const { convertSchedulesToEvents } = await import('./ScheduleEvent')
const { breakTexts, displayStartTimeText, scheduleDetails } = await import('./dayDetail')
const { scheduleWeek } = await import('./scheduleWeek')
const { decimalToTimeString } = await import('./scheduleTexts')
const { weekTitle } = await import('./weekTitle')

beforeAll(async () => {
  provideCatalogue('en', english)
  provideCatalogue('es', {})
  await applyLanguage('en')
})

test.each([
  [8, '8h'],
  [8.5, '8h 30m'],
  [0.75, ' 45m'],
  [0, ''],
  // Seven hours and ten minutes, as they come out of a subtraction.
  [8 - 50 / 60, '7h 10m'],
  [7.9999, '7h 59m'],
])('%s hours are "%s"', (hours, text) => expect(decimalToTimeString(hours)).toBe(text))

const settings = {
  gps_locations: [
    { _id: 'a', name: 'Almacén', coords: { lat: 40.4, lon: -3.5 } },
    { _id: 'b', name: 'Oficina' },
  ],
}
const hour = [{ duration: 60 }]
const day = (start: string, end: string, more: object = {}): DayDescriptor => ({
  start: time(start),
  end: time(end),
  ...more,
})
const flexible = { flex_start: time('07:00'), flex_end: time('16:00'), breaks: hour }

test.each<[string, Partial<ScheduleEntry>]>([
  ['Turno', { name: 'Turno', day: day('09:00', '17:00') }],
  ['Trabajo', { day: day('09:00', '17:00') }],
  ['8h horario flexible total', { total_flex: true, day: day('09:00', '18:00', { breaks: hour }) }],
  ['8h entre 07:00h y 18:00h', { day: day('09:00', '18:00', flexible) }],
  // The night goes on after midnight.
  ['8h horario flexible total', { total_flex: true, day: day('22:00', '06:00') }],
  ['Turno (Almacén)', { name: 'Turno', day: day('09:00', '17:00', { locations_id: ['gone', 'a'] }) }],
  ['Turno (Varias loc.)', { name: 'Turno', day: day('09:00', '17:00', { locations_id: ['a', 'b'] }) }],
  ['x'.repeat(44), { name: 'x'.repeat(44) }],
  [`${'x'.repeat(43)}...`, { name: 'x'.repeat(45) }],
])('a schedule is titled "%s"', (title, entry) => {
  const [event] = convertSchedulesToEvents([{ date: at('2026-03-04'), ...entry }], { settings })
  expect(event.title).toBe(title)
  expect(event.original_title).toBe(title.endsWith('...') ? entry.name : undefined)
})

in_every_zone(() => {
  // The clocks of most of Europe change on the Sunday of this week.
  const example = () => ({
    company: {
      schedules: [schedule({ start: time('09:00'), end: time('18:00'), breaks: [{ duration: 60 }] })],
      calendars: [
        {
          _id: 'calendar',
          years: [
            {
              year: 2024,
              bankingHolidays: [{ start: at('2024-03-29'), title: 'Good Friday', allDay: true }],
            },
          ],
        },
      ],
    },
    employee: {
      shifts: [{ _id: 'night', start: at('2024-03-31 22:00'), end: at('2024-04-01 06:00'), overwrite: true }],
      absences: [
        { request_type: 'vacation', startDate: at('2024-03-26'), endDate: at('2024-03-27'), status: 'done' },
        {
          request_type: 'absence',
          startDate: at('2024-03-25'),
          endDate: at('2024-03-25'),
          startTime: at('2024-03-25 10:00'),
          endTime: at('2024-03-25 12:00'),
          status: 'done',
        },
      ],
    },
    from: '2024-03-25',
    to: '2024-03-31',
  })

  test('each day of a week has its own plans, by the clock', () => {
    const { worker } = account(example())
    const dates = Array.from({ length: 7 }, (_, index) => new Date(2024, 2, 25 + index, 12))
    const clock = (date: Date) => date.toTimeString().slice(0, 5)
    const week = scheduleWeek(dates, worker.days).map(({ date, events }) =>
      events.map(({ startTime, endTime, allDay, title }) => {
        expect(startTime.toDateString()).toBe(date.toDateString())
        return allDay ? title : `${clock(startTime)}-${clock(endTime)}`
      }),
    )
    expect(week).toEqual([
      ['09:00-18:00', '10:00-12:00'],
      ['Vacaciones de Ana Ruiz'],
      ['Vacaciones de Ana Ruiz'],
      ['09:00-18:00'],
      ['Good Friday'],
      [],
      ['22:00-06:00'],
    ])
    // The account remembers its records.
    expect(worker.days['20240325'].schedules[0].day).not.toHaveProperty('location')
  })
})

test('what is shown of a schedule is up to the company', () => {
  const schedule = { location: 'a', position: 'p', skills: ['s', 'gone'], project: 'P', description: 'Notes' }
  const names = {
    positions: [{ _id: 'p', name: 'Cook' }],
    skills: [{ values: [{ _id: 's', name: 'Grill' }] }],
  }
  const shown = (more: object) => scheduleDetails(schedule, { ...settings, ...names, ...more })
  expect(shown({})).toEqual({
    project: 'P',
    description: 'Notes',
    location: 'Almacén',
    coords: { lat: 40.4, lon: -3.5 },
  })
  const other = { hide_schedule_location: false, hide_schedule_project: true, show_schedule_skills: true }
  expect(shown({ ...other, show_schedule_position: 'yes' })).toEqual({
    description: 'Notes',
    skills: 'Grill, ',
  })
  expect(shown({ show_schedule_position: true }).position).toBe('Cook')
  // Without a position on the map there is none to open.
  expect(scheduleDetails({ location: 'b' }, settings)).toEqual({ location: 'Oficina', coords: undefined })
  expect(scheduleDetails({ locations_id: ['gone'] }, settings).place).toBe('Localización')
})

test('hours and breaks in words', () => {
  const breaks = [{ duration: 30, start: time('13:00'), end: time('13:30') }, { duration: 15 }]
  expect(breakTexts({ breaks })).toEqual(['30m between 13:00 and 13:30', '15m'])
  expect(displayStartTimeText({ start: time('09:00'), flex_start: time('07:00') })).toBe(
    'between 07:00 and 09:00',
  )
  expect(displayStartTimeText({})).toBe('--:--')
})

test.each([
  ['2024-01-08', 'This week'],
  ['2024-01-01', 'Last week'],
  ['2024-01-29', 'In three weeks'],
  ['2024-02-05', '1st week of Feb'],
  ['2024-02-12', '2nd week of Feb'],
  // The clocks have changed meanwhile.
  ['2024-04-01', '1st week of Apr'],
])('the week from %s is "%s"', (monday, title) => {
  expect(weekTitle(at(monday), at('2024-01-08'))).toBe(title)
})
