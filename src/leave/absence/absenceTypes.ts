import { is_absence_allowed_employee } from '@/core/policies'
import { rootScope } from '@/core/rootScope'
import type { CodeRow } from '@/core/types'

const rowOf = (code: string | undefined) => rootScope.absenceTypes?.find((row) => row.code === code)

/** What a type is called; nothing for one that the user may not see. */
export function getAbsenceLabel(code: string | undefined): string | undefined {
  const row = rowOf(code)
  return row?.shortName || row?.name
}

export function getAbsenceLabelLimit(code: string | undefined, limit: number): string | undefined {
  const label = getAbsenceLabel(code)
  return label && label.length > limit ? `${label.slice(0, limit).trim()}...` : label
}

/** What the company says about a type. */
export const absenceSettings = (code: string | undefined) =>
  rootScope.company?.parametrization.absences_customization?.[code ?? '']

export const allowedAbsenceTypes = ({ code }: CodeRow): boolean =>
  Boolean(is_absence_allowed_employee(code, rootScope.employee, rootScope.company))
