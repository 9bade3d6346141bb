import { toRaw } from 'vue'
import { calendarDay } from '@/core/dates'
import { notificationKey } from '@/core/files'
import { rootScope } from '@/core/rootScope'
import type { DocumentEntry, ReadDocumentsMap } from '@/core/types'
import { documentGroups, isGroupHidden, type DocumentGroupName } from '@/documents/documentGroups'
import { filterDocuments } from '@/documents/filterDocuments'
import { countUnread } from '@/documents/readMarks'

/** What the map doesn't know enters it as unread, and so reaches the backend with the next document that is opened. */
function enter(documents: DocumentEntry[] = [], map: ReadDocumentsMap): void {
  for (const document of documents) map[notificationKey(document)] ??= {}
}

/** Sorts the session's documents into the lists of the sections and counts what is unread in each. */
export function updateDocs(): void {
  const scope = rootScope
  const company = toRaw(scope.company)
  const employee = toRaw(scope.employee)
  const map = toRaw(scope.read_documents_map)

  for (const group of Object.keys(documentGroups) as DocumentGroupName[]) {
    const { list, fileTypes, badge } = documentGroups[group]
    const holder = group === 'company' ? company : employee
    const documents = filterDocuments(holder?.documents, scope[fileTypes])
    scope[list] = documents
    if (!map) continue
    enter(documents, map)
    // Without an employee record there is nobody who could have read them, and what is hidden would be counted forever.
    const canBeRead = employee?._id && !isGroupHidden(group, company)
    scope[badge] = canBeRead ? countUnread(documents, map) : 0
  }

  for (const payslip of scope.payrollDocuments ?? []) {
    payslip.momentDate = calendarDay(payslip.date)
  }

  const picture = employee?.documents?.findLast(({ type }) => type === 'profile_picture')
  scope.profileDocument = picture && { ...picture, holder_id: employee?._id }
}
