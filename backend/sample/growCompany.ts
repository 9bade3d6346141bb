/*
 * Enlarges the first sample company in a store that already holds it. It counts the people
 * present, makes up the missing ones, saves their employee records, then their vacations and
 * clockings, and at last appends their teams to the company. Names and addresses follow from a
 * running number, so a later call with a higher target continues the numbering instead of hiring
 * the same people again.
 */
import { dayFrom, madrid } from '../clock.ts'
import { idOf, pick } from '../ids.ts'
import { parts, type Store, type StoredRecord } from '../store.ts'
import { clocking } from './clockings.ts'
import { employeeRecord } from './employees.ts'
import { companyId, employeeId } from './ids.ts'
import type { Member } from './roster.ts'

const women = [
  'Adriana',
  'Beatriz',
  'Catalina',
  'Dolores',
  'Esther',
  'Gloria',
  'Inmaculada',
  'Lorena',
  'Pilar',
]
const men = ['Alberto', 'Bruno', 'César', 'Emilio', 'Felipe', 'Guillermo', 'Ignacio', 'Lorenzo', 'Rodrigo']
const surnames = [
  ...['Abad', 'Benítez', 'Caballero', 'Domínguez', 'Escudero', 'Fajardo', 'Garrido', 'Hidalgo', 'Izquierdo'],
  ...[
    'Jurado',
    'Lorenzo',
    'Manzano',
    'Navas',
    'Olmedo',
    'Palacios',
    'Quintana',
    'Redondo',
    'Sanabria',
    'Trujillo',
  ],
]
/**
 * Counts the leader too, so a full team has 24 other people.
 */
const TEAM_SIZE = 25

/**
 * Hires people for the first sample company until it has this many, in teams that the new people lead. They have been at
 * work on each of the last days, and each has a week of vacation before him.
 */
export function growCompany(store: Store, people: number, now: Date, daysAtWork = 0): void {
  const _id = companyId('miravalle')
  const company = store.find('companies', _id)
  if (!company) throw new Error('The sample company is missing')
  const present = store.list('employees').filter(({ companies_id }) => companies_id === _id).length
  // With 40 present and 100 wanted, this makes numbers 40 to 99. If there are already enough, the
  // list is empty and nothing is added.
  const hired = Array.from({ length: Math.max(0, people - present) }, (_, index) =>
    newMember(present + index),
  )
  const ids = hired.map((member) => {
    const record = employeeRecord(member, now)
    // The round trip through JSON drops fields that are undefined and gives the record its own
    // copy of shared objects.
    return store.save('employees', JSON.parse(JSON.stringify(record)) as typeof record)._id
  })
  // Begins with yesterday and goes back without skipping weekends. With the default of 0 there are
  // no clockings.
  const days = Array.from({ length: daysAtWork }, (_, index) => dayFrom(now, -1 - index))
  for (const [index, member] of hired.entries()) {
    // Spreads the vacations over the next 60 days, each five days long. Index 0 is away on days 1
    // to 5 from now, index 59 on days 60 to 64, and index 60 starts again at day 1.
    store.save('requests', vacation(member, dayFrom(now, 1 + (index % 60)), dayFrom(now, 5 + (index % 60))))
    for (const day of days) store.save('requests', clocking(member, day))
  }
  // For 60 new people this gives teams of 25, 25 and 10. The id contains the number present
  // before, so teams of a later call do not take the ids of earlier ones, though their names start
  // again at 1.
  const teams = Array.from({ length: Math.ceil(ids.length / TEAM_SIZE) }, (_, index) => {
    const [leader, ...members] = ids.slice(index * TEAM_SIZE, (index + 1) * TEAM_SIZE)
    return {
      _id: idOf(`team:grown:${present + index}`),
      name: `Equipo ${index + 1}`,
      last_related_employees_id: [leader],
      last_involved_employees_id: members,
    }
  })
  // Keeps the existing teams and puts the new ones behind them.
  store.save('companies', { ...company, teams: [...parts(company, 'teams'), ...teams] })
}

const vacation = (member: Member, first: string, last: string): StoredRecord => ({
  _id: idOf(`vacation:${member.email}:${first}`),
  type: 'vacation',
  status: 'done',
  companies_id: companyId('miravalle'),
  employees_id: employeeId('miravalle', member.email),
  data: { startDate: madrid(first), endDate: madrid(last) },
})

/**
 * Has no team, so employeeRecord gives the last workplace and no schedule of his own, and
 * clockings name no approver. The number alone decides everything: even ones are women, and the
 * salt lets the two surnames be picked separately.
 */
function newMember(number: number): Member {
  const isWoman = number % 2 === 0
  const from = (list: string[], salt: string) => list[pick(`${number}:${salt}`, list.length)]
  return {
    email: `persona.${number}@miravalle.example`,
    company: 'miravalle',
    firstName: from(isWoman ? women : men, 'first'),
    lastName: from(surnames, 'last'),
    lastName2: from(surnames, 'last2'),
    gender: isWoman ? 'woman' : 'man',
    job: 'Operario de línea',
  }
}
