import { appStore } from './appStore'
import { findBy } from './lookup'
import type { DocumentEntry, FileType } from './types'

/** The lists of file types in the store, by the name under which a documents list asks for one. */
export type FileTypeList = {
  [Name in keyof typeof appStore.state]: (typeof appStore.state)[Name] extends FileType[] ? Name : never
}[keyof typeof appStore.state]

type Named = Pick<DocumentEntry, 'type' | 'name' | 'subject' | 'sufix'>

/** A document of a type that the list lacks still shows, by its own title or its file's name. */
export function documentName(listName: FileTypeList | undefined, document: Named): string {
  const label = listName && findBy(appStore.state[listName], 'type', document.type)?.label
  const title = document.subject || document.sufix
  return [title, label].filter(Boolean).join(' - ') || document.name
}

export const documentTypeInUploadTypes = (
  listName: FileTypeList | undefined,
  { type }: Pick<DocumentEntry, 'type'>,
): boolean => Boolean(listName && findBy(appStore.state[listName], 'type', type))
