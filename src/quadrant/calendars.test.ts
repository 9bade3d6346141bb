import { expect, test } from 'vitest'
import { resolve_calendar } from './calendars'
import type { Calendar } from './types'

/** A calendar with holidays such as "01-06" in 2024. */
const calendar = (name: string, days: string[], more: Calendar = {}): Calendar => ({
  _id: name,
  name,
  years: [{ year: 2024, bankingHolidays: days.map((day) => ({ start: new Date(`2024-${day}T00:00`) })) }],
  ...more,
})

/** Each holiday as its day and the calendar it comes from. */
const holidays = ({ years = [] }: Calendar) =>
  years.flatMap(({ bankingHolidays }) =>
    bankingHolidays.map(
      ({ start, source }) => `${new Date(start).toLocaleDateString('sv').slice(5)} ${source}`,
    ),
  )

test('own holidays stand before those of company calendars, parent and grandparent', () => {
  const spain = calendar('España', ['01-01', '01-06', '10-12'])
  const madrid = calendar('Madrid', ['01-06', '05-02'], { parent: 'España' })
  const plant = calendar('Planta', ['05-02', '06-24'], { isCompanyCalendar: true })
  const office = calendar('Oficina', ['01-06'], { parent: 'Madrid', companyCalendars: ['Planta'] })
  const company = { calendars: [office, plant] }

  expect(resolve_calendar(office, [spain, madrid], company)).toBe(office)
  // What the calendar holds when its parent is merged counts as its own from then on.
  const expected = ['01-06 Oficina', '05-02 Oficina', '06-24 Oficina', '01-01 España', '10-12 España']
  expect(holidays(office)).toEqual(expected)
  expect(office.resolved).toBe(true)

  // Resolving again brings nothing twice.
  resolve_calendar(office, [spain, madrid], company)
  expect(holidays(office)).toHaveLength(5)
})

test('a calendar without relations stays as it is', () => {
  const alone = calendar('Solo', ['01-06'], { parent: 'Nowhere' })
  const before = structuredClone(alone)
  expect(resolve_calendar(alone, [], { calendars: [] })).toEqual(before)
})

test('a year that only the parent has is taken over', () => {
  const parent = calendar('España', ['01-01'])
  const child: Calendar = { name: 'Oficina', parent: 'España' }
  expect(holidays(resolve_calendar(child, [parent]))).toEqual(['01-01 España'])
})

test('a calendar that several list is taken in by the first only, when it lists others itself', () => {
  const inner = calendar('Inner', ['03-19'], { isCompanyCalendar: true })
  const outer = calendar('Outer', ['05-15'], { isCompanyCalendar: true, companyCalendars: ['Inner'] })
  const [first, second] = ['A', 'B'].map((name) => calendar(name, [], { companyCalendars: ['Outer'] }))
  const company = { calendars: [first, second, inner, outer] }
  expect(holidays(resolve_calendar(first, [], company))).toEqual(['05-15 Outer', '03-19 Inner'])
  expect(holidays(resolve_calendar(second, [], company))).toEqual([])
})

test.each([
  ['itself', 'A', 'A'],
  ['its grandparent', 'B', 'A'],
])('a calendar that is %s ends the chain and keeps the holidays met', (_, parent_of_a, parent_of_b) => {
  const a = calendar('A', ['01-06'], { parent: parent_of_a })
  const b = calendar('B', ['05-02'], { parent: parent_of_b })
  const child = calendar('C', ['12-24'], { parent: 'A' })
  const found = holidays(resolve_calendar(child, [a, b]))
  expect(found).toEqual(['12-24 C', '01-06 A', ...(parent_of_a === 'B' ? ['05-02 B'] : [])])
})

test('a company calendar may bear the name of its public parent', () => {
  const parent = calendar('Madrid', ['05-02'])
  const own = calendar('Madrid', ['05-15'], { parent: 'Madrid' })
  expect(holidays(resolve_calendar(own, [parent]))).toEqual(['05-15 Madrid', '05-02 Madrid'])
})
