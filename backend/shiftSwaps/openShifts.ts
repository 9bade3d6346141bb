/*
 * Generates the open shifts of two companies for the 28 days after today. For each company and day
 * offset, shiftsOn picks the patterns that apply, and each pattern becomes a record whose id comes
 * from company, day and starting time. The same day therefore gives the same ids again, as long as
 * no two patterns of a company start at the same time.
 */
import { dayFrom, isWeekend, madrid } from '../clock.ts'
import { idOf } from '../ids.ts'
import { companyId } from '../sample/ids.ts'
import type { CompanyKey } from '../sample/roster.ts'
import type { StoredRecord } from '../store.ts'

const warehouse = [
  { name: 'Refuerzo de mañana', from: '06:00', to: '14:00' },
  { name: 'Refuerzo de tarde', from: '14:00', to: '22:00' },
]
const factory = [{ name: 'Inventario de domingo', from: '09:00', to: '13:00' }]

function shiftsOn(day: string, company: CompanyKey, offset: number) {
  // Noon in UTC, read back in UTC, gives the weekday of the written date whatever the time zone of
  // the machine.
  const isSunday = new Date(`${day}T12:00Z`).getUTCDay() === 0
  // The warehouse needs help on working days at an even offset: a Tuesday two days ahead gets both
  // shifts, the Wednesday after it none.
  if (company === 'logistica') return isWeekend(day) || offset % 2 ? [] : warehouse
  return isSunday ? factory : []
}

/** Shifts of the weeks to come that still need somebody. */
export function openShiftRecords(now: Date): StoredRecord[] {
  return (['miravalle', 'logistica'] as const).flatMap((company) =>
    Array.from({ length: 28 }, (_, index) => index + 1).flatMap((offset) => {
      const day = dayFrom(now, offset)
      return shiftsOn(day, company, offset).map(({ name, from, to }) => ({
        _id: idOf(`open shift:${company}:${day}:${from}`),
        companies_id: companyId(company),
        name,
        start: madrid(day, from),
        end: madrid(day, to),
        tz: 'Europe/Madrid',
        breaks: [],
      }))
    }),
  )
}
