import { expect, test } from 'vitest'
import { format_event } from './events'
import { in_every_zone } from './examples/zones'
import type { Parametrization, QuadrantEvent } from './types'

const worker = { _id: 'w', companies_id: 'c', employee_full_name: 'Ana Gil', tz: 'Europe/Madrid' }

test.each<[QuadrantEvent, Parametrization | null, string, string | undefined]>([
  [{}, null, 'Fichaje', undefined],
  [{ request_type: 'absence', request_subtype: 'medical_specialist' }, null, 'Ausencia', '#FB8C00'],
  [{ request_type: 'absence', request_subtype: 'wedding' }, { absenceColor: 'red' }, 'Matrimonio', 'red'],
  [
    { request_type: 'absence', request_subtype: 'personal_matter' },
    { custom_personal_matter: true },
    'Exceso de horas',
    '#9CCC65',
  ],
  [
    { request_type: 'absence', request_subtype: 'unpaid_leave' },
    { custom_unpaid_leave: true, custom_unpaid_leave_text: '' },
    'Permiso sin sueldo',
    '#FB8C00',
  ],
  [
    { request_type: 'absence', request_subtype: 'unpaid_leave' },
    { custom_unpaid_leave: true, custom_unpaid_leave_text: 'Excedencia' },
    'Excedencia',
    '#FB8C00',
  ],
])('%j with %j is named %s', (event, settings, name, color) => {
  expect(format_event(event, worker, settings)).toMatchObject({
    title: `${name} de Ana Gil`,
    employees_id: 'w',
    companies_id: 'c',
  })
  expect(event.color).toBe(color)
})

in_every_zone(() => {
  test('times are read from the local clock and placed in the event’s own zone', () => {
    const start = new Date('2024-07-10T09:05')
    const end = new Date('2024-07-10T13:30')
    const event: QuadrantEvent = { request_type: 'vacation', start, end, startTime: start, endTime: end }
    expect(format_event({ ...event }, worker)).toMatchObject({
      description: 'Vacaciones de Ana Gil 9:05 - 13:30',
      start_tz: new Date('2024-07-10T07:05Z'),
      end_tz: new Date('2024-07-10T11:30Z'),
    })
    const there = format_event({ ...event, tz: { timezone: 'America/Bogota' } }, worker)
    expect(there.start_tz).toEqual(new Date('2024-07-10T14:05Z'))
  })
})
