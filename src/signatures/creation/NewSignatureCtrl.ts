import { computed, reactive } from 'vue'
import { findBy } from '@/core/lookup'
import { rootScope } from '@/core/rootScope'
import { onlyNullOrUndefined } from '@/core/text'
import type { DocumentEntry, FileType, Request } from '@/core/types'
import { eventBus } from '@/core/eventBus'
import { newestFirst } from '@/documents/documentOrder'
import { openSectionDocument } from '@/documents/openSectionDocument'
import { t } from '@/l10n/translator'
import { camera_options, type PictureOptions } from '@/platform/camera'
import { showConfirm } from '@/platform/dialogs'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { refusalOf } from '@/requests/held/refusal'
import { deviceRecord } from '@/core/deviceRecord'
import type { Signature } from '../SignatureCtrl'

const ofTypes = (documents: readonly DocumentEntry[] | undefined, types: readonly FileType[] | undefined) =>
  (onlyNullOrUndefined(documents, 'signed') ?? []).filter(({ type }) => findBy(types, 'type', type))

/** True when the first button, which the family calls `agree`, was pressed. */
async function asks(family: string, agree: string): Promise<boolean> {
  const text = (name: string) => t(`signature.${family}.${name}`)
  const buttons = [text(agree), text('cancel')]
  return (await showConfirm({ title: text('title'), message: text('body'), buttons })) === 1
}

/** Choosing what to sign: a document that the app has already, or a picture of one on paper. */
export function NewSignatureCtrl(screen: AnyRequest, signature: Signature) {
  /** As what a picture is kept. */
  const attachSignDocument = reactive<{ type?: FileType; subject?: string }>({})

  const selectedFile = computed(() => screen.request?.documents_references?.[0] as DocumentEntry | undefined)
  const asksForDescription = computed(() =>
    Boolean(
      rootScope.employeeUploadFileTypes?.some(
        ({ type, additional_fields }) => additional_fields && type === attachSignDocument.type?.type,
      ),
    ),
  )
  const refer = (documents: DocumentEntry[]) =>
    screen.edit((request) => (request.documents_references = documents))

  function takePicture(source: PictureOptions['source']) {
    camera_options.source = source
    return screen.prepareAddPicture()
  }

  async function store(): Promise<void> {
    const changes = (request: Request) => (request.data = { ...request.data, device: { ...deviceRecord } })
    try {
      await screen.take({ changes })
    } catch (failure) {
      // Stored by an earlier try, of which only the picture did not arrive.
      if (!refusalOf(failure).nothingChanged) throw failure
    }
  }

  async function sendPictures(): Promise<void> {
    const { type, subject } = attachSignDocument
    if (!type || !screen.attachments.length) return
    const params = { date: new Date(), subject: asksForDescription.value ? subject : undefined }
    await screen.uploadAndPop(
      screen.attachments.map(({ path }) => path),
      { counter: 0, uploadType: type, params },
    )
  }

  /** True once the backend has the document, so that it can be read and signed. */
  async function submitFileForPreview(): Promise<boolean> {
    let isReady = false
    await screen.guarded(async () => {
      if (!(await signature.visibly(store, 'toasts.save_fail'))) return
      isReady = await signature.visibly(sendPictures, 'toasts.error_send')
      eventBus.emit('app.reloadData')
      void screen.reloadRequest()
    })
    return isReady
  }

  return reactive({
    attachSignDocument,
    selectedFile,
    asksForDescription,
    companyDocuments: computed(() =>
      ofTypes(rootScope.userCompanyDocuments, rootScope.signDocumentsFileTypes),
    ),
    personalDocuments: computed(() =>
      newestFirst(ofTypes(rootScope.employee?.documents, rootScope.userSignDocumentsFileTypes)),
    ),
    isReady: computed(() =>
      screen.attachments.length ? Boolean(attachSignDocument.type) : Boolean(selectedFile.value),
    ),
    addPicture: () => takePicture('camera'),
    addPictureFromGallery: () => takePicture('library'),
    selectFile: (document: DocumentEntry) => refer([{ ...document }]),
    async showConfirmDelete(): Promise<void> {
      if (await asks('confirm_delete', 'delete')) refer([])
    },
    downloadAndShow: (document: DocumentEntry) =>
      openSectionDocument(document, document.entity === 'companies' ? 'company' : 'personal'),
    submitFileForPreview,
    /** Nobody gets to sign before he has opened a document and says that he has read it. */
    async prepareForSignature(): Promise<boolean> {
      if (signature.openedDocument) return asks('confirm_review', 'confirm')
      const [first] = screen.request?.documents ?? []
      if ((await asks('review_doc', 'review')) && first) void signature.previewFile(first)
      return false
    },
  })
}
export type NewSignature = ReturnType<typeof NewSignatureCtrl>
