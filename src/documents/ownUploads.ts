import { documentName } from '@/core/documentNames'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import { removeAccents } from '@/core/text'
import type { DocumentEntry, Employee, FileType } from '@/core/types'
import { i18n } from '@/l10n/translator'
import { confirm } from '@/widgets/messages/nativeDialog'
import { showErrorToast, showSuccessToast } from '@/widgets/messages/toasts'
import { openModal } from '@/widgets/modals/modals'
import { FileService } from './FileService'

/** The newer views name files a little differently, and tell more. */
interface Generation {
  isNewer?: boolean
}

/** What the employee is about to hand in. */
export interface NewOwnDocument {
  date: Date
  type?: FileType
  /** Only for types that ask for one. */
  subject?: string
  /** A chosen file, or else a photo by its address. */
  file?: File
  photo?: string
}

/** What a name or an address can hold without doubt. */
const plain = (text: string | undefined, others: RegExp): string | undefined =>
  removeAccents(text)?.replace(others, '') || undefined

/** Gives the employee as the backend holds him now. */
export function sendOwnDocument(
  employee: Employee,
  { date, type, subject: description, file, photo }: NewOwnDocument,
  { isNewer }: Generation = {},
): Promise<Employee> {
  if (!type) throw new Error('A document needs a type')
  const files = new FileService('employees', { newer: isNewer })
  const subject = plain(description, /[^\w .-]/g)
  const params = { date, subject }
  if (file) {
    const extra = plain(description, /[^\w.-]/g)
    const name = files.calculateFilename(file.name, employee, type, { date, extra })
    return files.upload(file, name, employee, type.type, params)
  }
  if (!photo) throw new Error('There is nothing to send')
  const name = files.calculateFilename('.jpg', employee, type, {
    date: new Date(),
    extra: subject ? `${subject}_1` : 1,
  })
  return files.uploadLocalFile(photo, name, employee, type.type, params)
}

export async function addOwnDocument(generation: Generation = {}): Promise<void> {
  await openModal(() => import('@/templates/add-employee-document-modal.vue'), { ...generation })
}

async function agrees(document: DocumentEntry, fileTypes: 'employeeFileTypes' | 'employeeUploadFileTypes') {
  const text = (key: string) => i18n.t(`documents.delete_employee_doc.${key}`)
  const question = confirm({
    title: text('title') + documentName(fileTypes, document),
    body: text('body'),
    ok_button: text('ok_button'),
    cancel_button: text('cancel_button'),
    addDestructiveButtonWithLabel: text('ok_button'),
  })
  return question.then(
    () => true,
    () => false,
  )
}

/** Asks first. */
export async function askAndDeleteOwnDocument(
  document: DocumentEntry,
  { isNewer }: Generation = {},
): Promise<void> {
  if (!(await agrees(document, isNewer ? 'employeeUploadFileTypes' : 'employeeFileTypes'))) return
  const { employee } = rootScope
  if (!employee) return
  showLoading()
  try {
    await new FileService('employees').deleteFile(document.name, employee, document.type)
    rootScope.userPersonalDocuments = rootScope.userPersonalDocuments?.filter((one) => one !== document)
    eventBus.emit('doRefreshTabsCtrl')
    if (isNewer) showSuccessToast()
  } catch {
    showErrorToast()
  } finally {
    hideLoading()
  }
}
