import { madrid } from '../clock.ts'
import { idOf } from '../ids.ts'

/** Holidays as "MM-DD"; a number is a day before or after Easter Sunday. */
export type Holidays = [when: string | number, title: string][]

const calendars: { name: string; parent?: string; holidays: Holidays }[] = [
  {
    name: 'España',
    holidays: [
      ['01-01', 'Año Nuevo'],
      ['01-06', 'Epifanía del Señor'],
      [-2, 'Viernes Santo'],
      ['05-01', 'Fiesta del Trabajo'],
      ['08-15', 'Asunción de la Virgen'],
      ['10-12', 'Fiesta Nacional de España'],
      ['11-01', 'Todos los Santos'],
      ['12-06', 'Día de la Constitución'],
      ['12-08', 'Inmaculada Concepción'],
      ['12-25', 'Natividad del Señor'],
    ],
  },
  {
    name: 'Comunidad de Madrid',
    parent: 'España',
    holidays: [
      [-3, 'Jueves Santo'],
      ['05-02', 'Fiesta de la Comunidad de Madrid'],
    ],
  },
  {
    name: 'Madrid',
    parent: 'Comunidad de Madrid',
    holidays: [
      ['05-15', 'San Isidro'],
      ['11-09', 'Nuestra Señora de la Almudena'],
    ],
  },
  {
    name: 'Cataluña',
    parent: 'España',
    holidays: [
      [1, 'Lunes de Pascua Florida'],
      ['06-24', 'San Juan'],
      ['09-11', 'Fiesta Nacional de Cataluña'],
      ['12-26', 'San Esteban'],
    ],
  },
  { name: 'Barcelona', parent: 'Cataluña', holidays: [['09-24', 'Nuestra Señora de la Merced']] },
]

export function publicCalendars(now: Date): Record<string, unknown>[] {
  return calendars.map(({ name, parent, holidays }) => ({
    _id: idOf(`calendar:${name}`),
    name,
    parent,
    years: yearsOf(now, holidays),
  }))
}

/** The holidays of last year, this one and the next. */
export function yearsOf(now: Date, holidays: Holidays): Record<string, unknown>[] {
  return [-1, 0, 1].map((offset) => {
    const year = now.getUTCFullYear() + offset
    return { year, bankingHolidays: holidays.map(([when, title]) => holiday(year, when, title)) }
  })
}

/** Whether it is a holiday in Madrid, where the sample companies are. */
export const isHoliday = (day: string): boolean =>
  calendars
    .filter(({ name }) => name === 'España' || name.includes('Madrid'))
    .some(({ holidays }) => holidays.some(([when]) => dayOfHoliday(Number(day.slice(0, 4)), when) === day))

const dayOfHoliday = (year: number, when: string | number) =>
  typeof when === 'string' ? `${year}-${when}` : daysFromEaster(year, when)

function holiday(year: number, when: string | number, title: string): Record<string, unknown> {
  const day = dayOfHoliday(year, when)
  return { start: madrid(day), end: madrid(day, '23:59'), allDay: true, title }
}

function daysFromEaster(year: number, days: number): string {
  const date = easterSunday(year)
  date.setUTCDate(date.getUTCDate() + days)
  return date.toISOString().slice(0, 10)
}

/** Easter Sunday by Gauss's rule, which holds from 1900 to 2099 with these constants. */
function easterSunday(year: number): Date {
  const moon = (19 * (year % 19) + 24) % 30
  const sunday = (2 * (year % 4) + 4 * (year % 7) + 6 * moon + 5) % 7
  // Twice a century the rule gives a Sunday that is a week late.
  const isLate = (moon === 29 && sunday === 6) || (moon === 28 && sunday === 6 && year % 19 > 10)
  return new Date(Date.UTC(year, 2, 22 + moon + sunday - (isLate ? 7 : 0)))
}
