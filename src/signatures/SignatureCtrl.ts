import { computed, reactive, ref } from 'vue'
import { CallFailure, callFailure } from '@/core/CallFailure'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import type { Request, RequestDocument } from '@/core/types'
import { CacheTextFileService } from '@/documents/CacheTextFileService'
import { t } from '@/l10n/translator'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'
import { showDocument } from '@/requests/documents/recordFiles'
import { refusalOf } from '@/requests/held/refusal'
import { deviceRecord } from '@/core/deviceRecord'
import { showErrorMessage } from '@/widgets/messages/toasts'
import type { OpenModal } from '@/widgets/modals/modals'
import { customAnnotationsOf } from './customAnnotations'
import { isWithdrawn } from '@/requests/rules/status'
import { hasSigningFailed, isAlreadySigned, thereIsASignature } from './signatureRules'

type Step = Parameters<AnyRequest['take']>[0]

/** Milliseconds for which the screen is held: a signature must not seem done while it is on its way. */
const longestStep = 30_000

/** A document to sign: reading it, signing it, and what becomes of it afterwards. */
export function SignatureCtrl(screen: AnyRequest) {
  /** As text; the pad fills it in. */
  const signature = ref('')
  /** Nobody signs what he has not had before his eyes. */
  const openedDocument = ref(false)
  const annotations = customAnnotationsOf(() => screen.request)
  /** An image that did not arrive, as far as this phone knows, may be there all the same: it is sent again. */
  let hasSentImage = false

  async function previewFile(document: RequestDocument): Promise<void> {
    if (screen.request && (await showDocument(document, screen.request))) openedDocument.value = true
  }

  /** True when it is done; otherwise the user reads why not, and can try again. */
  async function visibly(work: () => Promise<unknown>, failureKey: string): Promise<boolean> {
    showLoading(true, undefined, longestStep)
    try {
      await work()
      return true
    } catch (failure) {
      console.error('A step of the signature has failed', failure)
      const { isOvertaken } = refusalOf(failure)
      showErrorMessage(t(isOvertaken ? 'toasts.changed_meanwhile' : failureKey))
      if (isOvertaken) void screen.reloadRequest(screen.request)
      return false
    } finally {
      hideLoading()
    }
  }

  /** When the answer to a step gets lost, only the record, which is then read anew, can tell whether it was taken. */
  async function take(step: Step, isTaken: (request: Request) => boolean): Promise<void> {
    try {
      await screen.take(step)
    } catch (failure) {
      if (!callFailure(failure).mayHaveArrived || !screen.request || !isTaken(screen.request)) throw failure
    }
    eventBus.emit('app.reloadData')
    void screen.reloadRequest()
  }

  /** It has been withdrawn, or signed on another phone. */
  const isSettled = (request: Request | undefined) =>
    isWithdrawn(request) || isAlreadySigned(request) || (thereIsASignature(request) && !hasSentImage)

  /** Each step brings the record as it is by then, which the user has not seen. */
  function refuseIf(isOver: boolean): void {
    if (isOver) throw new CallFailure('overtaken')
  }

  /** With which phone it is signed, and what the signer has filled in. The record is read anew before. */
  async function saveRequestWithDevice(): Promise<void> {
    const changes = (request: Request) => {
      refuseIf(isSettled(request))
      request.data = { ...request.data, device: { ...deviceRecord } }
      annotations.writeInto(request)
    }
    try {
      await screen.take({ changes, addsToList: true })
    } catch (failure) {
      // The backend has all of it already.
      if (!refusalOf(failure).nothingChanged) throw failure
    }
    annotations.forget()
  }

  async function sendImage(): Promise<void> {
    if (!signature.value) throw new Error('Nothing was drawn')
    const path = await CacheTextFileService.writeToFile('signature.b64', signature.value)
    try {
      hasSentImage = true
      const uploadType = { type: 'signature', label: t('signature-inbox.signature') }
      await screen.uploadAndPop([path], { counter: 0, uploadType })
    } finally {
      void CacheTextFileService.removeFiles(path)
    }
  }

  const finish = () =>
    visibly(
      () => take({ action: 'close' }, ({ status }) => status === 'done'),
      'toasts.signature_error_try_again',
    )

  const closeSigned = () =>
    visibly(
      // The user's own image may have got it signed on arrival; it still has to be closed.
      () => take({ action: 'close', changes: (request) => refuseIf(isWithdrawn(request)) }, isAlreadySigned),
      'toasts.signature_error_try_again',
    )

  /** Stores who signs with what, sends the drawn image and has the document signed. True once that is done. */
  async function sign(
    drawing: OpenModal,
    { closesEarly, failureKey }: { closesEarly?: boolean; failureKey: string },
  ): Promise<boolean> {
    let isSigned = false
    await screen.guarded(async () => {
      const hasArrived =
        (await visibly(saveRequestWithDevice, 'toasts.signature_error_try_again')) &&
        (await visibly(sendImage, failureKey))
      if (hasArrived && closesEarly) await drawing.close()
      isSigned = hasArrived && (await closeSigned())
      // The screen behind shows how it stands, and there is nothing left to draw for.
      if (isSigned || isSettled(screen.request)) await drawing.close()
    })
    return isSigned
  }

  return reactive({
    signature,
    keepImage: (image: string | undefined) => void (signature.value = image ?? ''),
    openedDocument,
    customAnnotations: computed(annotations.fields),
    typeAnnotation: annotations.type,
    previewFile,
    visibly,
    sign,
    signDetailDocument: (drawing: OpenModal) =>
      sign(drawing, { failureKey: 'toasts.signature_error_try_again' }),
    /** The owner has seen that the signed document is right. */
    finish: () => screen.guarded(finish),
    /** The image is there, but no document carries it yet. */
    signAgain: () =>
      screen.guarded(() =>
        visibly(async () => {
          await take({ action: 'sign', changes: (request) => (request.retry = true) }, isAlreadySigned)
          if (hasSigningFailed(screen.request)) throw new Error('The signed version is empty again')
        }, 'toasts.signature_error_try_again'),
      ),
    cancel: () =>
      screen.guarded(() =>
        screen.confirmDialogWithMessages(dialogTexts('signature.cancel_warning_message'), () =>
          visibly(
            () => take({ action: 'cancel' }, ({ status }) => status === 'canceled'),
            'toasts.signature_error_try_again',
          ),
        ),
      ),
  })
}
export type Signature = ReturnType<typeof SignatureCtrl>
