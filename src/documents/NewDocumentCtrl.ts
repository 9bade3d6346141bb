import { computed, onUnmounted, reactive, ref } from 'vue'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { findBy } from '@/core/lookup'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { camera } from '@/platform/camera'
import { webView } from '@/platform/webView'
import { showErrorToast, showSuccessMessage } from '@/widgets/messages/toasts'
import { sendOwnDocument, type NewOwnDocument } from './ownUploads'

/** The form by which an employee hands in a document. It stays, with all it holds, until the document is stored. */
export function NewDocumentCtrl({ isNewer }: { isNewer?: boolean }, close: () => void) {
  const form = reactive<NewOwnDocument>({ date: new Date() })
  const isSending = ref(false)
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

  async function takePhoto() {
    try {
      const photo = await camera.takePicture({ source: 'camera', quality: 50, direction: 'rear' })
      if (photo) form.photo = photo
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
    delete form.photo
  }

  async function send() {
    const { employee } = rootScope
    if (isSending.value || !employee) return
    isSending.value = true
    showLoading()
    try {
      await sendOwnDocument(employee, { ...form }, { isNewer })
      showSuccessMessage(t('toasts.file_uploaded_ok'))
      eventBus.emit('app.reloadData')
      close()
    } catch (error) {
      console.error('The document has not been stored', error)
      if (isNewer) showErrorToast()
    } finally {
      isSending.value = false
      hideLoading()
    }
  }

  onUnmounted(() => void camera.cleanUp())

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
