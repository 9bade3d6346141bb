import { ref, shallowReadonly } from 'vue'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { CrudService } from '@/core/CrudService'
import { clone } from '@/core/dates'
import { eventBus } from '@/core/eventBus'
import { rootScope } from '@/core/rootScope'
import { updateEmployee } from '@/core/session'
import type { Employee } from '@/core/types'
import { t } from '@/l10n/translator'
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
  /** The newer views save as whoever may see all employees. */
  isNewer: boolean
  /** Keys of what the user is told. */
  success?: string
  failure?: string
}

/**
 * What every form about the employee himself stands on. It edits `copy`: the record in use changes only by the answer
 * to `save()`, which tells whether the form may close. After a failure what was typed is still there.
 */
export function OwnRecordForm({
  isNewer,
  success = 'toasts.save_success',
  failure = 'toasts.save_fail',
}: FormOptions) {
  const copy = ref(clone(rootScope.employee ?? ({} as Employee)))
  const isSaving = ref(false)
  const employees = isNewer
    ? new ComponentCrudService<Employee>('employees')
    : new CrudService<Employee>('employees')

  async function save(): Promise<boolean> {
    if (isSaving.value) return false
    isSaving.value = true
    try {
      const params = rootScope.has_related_companies ? { related_companies: true } : {}
      takeOwnRecord(await employees.upsert(copy.value, params))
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

  return { copy, isSaving: shallowReadonly(isSaving), save }
}
