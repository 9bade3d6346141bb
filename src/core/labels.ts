import { getCompany } from './companies'
import { findBy } from './lookup'
import { projectOf } from './projects'
import { rootScope } from './rootScope'
import type { CodeRow, DocumentEntry } from './types'

/** The last one counts where a code is given twice; codes may be numbers or texts. */
const lastWith = <Row extends object>(rows: readonly Row[], field: keyof Row, code: string | number) =>
  rows.findLast((row) => String(row[field]) === String(code))

/** The newer views store a project's id, the classic screens its code. */
export function displayDescriptionFromProjectCode(
  code: string | number | undefined,
  companyId?: string,
): string | undefined {
  if (!code) return undefined
  const projects = (companyId ? getCompany(companyId) : rootScope.company)?.projects
  if (!projects?.length) return 'No se ha encontrado'
  return (lastWith(projects, 'accountProject', code) ?? projectOf(code, projects))?.description ?? ''
}

export function displayNameFromMasterTable(
  rows: readonly CodeRow[] | undefined,
  code: string | number | undefined,
): string | undefined {
  if (!Array.isArray(rows) || !code) return undefined
  return lastWith<CodeRow>(rows, 'code', code)?.name ?? ''
}

/** The document's own title, else that of its type. */
export function getDocumentLabel({ subject, sufix, type }: Partial<DocumentEntry>): string {
  const types = [
    rootScope.companyFileTypes,
    rootScope.employeeFileTypes,
    rootScope.payrollFileTypes,
    rootScope.employeeUploadFileTypes,
    rootScope.signDocumentsFileTypes,
  ]
  return subject || sufix || types.flatMap((list) => findBy(list, 'type', type) ?? [])[0]?.label || ''
}

/** The first coin is the company's usual one. */
export const getCoinForCode = (code: string | undefined): CodeRow | undefined =>
  findBy(rootScope.coinTypes, 'code', code) ?? rootScope.coinTypes?.[0]

/** Nothing for an absence type that is hidden from the user. */
export function getAbsenceTitleByRequestType(code: string | undefined): string | undefined {
  const type = findBy(rootScope.absenceTypes, 'code', code)
  return type?.shortName || type?.name
}
