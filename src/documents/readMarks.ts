import { notificationKey } from '@/core/files'
import { rootScope } from '@/core/rootScope'
import type { DocumentEntry, ReadDocumentsMap } from '@/core/types'
import { documentGroups, type DocumentGroupName } from './documentGroups'

type Document = Pick<DocumentEntry, 'hmac' | 'name'>

/** An entry without one belongs to a document that was listed and never opened. */
export const hasReadDate = (entry: unknown): boolean =>
  typeof entry === 'object' && entry !== null && 'read_date' in entry && Boolean(entry.read_date)

export const isRead = (document: Document, map: ReadDocumentsMap): boolean =>
  hasReadDate(map[notificationKey(document)])

export const countUnread = (documents: readonly Document[] = [], map: ReadDocumentsMap): number =>
  documents.filter((document) => !isRead(document, map)).length

/**
 * Notes that the document has been opened. The map is not stored: that is for whoever shows the document, once it is
 * there. Before the map is known, or without an employee who could have read anything, nothing is noted. Gives the
 * function that takes it back, for a document that does not come.
 */
export function markDocumentRead(document: Document, group: DocumentGroupName): () => void {
  const map = rootScope.read_documents_map
  if (!map || !rootScope.employee?._id || isRead(document, map)) return () => {}
  const key = notificationKey(document)
  map[key] = { read_date: new Date() }
  const { badge } = documentGroups[group]
  rootScope[badge] = Math.max(0, (rootScope[badge] ?? 0) - 1)
  return () => {
    // Marks that were loaded meanwhile have taken it over, and are counted anew by themselves.
    if (rootScope.read_documents_map !== map) return
    delete map[key]
    rootScope[badge] = (rootScope[badge] ?? 0) + 1
  }
}
