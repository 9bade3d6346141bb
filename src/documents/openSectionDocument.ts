import { isFileType } from '@/core/files'
import { rootScope } from '@/core/rootScope'
import type { DocumentEntry } from '@/core/types'
import type { DocumentGroupName } from './documentGroups'
import { downloadAndShowPDF, showFullImage } from './openDocument'
import { markDocumentRead } from './readMarks'
import { readDocumentsService } from './readDocumentsService'

/** Shows a document of one of the sections, which from then on counts as read. */
export async function openSectionDocument(document: DocumentEntry, group: DocumentGroupName): Promise<void> {
  // A notification that starts the app is quicker than the marks.
  if (!rootScope.read_documents_map) await readDocumentsService.arrival()
  const { company, employee, read_documents_map: map } = rootScope
  const takeMarkBack = markDocumentRead(document, group)
  const show = async () => {
    if (group === 'company') {
      return downloadAndShowPDF(document, company?._id, 'companies', employee?._id ? map : undefined)
    }
    if (group === 'payroll' || isFileType(document.name) !== 'image') {
      return downloadAndShowPDF(document, employee?._id, 'employees', map)
    }
    if (!(await showFullImage(document, employee?._id, 'employees'))) return false
    // A mark that the backend misses now, it gets with the next one.
    void readDocumentsService.persist(map).catch(() => {})
    return true
  }
  if (!(await show())) takeMarkBack()
}
