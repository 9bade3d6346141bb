import { computed, onScopeDispose, ref } from 'vue'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import type { RequestData, RequestDocument } from '@/core/types'
import { t } from '@/l10n/translator'
import { camera } from '@/platform/camera'
import { SingleModal } from '@/widgets/modals/singleModal'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { pendingPictures, takePicture } from '../documents/pendingPictures'
import {
  confirmRemoval,
  deleteDocument,
  shownDocuments,
  uploadPicture,
  type Upload,
} from '../documents/recordFiles'
import type { HeldRequest } from '../held/holdRequest'
import { isScanned, scanExpenseTicket } from './ticketScan'

const removalFailed = 'Error al eliminar el fichero. Inténtalo de nuevo'
const shownFor = 5000

/** The bar on the request screens tells it for a while, counted from the latest failure. */
let untilHidden: ReturnType<typeof setTimeout> | undefined
function tellRemovalFailed(): void {
  rootScope.errorMessage = removalFailed
  clearTimeout(untilHidden)
  untilHidden = setTimeout(() => {
    if (rootScope.errorMessage === removalFailed) rootScope.errorMessage = undefined
  }, shownFor)
}

/** The pictures and documents of the request that a classic screen holds. */
export function attachmentsOf(held: HeldRequest) {
  const pending = pendingPictures(() => {
    const { _id, type } = held.request.value ?? {}
    return _id ?? `new ${type}`
  })
  const documents = computed(() => shownDocuments(held.request.value))
  const modal = SingleModal()

  const scanListeners = new Set<(values: RequestData) => void>()

  async function scan(path: string | undefined): Promise<void> {
    const { request } = held
    const scanned = request.value
    if (!path || !isScanned(scanned)) return
    const values = await scanExpenseTicket(path)
    // Another receipt may be on the screen by now.
    if (values && request.value === scanned) for (const listener of scanListeners) listener(values)
  }

  /** Takes a picture with the camera options as they are; it is sent with the form. */
  const prepareAddPicture = async () => scan((await pending.take())?.path)

  /** The same, once the user has said whether the camera or the library gives it. */
  const attachPicture = async () => scan((await pending.askAndTake())?.path)

  const upload = (path: string, options: Upload) =>
    held.change((request) => uploadPicture(request, path, options))

  /** Sends files at once, one after another; fails at the first that does not arrive. */
  async function uploadAndPop(
    paths: readonly string[],
    { counter = Date.now(), ...options }: Partial<Upload> = {},
  ): Promise<void> {
    for (const path of paths) await upload(path, { ...options, counter: ++counter })
  }

  /** True when the work is done; otherwise the user has been told. */
  async function visibly(work: () => Promise<unknown>): Promise<boolean> {
    showLoading()
    try {
      await work()
      return true
    } catch (error) {
      console.error('A picture did not arrive', error)
      showErrorMessage(t('toasts.save_fail'))
      return false
    } finally {
      hideLoading()
    }
  }

  let sending: Promise<boolean> | undefined

  /** Sends the gathered pictures; false when one did not arrive. It and those after it stay, for another try. */
  function uploadNewAttachments(): Promise<boolean> {
    sending ??= pending
      .send(({ path }, counter) => upload(path, { counter }))
      .then(
        () => true,
        (error: unknown) => {
          console.error('A picture did not arrive', error)
          return false
        },
      )
      .finally(() => (sending = undefined))
    return sending
  }

  /** Takes a picture and sends it at once. */
  async function addPicture(): Promise<void> {
    const picture = await takePicture()
    if (!picture) return
    await visibly(() => uploadAndPop([picture.path]))
    void camera.cleanUp(picture.path)
  }

  /** The old picture goes only when the new one has arrived: a receipt must never be lost. */
  async function replaceCroppedPicture(path: string): Promise<void> {
    const [old] = documents.value
    await visibly(async () => {
      await uploadAndPop([path])
      if (old) await held.change((request) => deleteDocument(request, old))
    })
    void camera.cleanUp(path)
  }

  async function replacePicture(): Promise<void> {
    const picture = await takePicture()
    if (picture) await replaceCroppedPicture(picture.path)
  }

  const removing = ref(false)

  /** By the document itself: not every stored one is shown, so places in the two lists differ. */
  async function removeDocument(document: Pick<RequestDocument, 'name' | 'type'>): Promise<void> {
    if (removing.value) return
    removing.value = true
    try {
      if (!(await confirmRemoval())) return
      showLoading()
      await held.change((request) => deleteDocument(request, document)).finally(() => hideLoading())
    } catch (error) {
      console.error('The document could not be deleted', error)
      tellRemovalFailed()
    } finally {
      removing.value = false
    }
  }

  /** Opens the modal in which pictures are added to a stored request. */
  async function addDocuments(): Promise<void> {
    pending.clear()
    void pending.takeBack()
    const { closed } = await modal.open(() => import('./AddDocumentsModal.vue'), {
      pictures: pending.pictures,
      attachPicture,
      removeFile: pending.remove,
      async send() {
        showLoading()
        const hasArrived = await uploadNewAttachments().finally(() => hideLoading())
        eventBus.emit('app.reloadData')
        return hasArrived
      },
    })
    await closed
    pending.clear()
  }

  return {
    /** Taken and not sent yet, in their order. */
    attachments: pending.pictures,
    attachPicture,
    prepareAddPicture,
    removeFile: pending.remove,
    clearAttachments: pending.clear,
    /** Those that were there when the session ended. */
    takeBackAttachments: pending.takeBack,
    /** Hears what the machine has read on a new picture of a receipt, for as long as the caller's screen lives. */
    onTicketScanned(listener: (values: RequestData) => void) {
      scanListeners.add(listener)
      onScopeDispose(() => scanListeners.delete(listener))
    },
    uploadAndPop,
    uploadNewAttachments,
    addPicture,
    replacePicture,
    replaceCroppedPicture,
    /** What the screen shows of the request's documents. */
    documents,
    removeDocument,
    addDocuments,
    closeAddDocuments: modal.close,
  }
}
