import { dayOf } from '../clock.ts'
import type { Call } from '../protocol/call.ts'
import { idList, part, parts, type StoredRecord } from '../store.ts'
import { inLanguage, type Words } from '../words.ts'

/** Fields that the backend works out for every request it sends. */
export const describedFields = [
  'is_own',
  'employees',
  'related_employees',
  'involved_employees',
  'escalated_employees',
  'startDate',
  'endDate',
  'shortDesc',
  'shortDesc2',
  'longDesc',
  'mobileDesc',
] as const

const kindNames: Record<string, Words> = {
  absence: ['Ausencia', 'Absence'],
  sickness: ['Baja médica', 'Sick leave'],
  vacation: ['Vacaciones', 'Vacation'],
  overtime: ['Horas extra', 'Overtime'],
  remoting: ['Teletrabajo', 'Remote work'],
  ticket: ['Gasto', 'Expense'],
  mileage: ['Kilometraje', 'Mileage'],
  allowance: ['Dieta', 'Allowance'],
  flex_payment: ['Retribución flexible', 'Flexible pay'],
  time_sheet: ['Parte de horas', 'Time sheet'],
  time_report: ['Imputación de horas', 'Time report'],
  signature: ['Firma de documento', 'Document to sign'],
  certified_delivery: ['Entrega certificada', 'Certified delivery'],
  account_change: ['Cambio de cuenta bancaria', 'Change of bank account'],
  form: ['Formulario', 'Form'],
  survey: ['Encuesta', 'Survey'],
  test: ['Examen', 'Test'],
  evaluation: ['Evaluación', 'Evaluation'],
  shift_swap: ['Cambio de turno', 'Shift swap'],
  shift_confirmation: ['Confirmación de turnos', 'Shift confirmation'],
  clocking: ['Fichaje', 'Clocking'],
  question_and_answer: ['Pregunta a RR. HH.', 'Question to HR'],
  suggestion: ['Sugerencia', 'Suggestion'],
  change_manager: ['Cambio de responsable', 'Change of manager'],
  custom_vek: ['Viaje-Cliente-Administración-Otros', 'Travel-Customer-Administration-Other'],
}

/** The request with its people, list dates and list texts, as the caller gets it. */
export function describeRequest(request: StoredRecord, call: Call, mine: string[]): StoredRecord {
  const { state, account } = call
  const data = part(request, 'data')
  const people = (field: string) =>
    idList(request[field]).flatMap((id) => state.store.find('employees', id) ?? [])
  const owners = people('employees_id')
  const start = String(data.startDate ?? request.start ?? parts(request, 'bpm_history')[0]?.ts ?? '')
  const end = String(data.endDate ?? request.end ?? start)
  const kind = kindNames[String(request.subtype)] ?? kindNames[String(request.type)]
  const name = kind ? inLanguage(kind, account.language) : String(request.type)
  const amount = typeof data.amount === 'number' ? `${data.amount.toFixed(2)} €` : undefined
  const owner = owners.map(({ firstName, lastName }) => `${String(firstName)} ${String(lastName)}`).join(', ')
  const detail = amount ?? period(start, end)
  return {
    ...request,
    is_own: idList(request.employees_id).some((id) => mine.includes(id)),
    employees: Array.isArray(request.employees_id) ? owners : owners[0],
    related_employees: people('related_employees_id'),
    involved_employees: people('involved_employees_id'),
    escalated_employees: people('escalated_employees_id'),
    startDate: start || undefined,
    endDate: end || undefined,
    shortDesc: name,
    shortDesc2: detail,
    longDesc: [name, owner, detail].filter(Boolean).join(' · '),
    mobileDesc: [owner, detail].filter(Boolean).join(' · '),
  }
}

function period(start: string, end: string): string {
  if (!start) return ''
  const [first, last] = [start, end].map((instant) => dayOf(instant).split('-').reverse().join('/'))
  return first === last ? first : `${first} - ${last}`
}
