import { expect, test, vi } from 'vitest'
import { get_shifts, get_shifts_metadata } from './shiftsMetadata'

vi.stubGlobal('localStorage', { getItem: () => null })
const { rootScope } = await import('@/core/rootScope')
const { ShiftsAndClockingsService } = await import('./ShiftsAndClockingsService')

const regular = { _id: 'own', type: 'regular', start: new Date(2000, 0, 1, 8), end: new Date(2000, 0, 1, 15) }
const company = {
  _id: 'company',
  parametrization: {},
  shifts: [regular, { _id: 'turns', type: 'turns' }],
  calendars: [{ _id: 'city' }, { _id: 'country' }],
  default_calendar_id: 'country',
  default_shift_id: 'turns',
  workplaces: [{ _id: 'factory', default_calendar_id: 'city', default_shift_id: 'own' }],
}
const employee = (contract_data?: object) => ({ _id: 'ana', contract_data })

test.each([
  [
    'the contract',
    { workerplace: 'factory', shift_id: 'turns', calendar_id: 'country' },
    'employee',
    'turns',
  ],
  ['the workplace', { workerplace: 'factory' }, 'workplace', 'own'],
  ['the company', undefined, 'company', 'turns'],
])('%s says what applies', (_who, contract, origin, shift) => {
  expect(get_shifts_metadata(employee(contract), company)).toMatchObject({
    calendar: { _id: origin === 'workplace' ? 'city' : 'country' },
    calendar_origin: origin,
    shift: { _id: shift },
    shift_origin: origin,
    contract_data: undefined,
    contract_data_origin: 'company',
    resolved_calendar: null,
  })
})

test('a shift that the company does not know any more becomes the usual one', () => {
  const { shift, shift_origin } = get_shifts_metadata(employee({ shift_id: 'gone' }), company)
  expect([shift.type, shift.breaks, shift_origin]).toEqual(['regular', 1, 'employee'])
})

test('every day of a regular shift is listed once, also when the clocks change', () => {
  // Summer time begins on Sunday 29 March.
  const [monday, sunday] = [new Date(2026, 2, 23, 10), new Date(2026, 2, 29)]
  const days = get_shifts(employee({ shift_id: 'own' }), company, monday, sunday)
  expect(days?.map(({ start, end }) => [start.getDate(), start.getHours(), end.getHours()])).toEqual(
    [23, 24, 25, 26, 27, 28, 29].map((day) => [day, 8, 15]),
  )
  expect(get_shifts(employee({ shift_id: 'own' }), company, sunday, monday)).toEqual([])

  Object.assign(rootScope, { company, all_people_unique: [{ _id: 'luis', profile_picture: 'luis.png' }] })
  const people = ['luis', 'new', 'turns'].map((_id) => ({
    _id,
    contract_data: { shift_id: _id === 'turns' ? 'turns' : 'own' },
  }))
  const sources = ShiftsAndClockingsService.getShiftsAsEventSources(people, undefined, monday, monday)
  expect(sources.map(({ employee_id, profile_picture }) => [employee_id, profile_picture])).toEqual([
    ['luis', 'luis.png'],
    ['new', undefined],
  ])
})
