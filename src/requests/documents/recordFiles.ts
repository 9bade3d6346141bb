import { isFileType } from '@/core/files'
import type { QueryParams } from '@/core/http'
import type { RequestDocument } from '@/core/types'
import { FileService, type FileHolder } from '@/documents/FileService'
import { downloadAndShowPDF, showFullImage } from '@/documents/openDocument'
import { t } from '@/l10n/translator'
import { showConfirm } from '@/platform/dialogs'
import type { UploadType } from '../kinds'
import { uploadTypeOf } from './documentTypes'

/** A request, or a task, which is known by its type. */
export interface DocumentHolder extends FileHolder {
  type: string
  status?: string
  documents?: RequestDocument[]
  data?: { startDate?: Date | null }
}

export interface Upload {
  /** Makes the names of files that are sent together differ. */
  counter: number
  /** In place of that of the record's kind. */
  uploadType?: UploadType
  /** The newer views name files a little differently. */
  newer?: boolean
  params?: QueryParams
}

export const entityOf = ({ type }: Pick<DocumentHolder, 'type'>) =>
  type === 'task' ? 'human_tasks' : 'requests'

/** Sends a picture of the phone and gives the record as the backend holds it now. */
export function uploadPicture<Holder extends DocumentHolder>(
  holder: Holder,
  path: string,
  { counter, uploadType = uploadTypeOf(holder.type), newer, params }: Upload,
): Promise<Holder> {
  const files = new FileService(entityOf(holder), { newer })
  // A drawn signature travels as text.
  const extension = uploadType.type === 'signature' ? 'b64' : 'jpg'
  const date = holder.data?.startDate ?? (newer ? new Date() : undefined)
  const name = files.calculateFilename(extension, holder, uploadType, { date, extra: counter })
  return files.uploadLocalFile(path, name, holder, uploadType.type, params)
}

export const deleteDocument = <Holder extends DocumentHolder>(
  holder: Holder,
  { name, type }: Pick<RequestDocument, 'name' | 'type'>,
): Promise<Holder> => new FileService(entityOf(holder)).deleteFile(name, holder, type)

export async function confirmRemoval(): Promise<boolean> {
  const text = (name: string) => t(`documents.delete_document_warning_message.${name}`)
  const answer = await showConfirm({
    title: text('title'),
    message: text('body'),
    buttons: [{ text: text('ok_button'), destructive: true }, text('cancel_button')],
  })
  return answer === 1
}

/** Pictures open on the whole screen, everything else in the phone's program for it. False when it could not be fetched. */
export const showDocument = (document: RequestDocument, holder: DocumentHolder): Promise<boolean> =>
  isFileType(document.name) === 'image'
    ? showFullImage(document, holder._id, holder.type)
    : downloadAndShowPDF(document, holder._id, entityOf(holder))

const isSame = (one: RequestDocument, other: RequestDocument) =>
  one.type === other.type && one.name === other.name

/**
 * Time stamps are proofs for the backend, not papers for people. An upload that a web view has sent twice is one file, for
 * its name is one.
 */
export function shownDocuments(holder: Pick<DocumentHolder, 'documents'> | undefined): RequestDocument[] {
  const documents = holder?.documents?.filter(({ type }) => type !== 'ots') ?? []
  return documents.filter((document, place) => documents.findIndex((one) => isSame(one, document)) === place)
}
