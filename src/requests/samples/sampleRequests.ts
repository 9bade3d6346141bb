import { appStore } from '@/core/appStore'
import type { CodeRow, Request, RequestComment } from '@/core/types'
import { samplePeople } from '@/widgets/samples/samplePeople'
import type { ShiftConfirmationEntry } from '../newer/shiftConfirmation'
import { newRequestTemplate } from '../rules/newRequestTemplate'

const rows = (codes: Record<string, string>): CodeRow[] =>
  Object.entries(codes).map(([code, name]) => ({ code, name }))

/** What the forms read of the session. */
export function fillSession(): void {
  const { company, mastertables } = appStore.state
  const expenses = rows({
    meal_expense: 'Comida',
    taxi_expense: 'Taxi',
    gift: 'Regalos a clientes y muestras',
  })
  appStore.actions.setExpenseCategories(expenses)
  appStore.actions.setCoinTypes(rows({ EUR: 'Euro', GBP: 'Libra esterlina' }))
  appStore.actions.setRelationshipTypes(rows({ father_mother: 'Padre/Madre', child: 'Hijo/Hija' }))
  appStore.actions.setStates(rows({ 28: 'Madrid', 41: 'Sevilla' }))
  appStore.actions.setAllPeopleUnique(samplePeople(50))
  appStore.actions.setEmail('ana@empresa.example')
  appStore.actions.setMasterTables({
    ...mastertables,
    expense_codes: expenses,
    sickness_leave_codes: rows({ common_sickness: 'Enfermedad común', maternity_leave: 'Maternidad' }),
    absence_types_codes: rows({ family_death: 'Fallecimiento de un familiar', wedding: 'Matrimonio' }),
    process_definitions: [
      {
        name: 'change_manager',
        action_labels: [
          { name: 'create', label: 'Creada' },
          { name: 'close', label: 'Aprobada' },
        ],
      },
    ],
  })
  appStore.actions.setCompany({
    ...company,
    projects: Array.from({ length: 300 }, (_, index) => ({
      _id: `p${index}`,
      accountProject: `P-${index}`,
      description: `Proyecto ${index}`,
    })),
    parametrization: {
      ...company.parametrization,
      expense_report: true,
      gps_locations: [{ _id: 'm', name: 'Madrid' }],
      locations: [
        { _id: 'es', description: 'Territorio nacional', amount_lunch: 11.2, amount_overnight: 53.34 },
        { _id: 'eu', description: 'Europa', amount_lunch: 26, amount_overnight: 91.35 },
      ],
    },
  })
}

const shift = (day: number, from: number, hours: number): ShiftConfirmationEntry => ({
  schedule: {
    name: 'Mañana',
    location: 'm',
    day: { start: new Date(2026, 0, day, from), end: new Date(2026, 0, day, from + hours) },
  },
  confirmation_status: 'pending',
})

const comments: RequestComment[] = [
  {
    message: '¿Puedes añadir el justificante?',
    firstName: 'Marta',
    lastName: 'Ibáñez',
    role: 'employee',
    date: new Date(2026, 0, 7, 9),
  },
  { message: 'Hecho.\nGracias', user: 'ana@empresa.example', date: new Date(Date.UTC(2026, 0, 7, 23, 30)) },
]

/** A request of the kind as its form gets it: a blank one, or one that waits for a decision. */
export function sampleRequest(kind: string, isStored: boolean, isOwn = true): Request {
  const { employee, company } = appStore.state
  const request = newRequestTemplate[kind]?.(employee, company) ?? { type: kind, data: {} }
  if (!isStored) return request
  request.data!.comments = comments
  if (kind === 'shift_confirmation') request.data!.confirmation_data = [shift(7, 9, 8), shift(8, 22, 8)]
  if (kind === 'absence') request.data!.absence_type = 'family_death'
  if (kind === 'question_and_answer') request.data!.question = '¿Cuándo se <b>cobra</b> la paga extra?'
  if (kind === 'suggestion')
    Object.assign(request.data!, { title: 'Bicicletas', description: '<p>Un aparcamiento cubierto</p>' })
  return {
    ...request,
    _id: 'stored',
    status: 'pending',
    employees_id: isOwn ? employee._id : 'person-7',
    bpm_history: [
      { ts: new Date(2026, 0, 5, 9), by: 'ana@empresa.example', action: { name: 'create' } },
      { ts: new Date(2026, 0, 6, 9), by: 'marta@empresa.example', action: { name: 'close' } },
    ],
  }
}
