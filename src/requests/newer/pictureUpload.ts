import type { HeldRequest } from '../held/holdRequest'
import { confirmRemoval, deleteDocument, uploadPicture, type DocumentHolder } from '../documents/recordFiles'
import type { RequestDocument } from '@/core/types'
import { i18n } from '@/l10n/translator'
import { showErrorMessage, showErrorToast } from '@/widgets/messages/toasts'

/** Sends one picture and gives the record as it is then; the number makes the names of several differ. */
export type SendPicture = (path: string, counter: number) => Promise<DocumentHolder>

/** The user knows already why the pictures were not sent. */
export class AlreadyTold extends Error {}

/**
 * Pictures of the request that a view holds. The first picture of a new request stores that first: `store` does so, and
 * tells the user when it could not.
 */
export const pictureUploadOf =
  (held: Pick<HeldRequest, 'request' | 'change'>, store: () => Promise<boolean>): SendPicture =>
  async (path, counter) => {
    const isNew = !held.request.value?._id
    if (isNew && !(await store())) throw new AlreadyTold()
    try {
      return await held.change((request) => uploadPicture(request, path, { counter, newer: true }))
    } catch (failure) {
      if (!isNew) throw failure
      console.error('The first picture did not arrive', failure)
      showErrorMessage(i18n.t('toasts.picture_missing'))
      throw new AlreadyTold()
    }
  }

/** Asks first. The record without the document; nothing when it stays, and then the user knows why. */
export async function deleteRequestFile<Holder extends DocumentHolder>(
  record: Holder,
  document: Pick<RequestDocument, 'name' | 'type'>,
): Promise<Holder | undefined> {
  if (!(await confirmRemoval())) return undefined
  try {
    return await deleteDocument(record, document)
  } catch (error) {
    console.error('The document could not be deleted', error)
    showErrorToast()
    return undefined
  }
}
