import type { Company, InboxFilter } from '@/core/types'
import { inOrderOf } from '../kindOrder'
import { allKinds, factsOf, kindOf, type Kind } from '../kinds'

/** Kinds that can be left out of the list. It calls surveys forms and tickets expenses; clockings always show. */
export const filteredKinds = allKinds.filter(
  (kind) => kind !== 'clocking' && kindOf({ type: factsOf(kind).type ?? kind, subtype: kind }) === kind,
)

/** What the inbox lists until the user says otherwise: every kind, and nothing that was cancelled. */
export function defaultFilterOf(company: Company | undefined): InboxFilter {
  const { show_change_manager_request, show_custom_vek } = company?.parametrization ?? {}
  const isOffered = (kind: Kind) => {
    if (kind === 'change_manager') return show_change_manager_request
    if (kind === 'custom_vek') return show_custom_vek
    return !factsOf(kind).isFilteredWhenListed
  }
  const kinds = inOrderOf('classicFilter', filteredKinds.filter(isOffered))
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
