import { toRaw } from 'vue'
import { notificationKey } from '@/core/files'
import { rootScope } from '@/core/rootScope'
import type { DocumentEntry, ReadDocumentsMap } from '@/core/types'
import { filterDocuments } from '@/documents/filterDocuments'

const hasReadDate = (entry: ReadDocumentsMap[string]) => typeof entry === 'object' && Boolean(entry.read_date)

/** Counts what has not been read yet; a document the map doesn't know enters it as unread. */
function countUnread(documents: DocumentEntry[] | undefined, map: ReadDocumentsMap): number {
  let unread = 0
  for (const key of (documents ?? []).map(notificationKey)) {
    map[key] ??= {}
    if (!hasReadDate(map[key])) unread++
  }
  return unread
}

/** Sorts the session's documents into the lists of the sections and counts what is unread in each. */
export function updateDocs(): void {
  const scope = rootScope
  const company = toRaw(scope.company)
  const employee = toRaw(scope.employee)
  const own = employee?.documents

  scope.userCompanyDocuments = filterDocuments(company?.documents, scope.companyFileTypes)
  scope.userPersonalDocuments = filterDocuments(own, scope.employeeFileTypes)
  scope.userTrainingDocuments = filterDocuments(own, scope.trainingFileTypes)
  scope.userPrlDocuments = filterDocuments(own, scope.prlFileTypes)
  scope.userContractDocuments = filterDocuments(own, scope.contractFileTypes)
  scope.payrollDocuments = filterDocuments(own, scope.payrollFileTypes)

  for (const payslip of scope.payrollDocuments ?? []) {
    if (payslip.date) payslip.momentDate = new Date(payslip.date)
  }

  const picture = own?.findLast(({ type }) => type === 'profile_picture')
  scope.profileDocument = picture && { ...picture, holder_id: employee?._id }

  const map = scope.read_documents_map
  if (!map) return
  const companyUnread = countUnread(scope.userCompanyDocuments, map)
  // Without an employee record there is nobody who could have read them.
  scope.companyDocsBadge = employee?._id ? companyUnread : 0
  scope.personalDocsBadge = countUnread(scope.userPersonalDocuments, map)
  scope.trainingDocsBadge = countUnread(scope.userTrainingDocuments, map)
  scope.prlDocsBadge = countUnread(scope.userPrlDocuments, map)
  scope.contractDocsBadge = countUnread(scope.userContractDocuments, map)
  scope.payrollDocsBadge = countUnread(scope.payrollDocuments, map)
}
