import { dayOf, madrid, workingDay } from '../clock.ts'
import { idOf, pick } from '../ids.ts'
import { idList, part, type StoredRecord } from '../store.ts'
import { approversOf } from './approvers.ts'
import { companyId, employeeId } from './ids.ts'
import { gpsLocations } from './parametrization.ts'
import { roster, type Member } from './roster.ts'
import { samplePeople } from './samplePeople.ts'

const DAYS_BACK = 22
const daysOff = new Set(['vacation', 'sickness', 'absence'])

/** Everybody's clockings of the last weeks, without the days for which a request says that the person was away. */
export function clockingRecords(requests: StoredRecord[], now: Date): StoredRecord[] {
  const days = Array.from({ length: DAYS_BACK }, (_, index) => workingDay(now, -index))
  const today = dayOf(now)
  return roster
    .filter(({ hasLeft, job }) => !hasLeft && job !== 'Consejera')
    .flatMap((member) =>
      days
        .filter((day) => !isAway(member, day, requests) && (day !== today || hasClockedToday(member)))
        .map((day) => clocking(member, day))
        .filter(({ data }) => data.startDate < now.toISOString())
        .map((record) => withoutFuture(record, now)),
    )
}

/** People whom one signs in as have today's clocking still before them. */
function hasClockedToday({ email }: Member): boolean {
  return !samplePeople.some((person) => person.email === email)
}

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

function clocking(member: Member, day: string) {
  const { company, email } = member
  const name = `${company}:${email}:${day}`
  const minute = (first: number) => String(first + pick(`${name}:${first}`, 22)).padStart(2, '0')
  const isTypedByHand = pick(name, 17) === 0
  const isEarly = member.team === 'produccion' || member.team === 'calidad' || member.team === 'obrador'
  const location = company === 'logistica' ? gpsLocations[2] : gpsLocations[isEarly ? 0 : 1]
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
    documents: [],
    data: {
      startDate: madrid(day, `${isEarly ? '06' : '08'}:${minute(38)}`),
      stopDate: madrid(day, `${isEarly ? '15' : '18'}:${minute(0)}`) as string | undefined,
      start_location_match: match,
      stop_location_match: match,
    },
  }
}

/** Who is at work right now has not clocked out yet. */
function withoutFuture(record: ReturnType<typeof clocking>, now: Date): StoredRecord {
  const { stopDate, ...data } = record.data
  if (stopDate && stopDate <= now.toISOString()) return record
  return { ...record, data: { ...data, stop_location_match: undefined } }
}
