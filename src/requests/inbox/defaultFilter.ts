import type { Company, InboxFilter } from '@/core/types'

/** Kinds that every company's inbox can filter by. */
export const everywhere = [
  'absence',
  'account_change',
  'allowance',
  'expense',
  'mileage',
  'sickness',
  'vacation',
  'overtime',
  'remoting',
  'flex_payment',
  'time_sheet',
  'signature',
  'time_report',
  'form',
  'question_and_answer',
  'suggestion',
]

/** What the inbox lists until the user says otherwise: every kind, and nothing that was cancelled. */
export function defaultFilterOf(company: Company | undefined): InboxFilter {
  const { show_change_manager_request, show_custom_vek } = company?.parametrization ?? {}
  const kinds = [
    ...everywhere,
    ...(show_change_manager_request ? ['change_manager'] : []),
    ...(show_custom_vek ? ['custom_vek'] : []),
  ]
  return {
    status: { pending: true, done: true, canceled: false },
    type: Object.fromEntries(kinds.map((kind) => [kind, true])),
    people: {
      owner_employees_id: undefined,
      related_employees_id: undefined,
      involved_employees_id: undefined,
    },
  }
}
