import { dayFrom, dayOf, isWeekend, madrid } from '../clock.ts'
import { idOf, pick } from '../ids.ts'
import { isHoliday } from '../masterData/publicCalendars.ts'
import { idList, part, type StoredRecord } from '../store.ts'
import { approversOf } from './approvers.ts'
import { companyId, employeeId } from './ids.ts'
import { gpsLocations } from './parametrization.ts'
import { forgetfulPeople, roster, type Member } from './roster.ts'
import { samplePeople } from './samplePeople.ts'

const DAYS_BACK = 22
/** Whom one signs in as also has a history to look back on. */
export const DAYS_OF_HISTORY = 130
const daysOff = new Set(['vacation', 'sickness', 'absence'])

/** Everybody's clockings of the last weeks, without the days for which a request says that the person was away. */
export function clockingRecords(requests: StoredRecord[], now: Date): StoredRecord[] {
  const days = Array.from({ length: DAYS_OF_HISTORY }, (_, index) => dayFrom(now, -index)).filter(
    (day) => !isWeekend(day),
  )
  const holidays = new Set(days.filter(isHoliday))
  const today = dayOf(now)
  return roster
    .filter(({ hasLeft, job }) => !hasLeft && job !== 'Consejera')
    .flatMap((member) =>
      (isSignedInAs(member) ? days : days.slice(0, DAYS_BACK))
        .filter((day) => !hasForgotten(member, days.indexOf(day)))
        // The warehouse has its shifts also on holidays.
        .filter((day) => !holidays.has(day) || member.team === 'almacen')
        .filter((day) => !isAway(member, day, requests) && (day !== today || hasClockedToday(member)))
        .map((day) => clocking(member, day))
        .filter(({ data }) => data.startDate < now.toISOString())
        .map((record) => withoutFuture(record, now)),
    )
}

/** People whom one signs in as have today's clocking still before them. */
const hasClockedToday = (member: Member): boolean => !isSignedInAs(member)

const isSignedInAs = ({ email }: Member): boolean => samplePeople.some((person) => person.email === email)

/** Two days without a clocking, which are then proposed to him. */
const hasForgotten = ({ email }: Member, daysAgo: number): boolean =>
  forgetfulPeople.includes(email) && (daysAgo === 3 || daysAgo === 8)

function isAway({ company, email }: Member, day: string, requests: StoredRecord[]): boolean {
  const id = employeeId(company, email)
  return requests.some((request) => {
    const { startDate, endDate } = part(request, 'data')
    const isWholeDays = typeof startDate === 'string' && typeof endDate === 'string'
    return (
      isWholeDays &&
      daysOff.has(String(request.type)) &&
      request.status !== 'rejected' &&
      idList(request.employees_id).includes(id) &&
      dayOf(startDate) <= day &&
      day <= dayOf(endDate)
    )
  })
}

/** A day of somebody at work. */
export function clocking(member: Member, day: string) {
  const { company, email } = member
  const name = `${company}:${email}:${day}`
  const minute = (first: number) => String(first + pick(`${name}:${first}`, 22)).padStart(2, '0')
  const isTypedByHand = pick(name, 17) === 0
  const isEarly = member.team === 'produccion' || member.team === 'calidad' || member.team === 'obrador'
  const location = company === 'logistica' ? gpsLocations[2] : gpsLocations[isEarly ? 0 : 1]
  /** The kiosk stands at the factory's gate and takes a photo. */
  const isAtKiosk = isEarly && !isTypedByHand && company === 'miravalle' && pick(`${name}:kiosk`, 5) === 0
  const position = isTypedByHand ? undefined : location.coords
  const match =
    company === 'aldebaran' || isTypedByHand ? undefined : { ...location, distance: pick(name, 90) }
  return {
    _id: idOf(`clocking:${name}`),
    type: 'clocking',
    subtype: isTypedByHand ? 'manual' : 'auto',
    status: isTypedByHand ? 'pending' : 'done',
    companies_id: companyId(company),
    employees_id: employeeId(company, email),
    related_employees_id: approversOf(member),
    documents: isAtKiosk ? [kioskPhoto(name, 'entrada'), kioskPhoto(name, 'salida')] : [],
    data: {
      startDate: madrid(day, `${isEarly ? '06' : '08'}:${minute(38)}`),
      stopDate: madrid(day, `${isEarly ? '15' : '18'}:${minute(0)}`) as string | undefined,
      start_location: position && { lat: position.lat + 0.0004, lon: position.lon - 0.0003 },
      stop_location: position && { lat: position.lat - 0.0002, lon: position.lon + 0.0005 },
      start_location_match: match,
      stop_location_match: match,
      startKiosk: isAtKiosk || undefined,
      stopKiosk: isAtKiosk || undefined,
    },
  }
}

const kioskPhoto = (clocking: string, end: string) => ({
  type: 'clocking_photo',
  name: `${end}.png`,
  hmac: idOf(`file:${clocking}:${end}`),
})

/** Who is at work right now has not clocked out yet. */
function withoutFuture(record: ReturnType<typeof clocking>, now: Date): StoredRecord {
  const { stopDate, ...data } = record.data
  if (stopDate && stopDate <= now.toISOString()) return record
  return { ...record, data: { ...data, stop_location: undefined, stop_location_match: undefined } }
}
