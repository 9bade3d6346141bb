import { mimeTypes, type FileKind } from './codeTables'
import type { DocumentEntry } from './types'

/** In lower case; documents without an extension are PDF files. */
export function getExtension(fileName: string | undefined): string | undefined {
  if (!fileName) return undefined
  return fileName.includes('.') ? fileName.slice(fileName.lastIndexOf('.') + 1).toLowerCase() : 'pdf'
}

export function isFileType(fileName: string | undefined): FileKind | false | undefined {
  const extension = getExtension(fileName)
  return extension !== undefined && mimeTypes[extension]
}

/** Whether the first of the files is shown as a PDF, as one that has no name yet is. */
export function isPdf(files: readonly { name?: string }[] | undefined): boolean {
  if (!files?.length) return false
  const kind = isFileType(files[0].name)
  return kind === 'pdf' || kind === false
}

/** The document's key in the map of what has been read; dots would split it there. */
export const notificationKey = ({ hmac, name }: Pick<DocumentEntry, 'hmac' | 'name'>): string =>
  hmac + name.replaceAll('.', '_')
