import { computed, onScopeDispose, ref } from 'vue'
import { atMost } from '@/core/atMost'
import { snapshotOf } from '@/core/dates'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import type { RequestData, RequestDocument } from '@/core/types'
import { isSame } from '@/held/carryEdits'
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

/** Numbers of pictures that were to replace a receipt. They may lie beside it, and go with it the next time. */
const unfinished: number[] = []
const isNumbered = (counter: number) => (document: RequestDocument) => document.name.includes(String(counter))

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
    const before = snapshotOf(scanned?.data)
    const values = await scanExpenseTicket(path)
    // Another receipt may be on the screen by now, or the user has not waited and typed it himself.
    const isAwaited = request.value === scanned && isSame(before, snapshotOf(scanned?.data))
    if (values && isAwaited) for (const listener of scanListeners) listener(values)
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

  /** An answer can get lost: after a failure only the backend knows whether the step was taken. */
  async function taken(step: Promise<unknown>, isTaken: () => boolean): Promise<void> {
    try {
      await step
    } catch (failure) {
      const id = held.request.value?._id
      if (id) await atMost(held.load(id)).catch(() => {})
      if (!isTaken()) throw failure
    }
  }

  /** The old picture, if there is one, goes only when the new one has arrived: a receipt must never be lost. */
  async function replaceCroppedPicture(path: string): Promise<void> {
    const [old] = documents.value
    const counter = Date.now()
    showLoading()
    try {
      await taken(upload(path, { counter }), () => documents.value.some(isNumbered(counter)))
      const outdated = documents.value.filter(
        (one) => one.name === old?.name || unfinished.some((former) => isNumbered(former)(one)),
      )
      for (const { name, type } of outdated) {
        const removal = held.change((request) => deleteDocument(request, { name, type }))
        await taken(removal, () => !documents.value.some((one) => one.name === name))
      }
    } catch (error) {
      console.error('The picture was not replaced', error)
      unfinished.push(counter)
      showErrorMessage(t('toasts.save_fail'))
    } finally {
      hideLoading()
      void camera.cleanUp(path)
    }
  }

  /** Takes a picture and sends it at once, in place of the receipt that is there. */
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
    replacePicture,
    replaceCroppedPicture,
    /** What the screen shows of the request's documents. */
    documents,
    removeDocument,
    addDocuments,
    closeAddDocuments: modal.close,
  }
}
