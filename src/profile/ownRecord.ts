import { computed, onScopeDispose, ref } from 'vue'
import { callFailure } from '@/core/CallFailure'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { CrudService } from '@/core/CrudService'
import { clone, snapshotOf } from '@/core/dates'
import { eventBus } from '@/core/eventBus'
import { rootScope } from '@/core/rootScope'
import { updateEmployee } from '@/core/session'
import type { Employee } from '@/core/types'
import { t } from '@/l10n/translator'
import { carryEdits } from '@/requests/held/carryEdits'
import { keepWritten, takeWritten } from '@/requests/held/unsent'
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

interface FormOptions {
  /** Names the form, so that what was typed when the session ended comes back into the same one. */
  form: string
  /** The newer views save as whoever may see all employees. */
  isNewer: boolean
  /** Keys of what the user is told. */
  success?: string
  failure?: string
}

interface Edits {
  from: Employee
  to: Employee
}

/**
 * What every form about the employee himself stands on. It edits `copy`: the record in use changes only by the answer
 * to `save()`, which tells whether the form may close. After a failure what was typed is still there.
 */
export function OwnRecordForm({
  form,
  isNewer,
  success = 'toasts.save_success',
  failure = 'toasts.save_fail',
}: FormOptions) {
  const client = isNewer
    ? new ComponentCrudService<Employee>('employees')
    : new CrudService<Employee>('employees')
  const copy = ref(clone(rootScope.employee ?? ({} as Employee)))
  const isSaving = ref(false)
  /** A save whose answer was lost may have been stored: its delta must not be applied twice. */
  let isUncertain = false

  /** Not the record's own snapshot, which lacks what the app has written into it since. */
  let untouched = snapshotOf(copy.value)
  const edits = (): Edits => ({ from: untouched, to: snapshotOf(copy.value) })
  const isChanged = computed(() => JSON.stringify(snapshotOf(copy.value)) !== JSON.stringify(untouched))

  const purpose = `own record: ${form}`
  const former = takeWritten(purpose) as Edits | undefined
  if (former) carryEdits(former.from, former.to, copy.value)
  onScopeDispose(keepWritten(purpose, () => isChanged.value && edits()))

  async function readAnew(): Promise<void> {
    const stored = await client.detail(copy.value._id)
    const { from, to } = edits()
    untouched = snapshotOf(stored)
    carryEdits(from, to, stored)
    copy.value = stored
  }

  async function store(): Promise<Employee> {
    if (isUncertain) await readAnew()
    isUncertain = false
    try {
      const params = rootScope.has_related_companies ? { related_companies: true } : {}
      return await client.upsert(copy.value, params)
    } catch (error) {
      isUncertain = callFailure(error).mayHaveArrived
      throw error
    }
  }

  async function save(): Promise<boolean> {
    if (isSaving.value) return false
    isSaving.value = true
    try {
      takeOwnRecord(await store())
    } catch {
      showErrorMessage(t(failure))
      return false
    } finally {
      isSaving.value = false
    }
    showSuccessMessage(t(success))
    // Lists of people follow, and a load that began before takes no former record over.
    eventBus.emit('app.reloadData')
    return true
  }

  return { copy, isChanged, isSaving, save }
}
