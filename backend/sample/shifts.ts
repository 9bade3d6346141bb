/*
 * Plans shifts for one member, depending on the team. Warehouse people get a shift on each weekday
 * of a span around now, with a turn that changes weekly; calidad and produccion get two Saturdays
 * of stocktaking, and other teams get none.
 */
import { dayFrom, isWeekend, madrid } from '../clock.ts'
import { idOf, pick } from '../ids.ts'
import { settingId } from './ids.ts'
import type { Member } from './roster.ts'

/**
 * The order is the order of rotation: M, then T, then N, then M again.
 */
const shifts = [
  { code: 'M', name: 'Mañana', from: '06:00', to: '14:00', color: '#E9B44C' },
  { code: 'T', name: 'Tarde', from: '14:00', to: '22:00', color: '#4F8FBF' },
  { code: 'N', name: 'Noche', from: '22:00', to: '06:00', color: '#4A4E69' },
]

/** The warehouse works in weekly turns, planned from last week to the end of the next month. */
export function shiftsOf({ team, email }: Member, now: Date): Record<string, unknown>[] {
  if (team === 'calidad' || team === 'produccion') return stocktaking(email, now)
  if (team !== 'almacen') return []
  // Offsets run from -7 to 30.
  return Array.from({ length: 38 }, (_, index) => index - 7).flatMap((offset) => {
    const day = dayFrom(now, offset)
    if (isWeekend(day)) return []
    // pick gives each person a starting turn and the week number moves it on by one, so colleagues
    // can work different turns in the same week.
    const { from, to, ...shift } = shifts[(weekNumber(day) + pick(email, 3)) % shifts.length]
    // An end earlier than its start, as in 22:00 to 06:00, falls on the next day.
    return {
      ...shift,
      _id: idOf(`shift:${email}:${day}`),
      start: madrid(day, from),
      end: madrid(to < from ? dayFrom(new Date(`${day}T12:00:00Z`), 1) : day, to),
      tz: 'Europe/Madrid',
      overwrite: true,
      location: settingId('gps:almacen'),
      breaks: [{ duration: 20, omit_break: true }],
    }
  })
}

/** The factory's people count the stock on two Saturdays to come. */
function stocktaking(email: string, now: Date): Record<string, unknown>[] {
  // Fifteen days in a row hold at least two Saturdays, sometimes three, hence the slice.
  const saturdays = Array.from({ length: 15 }, (_, index) => dayFrom(now, index + 1)).filter(isSaturday)
  return saturdays.slice(0, 2).map((day) => ({
    _id: idOf(`shift:${email}:${day}`),
    name: 'Inventario',
    code: 'INV',
    color: '#7B6D8D',
    start: madrid(day, '08:00'),
    end: madrid(day, '13:30'),
    tz: 'Europe/Madrid',
    location: settingId('gps:almacen'),
    position: settingId('position:recuento'),
    skills: [settingId('skill:carretilla'), settingId('skill:lectores')],
    project: 'Inventario anual',
    description: 'Trae el chaleco y el lector de códigos.',
    breaks: [{ duration: 15, start: madrid(day, '10:30'), end: madrid(day, '10:45'), omit_break: true }],
  }))
}

const isSaturday = (day: string) => new Date(`${day}T12:00:00Z`).getUTCDay() === 6

/** Weeks since a Monday long ago: only its change from one week to the next counts. */
function weekNumber(day: string): number {
  // The reference is a Monday, so the number changes between Sunday and Monday.
  return Math.floor((Date.parse(`${day}T12:00:00Z`) - Date.parse('2020-01-06T00:00:00Z')) / (7 * 86_400_000))
}
