import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { isPdf } from '@/core/files'
import { DocumentCacheService } from '@/documents/DocumentCacheService'
import { downloadAndShowPDF, showFullImage } from '@/documents/openDocument'
import { t } from '@/l10n/translator'
import { showActionSheet } from '@/platform/actionSheet'
import { camera_options, type PictureOptions } from '@/platform/camera'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { cropPicture } from '@/widgets/pictures/cropPicture'
import { showErrorMessage } from '@/widgets/messages/toasts'

/** The receipt of a stored ticket is its first document. */
export function ReceiptCtrl(screen: AnyRequest) {
  const receipt = () => screen.documents.at(0)

  async function showReceipt(): Promise<void> {
    const document = receipt()
    if (document) await showFullImage(document, screen.request?._id)
  }

  const takeFrom = (source: PictureOptions['source']) => async () => {
    camera_options.source = source
    await screen.replacePicture()
  }

  async function localCopy(): Promise<string | undefined> {
    const document = receipt()
    if (!document) return undefined
    showLoading()
    try {
      return await new DocumentCacheService('requests').getDocument({
        ...document,
        holder_id: screen.request?._id,
      })
    } catch {
      showErrorMessage(t('toasts.error_try_again'))
      return undefined
    } finally {
      hideLoading()
    }
  }

  async function editPicture(): Promise<void> {
    const path = await localCopy()
    const cropped = path && (await cropPicture(path, { quality: 60 }))
    if (cropped) await screen.replaceCroppedPicture(cropped)
  }

  async function editPictureOptions(): Promise<void> {
    if (!screen.mayEdit) return showReceipt()
    const options: [text: string, run: () => Promise<void>][] = receipt()
      ? [
          ['global.show_picture', showReceipt],
          ['global.replace_from_camera', takeFrom('camera')],
          ['global.replace_from_library', takeFrom('library')],
          ['global.edit_picture', editPicture],
        ]
      : [
          ['global.camera', takeFrom('camera')],
          ['global.select_picture', takeFrom('library')],
        ]
    const choice = await showActionSheet({
      title: t('global.options'),
      buttons: options.map(([text]) => t(text)),
      cancel: t('global.cancel'),
    })
    await options[choice - 1]?.[1]()
  }

  async function showPdfOrEditPicture(): Promise<void> {
    const document = receipt()
    if (document && isPdf([document])) await downloadAndShowPDF(document, screen.request?._id)
    else await editPictureOptions()
  }

  return { showPdfOrEditPicture }
}
