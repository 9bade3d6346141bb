import { findBy } from '@/core/lookup'
import { is_absence_allowed_employee } from '@/core/policies'
import { rootScope } from '@/core/rootScope'
import type { CodeRow, Company } from '@/core/types'

/** What a type is called, also one that the user himself may not choose: he has to know what he decides on. */
export function getAbsenceLabel(code: string | undefined): string | undefined {
  const row = findBy(rootScope.mastertables?.absence_types_codes, 'code', code)
  return row?.shortName || row?.name
}

export function getAbsenceLabelLimit(code: string | undefined, limit: number): string | undefined {
  const label = getAbsenceLabel(code)
  return label && label.length > limit ? `${label.slice(0, limit).trim()}...` : label
}

/** What the company says about a type. */
export const absenceSettings = (code: string | undefined, company = rootScope.company) =>
  company?.parametrization.absences_customization?.[code ?? '']

export const allowedAbsenceTypes = ({ code }: CodeRow): boolean =>
  Boolean(is_absence_allowed_employee(code, rootScope.employee, rootScope.company))

/** Types for which the company can do without supporting documents. */
type UploadSwitch = 'business_trip' | 'training' | 'personal_matter'

const isSwitchedOff = (
  code: string | undefined,
  types: UploadSwitch[],
  company = rootScope.company,
): boolean =>
  types.some((type) => type === code) && Boolean(company?.parametrization[`hide_absence_${code}_upload`])

/** While an absence is filed, its type can leave out the step of the document. */
export const skipsDocument = (code: string | undefined): boolean =>
  isSwitchedOff(code, ['business_trip', 'training', 'personal_matter'])

/** Whether documents can be added to a stored absence; to personal matters always. */
export const takesDocuments = (code: string | undefined, company: Company | undefined): boolean =>
  !company?.parametrization.hide_absence_upload &&
  !isSwitchedOff(code, ['business_trip', 'training'], company)
