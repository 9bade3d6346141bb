import { afterEach, expect, test } from 'vitest'
import { lastDayToTake } from './personalMatterHours'
import { vacationRows, type VacationFigures } from './vacationFigures'

const texts = (figures: VacationFigures, settings = {}) =>
  vacationRows(figures, settings, (key) => key.replace('vacation-profile-data.', ''))
    .filter(({ id }) => id)
    .map(({ id, strongDesc }) => `${id}: ${strongDesc}`)

const figures: VacationFigures = { days_count: 22, pending_today: 2.5, pending_eoy: 2.456 }

test('days are rounded to whole ones for today only, and not where fractions can be taken', () => {
  expect(texts(figures)).toEqual([
    'days: 22 working-days',
    'vacations_now: 3.00 days',
    'vacations_end_of_year: 2.46 days',
  ])
  expect(texts({ ...figures, allow_vacation_fraction: true })).toContain('vacations_now: 2.50 days')
})

test('what the backend does not know or the company hides is left out', () => {
  const hidden = { hide_vacation_available_days_today: true, hide_vacation_available_end_year: true }
  const expiring = { days_count: 30, is_natural: true, spend_before: { day: 31, month: 0 } }
  expect(texts(expiring, hidden)).toEqual(['days: 30 calendar-days', 'expiry: before 31/1'])
  expect(texts({})).toEqual([
    'days: no-holiday-policy-defined',
    'vacations_now: 0.00 days',
    'vacations_end_of_year: - days',
  ])
})

test.each([
  ['2026-03-15T09:00:00', '2026-03-15'],
  ['2027-03-15T09:00:00', '2026-12-31'],
  [undefined, '2026-12-31'],
])('with a contract until %s, hours can be taken until %s', (endDate, day) => {
  const employee = { _id: 'e1', contract_data: { endDate } }
  expect(lastDayToTake(employee, new Date(2026, 1, 1))).toEqual(new Date(`${day}T23:59:59.999`))
})

const zone = process.env.TZ
afterEach(() => void (process.env.TZ = zone))

test('the last day of a contract, stored as midnight in Greenwich, is the same day west of it', () => {
  process.env.TZ = 'America/Bogota'
  const employee = { _id: 'e1', contract_data: { endDate: '2026-03-15T00:00:00.000Z' } }
  expect(lastDayToTake(employee, new Date(2026, 1, 1)).getDate()).toBe(15)
})
