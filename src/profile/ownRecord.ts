import { computed, onScopeDispose, ref } from 'vue'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { CrudService } from '@/core/CrudService'
import { clone, snapshotOf } from '@/core/dates'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { storedOnce } from '@/core/lostAnswers'
import { updateBodyOf, type UpdateBody } from '@/core/resourceProtocol'
import { rootScope } from '@/core/rootScope'
import { updateEmployee } from '@/core/session'
import type { Employee } from '@/core/types'
import { t } from '@/l10n/translator'
import { carryEdits } from '@/held/carryEdits'
import { keepWritten, takeWritten } from '@/held/unsent'
import { showErrorMessage, showSuccessMessage } from '@/widgets/messages/toasts'

/**
 * Takes over the employee's record as an answer gives it. That of the former company says nothing about the present
 * one, to which the user may have gone over while he waited.
 */
export function takeOwnRecord(answer: Employee): void {
  const { employee } = rootScope
  if (answer._id !== employee?._id) return
  updateEmployee({ ...answer, profile_picture: employee.profile_picture })
}

interface SaveOptions {
  /** The newer views save as whoever may see all employees. */
  isNewer: boolean
  /** The same person's records in related companies change too. */
  isForRelatedCompanies?: boolean
  /** Keys of what the user is told. */
  success?: string
  failure?: string
}

/**
 * Has a changed list travel whole. The web view repeats a call whose connection has broken: a change that is told by its
 * place in the list would then be made twice, the second time to somebody else's entry.
 */
function withWholeLists(record: Employee): Employee {
  const original: Record<string, unknown> = { ...record._original }
  for (const [name, value] of Object.entries(record)) {
    if (Array.isArray(value) && JSON.stringify(value) !== JSON.stringify(original[name]))
      delete original[name]
  }
  return { ...record, _original: original }
}

/**
 * Stores what a form about the employee himself holds: `write` puts it into a copy of his record, each time in the same
 * way. The record in use changes only by the answer to `save()`, which tells whether the form may close.
 */
export function OwnRecordSave({
  isNewer,
  isForRelatedCompanies = false,
  success = 'toasts.save_success',
  failure = 'toasts.save_fail',
}: SaveOptions) {
  const client = isNewer
    ? new ComponentCrudService<Employee>('employees')
    : new CrudService<Employee>('employees')
  const id = rootScope.employee?._id ?? ''
  const isSaving = ref(false)
  let write: (record: Employee) => void = () => {}

  /** Into the newest record: the company and other phones change it too. */
  async function writtenAnew(): Promise<{ record: Employee; written: Employee }> {
    // Without an id the address would be that of the whole list of people.
    if (!id) throw new Error('The user has no record')
    const record = await client.detail(id)
    const written = clone(record)
    write(written)
    return { record, written }
  }

  const once = storedOnce(async () => {
    const { record, written } = await writtenAnew()
    const { _patch } = (await updateBodyOf(written)) as UpdateBody
    return Object.keys(_patch).length ? undefined : record
  })

  async function send(): Promise<Employee> {
    const { written } = await writtenAnew()
    const isShared = isForRelatedCompanies && rootScope.has_related_companies
    return client.upsert(withWholeLists(written), isShared ? { related_companies: true } : {})
  }

  async function save(writeForm: typeof write, { isQuiet = false } = {}): Promise<boolean> {
    if (isSaving.value) return false
    isSaving.value = true
    write = writeForm
    showLoading()
    try {
      takeOwnRecord(await once(send))
    } catch {
      showErrorMessage(t(failure))
      return false
    } finally {
      isSaving.value = false
      hideLoading()
    }
    if (!isQuiet) showSuccessMessage(t(success))
    // Lists of people follow, and a load that began before takes no former record over.
    eventBus.emit('app.reloadData')
    return true
  }

  return { isSaving, save }
}

interface Edits {
  from: Employee
  to: Employee
}

interface FormOptions extends SaveOptions {
  /** Names the form, so that what was typed when the session ended comes back into the same one. */
  form: string
}

/** What the forms stand on that show fields of the employee's record as they are: they edit `copy`. */
export function OwnRecordForm({ form, ...options }: FormOptions) {
  const { isSaving, save } = OwnRecordSave(options)
  const copy = ref(clone(rootScope.employee ?? ({} as Employee)))

  const untouched = ref(snapshotOf(copy.value))
  const edits = (): Edits => ({ from: untouched.value, to: snapshotOf(copy.value) })
  const isChanged = computed(() => JSON.stringify(snapshotOf(copy.value)) !== JSON.stringify(untouched.value))

  const purpose = `own record: ${form}`
  const former = takeWritten(purpose) as Edits | undefined
  if (former) carryEdits(former.from, former.to, copy.value)
  onScopeDispose(keepWritten(purpose, () => isChanged.value && edits()))

  async function saveEdits(): Promise<boolean> {
    const { from, to } = edits()
    const isStored = await save((record) => carryEdits(from, to, record))
    if (isStored) untouched.value = to
    return isStored
  }

  return { copy, isChanged, isSaving, save: saveEdits }
}

export type RecordForm = ReturnType<typeof OwnRecordForm>
