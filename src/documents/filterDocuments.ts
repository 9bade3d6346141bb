import type { DocumentEntry, FileType } from '@/core/types'

/** The documents of a group of file types; nothing at all when there are none. */
export function filterDocuments(
  documents: readonly DocumentEntry[] | undefined,
  fileTypes: readonly FileType[] | undefined,
): DocumentEntry[] | undefined {
  const types = new Set(fileTypes?.map(({ type }) => type))
  const found = documents?.filter(({ type }) => types.has(type))
  return found?.length ? found : undefined
}
