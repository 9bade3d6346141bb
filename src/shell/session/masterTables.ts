import { inferTypes } from '@/core/dates'
import { withLocalDays } from '@/core/engineDays'
import { isAbsenceHidden } from '@/core/policies'
import { rootScope, type RootScope } from '@/core/rootScope'
import { workplaceOf } from '@/core/workplaces'
import type { CodeRow, Company, Employee, FileType, HiddenFlags, MasterTables } from '@/core/types'

/** The order and the repetition are those that the backend is used to. */
export const tableNames = [
  'file_types',
  'process_definitions',
  'absence_types_codes',
  'province_codes',
  'country_codes',
  'countries',
  'relationship_codes',
  'coin_codes',
  'expense_codes',
  'flex_payment_codes',
  'public_calendars',
  'flex_payment_providers',
  'sickness_leave_codes',
  'allowance_codes',
  'sickness_leave_codes',
  'sickness_event_codes',
  'nationality_codes',
  'languages',
] as const satisfies (keyof MasterTables)[]

const groupLists = {
  company_policy_docs: 'companyFileTypes',
  mobile_employee: 'employeeFileTypes',
  payroll: 'payrollFileTypes',
  upload_mobile_employee: 'employeeUploadFileTypes',
  company_policy_docs_sign: 'signDocumentsFileTypes',
  documents_signed: 'userSignDocumentsFileTypes',
  employee_training: 'trainingFileTypes',
  employee_prl: 'prlFileTypes',
  employee_contract: 'contractFileTypes',
} as const satisfies Record<string, keyof RootScope>

type FileTypeList = (typeof groupLists)[keyof typeof groupLists]
export type FileTypeLists = Record<FileTypeList, FileType[]>

/** Sorts the document types into the lists that the screens show. */
export function groupFileTypes(fileTypes: readonly FileType[]): FileTypeLists {
  return Object.fromEntries(
    Object.entries(groupLists).map(([group, list]) => [
      list,
      fileTypes.filter((fileType) => fileType.group === group),
    ]),
  ) as FileTypeLists
}

/** Types that the company shows in sections of their own do not appear among the personal documents as well. */
export function withoutOwnSections(lists: FileTypeLists, company: Company): FileType[] {
  const { show_docs_for_type, show_training_docs } = company.parametrization
  const elsewhere = new Set(
    [
      ...(show_docs_for_type ? [...lists.prlFileTypes, ...lists.contractFileTypes] : []),
      ...(show_training_docs ? lists.trainingFileTypes : []),
    ].map(({ type }) => type),
  )
  return lists.employeeFileTypes.filter(({ type }) => !elsewhere.has(type))
}

const hides = (flags: HiddenFlags | undefined, code: string) => isAbsenceHidden(code, flags, [true, 1])

/** Employee and workplace have a say only where the company has switched that on. */
function isAbsenceVisible(code: string, employee: Employee | undefined, company: Company): boolean {
  const { absences, show_custom_absence_types } = company.parametrization
  if (show_custom_absence_types) {
    const customization =
      employee?.absences_customization ?? workplaceOf(employee, company)?.absences_customization
    if (customization) return !hides(customization, code)
  }
  return !hides(absences, code)
}

/** The absence types that the user may choose. */
export function visibleAbsenceTypes(
  rows: readonly CodeRow[],
  employee: Employee | undefined,
  company: Company,
): CodeRow[] {
  return rows.filter(({ code, fake }) => {
    if (fake) return company.fake === true || company.fake === 1
    return !company.parametrization.absences || isAbsenceVisible(code, employee, company)
  })
}

/** The code lists that every load and every change of language brings anew. */
export function setCodeLists(tables: MasterTables): void {
  rootScope.mastertables = tables
  rootScope.states = [...tables.province_codes]
  rootScope.countries = [...tables.country_codes]
  rootScope.relationshipTypes = [...tables.relationship_codes]
  rootScope.coinTypes = tables.coin_codes
  rootScope.expenseCategories = tables.expense_codes
  rootScope.process_definitions = Object.fromEntries(
    tables.process_definitions.map((definition) => [definition.name, definition]),
  )
  rootScope.public_calendars = withLocalDays(inferTypes(tables.public_calendars))
  rootScope.flex_payment_providers = tables.flex_payment_providers
  rootScope.sicknessTypes = tables.sickness_leave_codes
  rootScope.allowance_codes = tables.allowance_codes
  rootScope.sickness_leave_codes = tables.sickness_leave_codes
  rootScope.sickness_event_codes = tables.sickness_event_codes
  rootScope.nationality_codes = tables.nationality_codes
  rootScope.languages = tables.languages
}
