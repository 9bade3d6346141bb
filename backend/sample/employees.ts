/*
 * Turns one member of the roster into a complete employee record. Personal details are picked from
 * the email address, with a different suffix where two values should not go together, so a person
 * keeps the same details from one run to the next. Dates are counted from now, so that the sample
 * does not age. Workplace and schedule follow from the team, while relatives, notes, shifts and
 * documents come from their own functions and are merged in here.
 */
import { dayFrom, madrid } from '../clock.ts'
import { employeeDocuments } from '../documents/employeeDocuments.ts'
import { idOf, pick } from '../ids.ts'
import { provinces } from '../masterData/places.ts'
import type { StoredRecord } from '../store.ts'
import { companies } from './companies.ts'
import { benefitsOf } from './families.ts'
import { companyId, employeeId, settingId, workplaceId } from './ids.ts'
import { iban, nationalId, socialSecurityNumber } from './officialNumbers.ts'
import { DAYS_OF_HISTORY } from './clockings.ts'
import { personalNotesOf } from './personalNotes.ts'
import { forgetfulPeople, type Member } from './roster.ts'
import { shiftsOf } from './shifts.ts'

const streets = [
  'Calle de Alcalá',
  'Avenida de la Albufera',
  'Calle del Doctor Esquerdo',
  'Paseo de las Delicias',
]

/**
 * Built once and shared by the records of the whole quality team. The id comes from the text, so a
 * changed text is a new task.
 */
const qualityTasks = ['Muestras de la línea 2', 'Calibrar el pHmetro', 'Informe semanal de calidad'].map(
  (desc) => ({ _id: idOf(`task:${desc}`), desc }),
)

/**
 * Somebody who is on the roster of two companies gets two records with different ids, because
 * employeeId includes the company. The details picked from the address alone, such as the national
 * id and the phone, are the same in both.
 */
export function employeeRecord(member: Member, now: Date): StoredRecord {
  const { company, email, firstName, lastName, lastName2, gender } = member
  // The year lies 1 to 14 years back, so nobody is hired in the current year. In 2025 a pick of 3
  // gives 2021, and the second pick chooses September for 1 and February for 0.
  const hired = madrid(`${now.getUTCFullYear() - 1 - pick(email, 14)}-${pick(email, 2) ? '09-01' : '02-15'}`)
  const isInFactory = member.team === 'produccion' || member.team === 'calidad'
  const { workplaces } = companies[company]
  // The birthday needs no padding, as its picks stay in range: years 1964 to 2001, months 01 to
  // 09, days 10 to 19. With 130 days of history, startClockingFrom lies 129 days back, which is
  // the oldest day that clockingRecords can fill.
  return {
    _id: employeeId(company, email),
    companies_id: companyId(company),
    email,
    corporate_email: email,
    firstName,
    lastName,
    lastName2,
    gender,
    is_rrhh: member.isHumanResources,
    // The managing director does not clock, and so lands in the inbox.
    modules: member.job === 'Director general' ? { clocking: false } : undefined,
    ceaseDate: member.hasLeft ? madrid(dayFrom(now, -20)) : undefined,
    nationalId: nationalId(email),
    nifIsNotSpanish: false,
    socialSecurityNumber: socialSecurityNumber(email),
    bankAccount: iban(email),
    nationality: { code: 'ES', name: 'España' },
    birthdayDate: madrid(`${1964 + pick(`${email}:born`, 38)}-0${1 + pick(email, 9)}-1${pick(email, 10)}`),
    phone: `6${String(pick(`${email}:phone`, 100_000_000)).padStart(8, '0')}`,
    address: {
      street: `${streets[pick(email, streets.length)]}, ${1 + pick(`${email}:door`, 180)}`,
      city: 'Madrid',
      zipCode: `280${10 + pick(`${email}:zip`, 40)}`,
      state: provinces.find(({ name }) => name === 'Madrid'),
    },
    emergency_contact_name: `Familia ${lastName}`,
    emergency_contact_phone: `91${String(pick(`${email}:home`, 10_000_000)).padStart(7, '0')}`,
    pin: String(1000 + pick(`${email}:pin`, 9000)),
    positions: [{ positions: settingId(`position:${member.job}`), name: member.job }],
    ...benefitsOf(email, now),
    ...personalNotesOf(email, now),
    create_virtual_clocking: forgetfulPeople.includes(email) || undefined,
    startClockingFrom: madrid(dayFrom(now, 1 - DAYS_OF_HISTORY)),
    last_tasks: member.team === 'calidad' ? qualityTasks : undefined,
    employment_periods: [{ startDate: hired }],
    contract_data: {
      startDate: hired,
      category: member.job,
      workerplace: workplaceId(company, isInFactory ? workplaces[0] : workplaces[workplaces.length - 1]),
      schedule_id: scheduleOf(member),
      mileages_id: member.team === 'comercial' ? settingId('mileage:comercial') : undefined,
      freeDays: ['Saturday', 'Sunday'],
      working_period_hours: 40,
      working_period_unit: 'week',
    },
    contract_hours: [
      { contract_hours: { day: { regular: 8 }, week: { regular: 40 }, year: { regular: 1760 } } },
    ],
    shifts: shiftsOf(member, now),
    sequences: [],
    documents: employeeDocuments(company, email, now),
  }
}

/** The others keep the company's office hours. */
function scheduleOf({ team }: Member): string | undefined {
  // These ids must be spelled as where the schedules are defined. Undefined leaves the person
  // without a schedule of his own, and the company record names the office schedule as default.
  if (team === 'produccion' || team === 'calidad') return settingId('schedule:fabrica')
  return team === 'comercial' ? settingId('schedule:comercial') : undefined
}
