import { dayFrom, madrid } from '../clock.ts'
import { idOf, pick } from '../ids.ts'
import { provinces } from '../masterData/places.ts'
import type { StoredRecord } from '../store.ts'
import { companies } from './companies.ts'
import { benefitsOf } from './families.ts'
import { companyId, employeeId, settingId, workplaceId } from './ids.ts'
import { iban, nationalId, socialSecurityNumber } from './officialNumbers.ts'
import { DAYS_OF_HISTORY } from './clockings.ts'
import { forgetfulPeople, type Member } from './roster.ts'
import { shiftsOf } from './shifts.ts'

const streets = [
  'Calle de Alcalá',
  'Avenida de la Albufera',
  'Calle del Doctor Esquerdo',
  'Paseo de las Delicias',
]

const qualityTasks = ['Muestras de la línea 2', 'Calibrar el pHmetro', 'Informe semanal de calidad'].map(
  (desc) => ({ _id: idOf(`task:${desc}`), desc }),
)

export function employeeRecord(member: Member, now: Date): StoredRecord {
  const { company, email, firstName, lastName, lastName2, gender } = member
  const hired = madrid(`${now.getUTCFullYear() - 1 - pick(email, 14)}-${pick(email, 2) ? '09-01' : '02-15'}`)
  const isInFactory = member.team === 'produccion' || member.team === 'calidad'
  const { workplaces } = companies[company]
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
    documents: documentsOf(member, now),
  }
}

/** The others keep the company's office hours. */
function scheduleOf({ team }: Member): string | undefined {
  if (team === 'produccion' || team === 'calidad') return settingId('schedule:fabrica')
  return team === 'comercial' ? settingId('schedule:comercial') : undefined
}

function documentsOf({ company, email }: Member, now: Date): Record<string, unknown>[] {
  const document = (type: string, name: string, date: string, subject?: string) => ({
    type,
    name,
    subject,
    date,
    hmac: idOf(`file:${company}:${email}:${name}`),
  })
  const year = now.getUTCFullYear()
  return [
    document('profile_picture', 'foto.png', madrid(`${year - 1}-01-10`)),
    ...lastMonths(now, 14).map((month) => document('payroll', `nomina_${month}.pdf`, madrid(`${month}-28`))),
    document('withholding_certificate', `retenciones_${year - 1}.pdf`, madrid(`${year}-01-31`)),
    document('contract', 'contrato.pdf', madrid(`${year - 1}-02-15`), 'Contrato indefinido'),
    document('prl_training', 'prevencion.pdf', madrid(`${year - 1}-03-04`), 'Riesgos del puesto'),
    document('prl_medical_check', 'aptitud.pdf', madrid(`${year - 1}-05-20`)),
    document(
      'training_certificate',
      'manipulador.pdf',
      madrid(`${year - 1}-11-12`),
      'Manipulación de alimentos',
    ),
    document('certificate', 'certificado_de_empresa.pdf', madrid(`${year - 1}-12-02`)),
    // Not signed yet, so it can be chosen for that.
    document('signed_document', 'horario.pdf', madrid(`${year - 1}-12-09`), 'Acuerdo de horario'),
  ]
}

/** The months before this one as "2026-03", the latest first. */
function lastMonths(now: Date, count: number): string[] {
  return Array.from({ length: count }, (_, index) =>
    new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - 1 - index, 1)).toISOString().slice(0, 7),
  )
}
