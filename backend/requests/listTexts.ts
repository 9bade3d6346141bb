/*
 * Builds the short and long texts under which lists show a request. The kind, the subject, the
 * days, the hours and the amount are worked out first, each left undefined or empty where the
 * request has none. The four texts then join what is there, so a missing piece leaves no stray
 * separator.
 */
import { dayOf, timeOf } from '../clock.ts'
import { absenceTypes, expenseTypes, flexPayments } from '../masterData/codes.ts'
import { isRecord, part, parts, type StoredRecord } from '../store.ts'
import { inLanguage, type Words } from '../words.ts'

/**
 * Looked up by subtype first and by type after that. Each pair is Spanish, then English.
 */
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

export interface ListTexts {
  shortDesc: string
  shortDesc2: string
  longDesc: string
  mobileDesc: string
}

/** How lists name a request: its kind, whose it is unless it is the reader's own, and what it is about. */
export function listTexts(
  request: StoredRecord,
  { start, end, owner, isOwn }: { start: string; end: string; owner: string; isOwn: boolean },
  language: string,
): ListTexts {
  const data = part(request, 'data')
  const say = (words: Words | undefined) => words && inLanguage(words, language)
  const kind = say(kindNames[String(request.subtype)] ?? kindNames[String(request.type)])
  // A kind without a name here shows its raw type.
  const name = kind ?? String(request.type)
  // The long text leaves the days out when they equal the period of the start alone, that is, for
  // a single day.
  const days = period(start, end)
  const times = typeof data.startTime === 'string' ? hours(data) : undefined
  const amount = typeof data.amount === 'number' ? money(data.amount, data.currency) : undefined
  const code = (table: Record<string, Words | undefined>, field: unknown) => say(table[String(field)])
  // The first value that is neither null nor undefined wins, so the order matters: coded names
  // come before free text. A code that its table lacks falls through to the next source, but an
  // empty string ends the search and is then dropped by join.
  const subject =
    code(absenceTypes, data.absence_type) ??
    (isRecord(data.sickness_type) ? data.sickness_type.name : undefined) ??
    data.merchant ??
    (request.subtype === 'ticket' ? code(expenseTypes, data.expense_type) : undefined) ??
    code(flexPayments, request.subtype) ??
    data.subject ??
    data.title ??
    data.question ??
    data.description ??
    request.name ??
    parts(request, 'documents')[0]?.subject
  // Drops whatever is empty. An amount of zero stays, since it arrives here as the text 0,00 €.
  const join = (...texts: unknown[]) => texts.filter(Boolean).join(' · ')
  return {
    shortDesc: name,
    shortDesc2: isOwn ? name : join(name, owner),
    // Lists tell the first day anyway.
    longDesc: join(
      typedByPeople.has(String(request.type)) ? encoded(String(subject ?? '')) : subject,
      amount ?? times ?? (days === period(start, start) ? undefined : days),
    ),
    mobileDesc: join(isOwn ? name : owner, days, amount ?? times),
  }
}

/** Lists get what people write freely with its special characters encoded. */
const typedByPeople = new Set(['question_and_answer', 'suggestion'])
/**
 * The ampersand has to go first; otherwise the one in a fresh &lt; would be encoded again, to
 * &amp;lt;.
 */
const encoded = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')

/**
 * 1234.5 without a currency becomes 1234,50 €; other currencies show their code after the number.
 */
const money = (amount: number, currency: unknown) =>
  `${amount.toFixed(2).replace('.', ',')} ${!currency || currency === 'EUR' ? '€' : String(currency)}`

/** Hours may have no end yet. */
const hours = ({ startTime, endTime }: Record<string, unknown>) =>
  [startTime, endTime].map((instant) => (instant ? timeOf(String(instant)) : '')).join(' - ')

function period(start: string, end: string): string {
  if (!start) return ''
  // 2024-03-05 to 2024-03-07 becomes 05/03/2024 - 07/03/2024, and two moments on one day give that
  // day once.
  const [first, last] = [start, end].map((instant) => dayOf(instant).split('-').reverse().join('/'))
  return first === last ? first : `${first} - ${last}`
}
