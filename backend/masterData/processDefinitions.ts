/*
 * Gives each process kind the same definition: its name, three end states and the action labels in
 * the language asked for. The kinds differ only by name.
 */
import { inLanguage, type Words } from '../words.ts'

const kinds = [
  ...['absence', 'sickness', 'vacation', 'overtime', 'remoting', 'expense', 'flex_payment', 'time_sheet'],
  ...['time_report', 'signature', 'certified_delivery', 'account_change', 'form', 'shift_swap'],
  ...['shift_confirmation', 'clocking', 'question_and_answer', 'suggestion', 'change_manager', 'custom_vek'],
]

const actions: Record<string, Words> = {
  create: ['Creada', 'Created'],
  save: ['Modificada', 'Changed'],
  close: ['Aprobada', 'Approved'],
  validate: ['Validada', 'Validated'],
  reject: ['Rechazada', 'Rejected'],
  cancel: ['Cancelada', 'Cancelled'],
  cancel_approved: ['Cancelación solicitada', 'Cancellation requested'],
  accept_cancellation: ['Cancelación aceptada', 'Cancellation accepted'],
  reject_cancellation: ['Cancelación rechazada', 'Cancellation refused'],
  reopen: ['Reabierta', 'Reopened'],
  sign: ['Firmada', 'Signed'],
  change: ['Cambio solicitado', 'Change requested'],
  close_employee: ['Salida fichada', 'Clocked out'],
}

export function processDefinitions(language: string): Record<string, unknown>[] {
  // Worked out once per call, because the labels depend on the language but not on the kind.
  const labels = Object.entries(actions).map(([name, label]) => ({
    name,
    label: inLanguage(label, language),
  }))
  // All definitions of one call share the one `labels` array, so changing it through one of them
  // changes the rest.
  return kinds.map((name) => ({ name, end_states: ['done', 'rejected', 'canceled'], action_labels: labels }))
}
