import { computed, onScopeDispose, reactive, ref } from 'vue'
import { CrudService } from '@/core/CrudService'
import { eventBus } from '@/core/eventBus'
import { notificationKey } from '@/core/files'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { findBy } from '@/core/lookup'
import { storedOnce } from '@/core/lostAnswers'
import { rootScope } from '@/core/rootScope'
import type { DocumentEntry, Employee } from '@/core/types'
import { t } from '@/l10n/translator'
import { camera } from '@/platform/camera'
import { webView } from '@/platform/webView'
import { keepWritten, takeWritten } from '@/held/unsent'
import { showErrorToast, showSuccessMessage } from '@/widgets/messages/toasts'
import { sendOwnDocument, type NewOwnDocument } from './ownUploads'

const purpose = 'own document'
const employees = new CrudService<Employee>('employees')

/** The form by which an employee hands in a document. It stays, with all it holds, until the document is stored. */
export function NewDocumentCtrl({ isNewer }: { isNewer?: boolean }, close: () => void) {
  const former = takeWritten(purpose) as Partial<NewOwnDocument> | undefined
  const form = reactive<NewOwnDocument>({ date: new Date(), ...former })
  // A chosen file can't be kept for later.
  onScopeDispose(keepWritten(purpose, () => ({ date: form.date, type: form.type, subject: form.subject })))
  const isSending = ref(false)

  const known = new Set(rootScope.employee?.documents?.map(notificationKey))
  /** An upload whose answer got lost shows as a document that has come since. */
  const once = storedOnce(async () => {
    const stored = await employees.detail(rootScope.employee!._id)
    const isNew = (one: DocumentEntry) => one.type === form.type?.type && !known.has(notificationKey(one))
    return stored.documents?.some(isNew) ? stored : undefined
  })

  const types = computed(() => rootScope.employeeUploadFileTypes ?? [])
  const hasDescription = computed(() => Boolean(form.type?.additional_fields))

  const date = computed({
    get: () => form.date,
    set(picked: Date | null) {
      // An emptied day comes back; while its year is being typed, the field gives the first centuries.
      if (picked && picked.getFullYear() >= 1000) form.date = picked
    },
  })
  const type = computed({
    get: () => form.type?.type,
    set(code: string | undefined) {
      form.type = findBy(types.value, 'type', code)
      if (!hasDescription.value) delete form.subject
    },
  })

  function dropPhoto() {
    if (form.photo) void camera.cleanUp(form.photo)
    delete form.photo
  }

  async function takePhoto() {
    try {
      const photo = await camera.takePicture({ source: 'camera', quality: 50, direction: 'rear' })
      if (!photo) return
      dropPhoto()
      form.photo = photo
    } catch (error) {
      console.error('No photo could be taken', error)
      showErrorToast()
    }
  }

  function chooseFile({ target }: Event) {
    const [file] = (target as HTMLInputElement).files ?? []
    if (file) form.file = file
  }

  function dropChoice() {
    delete form.file
    dropPhoto()
  }

  async function send() {
    const { employee } = rootScope
    if (isSending.value || !employee) return
    isSending.value = true
    showLoading()
    try {
      await once(() => sendOwnDocument(employee, { ...form }, { isNewer }))
      showSuccessMessage(t('toasts.file_uploaded_ok'))
      eventBus.emit('app.reloadData')
      close()
    } catch (error) {
      console.error('The document has not been stored', error)
      showErrorToast()
    } finally {
      isSending.value = false
      hideLoading()
    }
  }

  onScopeDispose(dropPhoto)

  return {
    form,
    date,
    type,
    types,
    hasDescription,
    isReady: computed(() => Boolean(form.type && (form.file || form.photo))),
    isSending,
    photoAddress: computed(() => form.photo && webView.toLocalAddress(form.photo)),
    takePhoto,
    chooseFile,
    dropChoice,
    send,
  }
}
