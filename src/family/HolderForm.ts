import { computed, onScopeDispose, ref, toRef } from 'vue'
import { clone, snapshotOf } from '@/core/dates'
import { rootScope } from '@/core/rootScope'
import { isValidSpanishId, validateNiEs } from '@/core/spanishIds'
import type { Holder } from '@/core/types'
import { showAlert } from '@/platform/dialogs'
import { OwnRecordSave } from '@/profile/ownRecord'
import { keepWritten, takeWritten } from '@/held/unsent'
import { useCheckedField } from '@/widgets/fields/checkedField'
import { isCovered, newHolder, withHolder } from './holders'

/**
 * Where the form is opened from: the two generations of the family's screen, or a request for flexible pay, in which
 * nothing that is missing holds up the user.
 */
export type HolderFormHost = 'classic' | 'newer' | 'request'

const requiredFields = ['firstName', 'lastName', 'birthdayDate', 'relationShip'] as const
export type RequiredField = (typeof requiredFields)[number]

/** The form of a relative: a new one, or the one with the id. */
export function HolderForm(host: HolderFormHost, id?: string) {
  const isNewer = host === 'newer'
  const { isSaving, save: store } = OwnRecordSave({
    isNewer,
    success: 'toasts.save_success_icon',
    failure: 'toasts.save_fail_icon',
  })

  const stored = clone(rootScope.employee?.holders?.find(({ _id }) => _id === id))
  const initial =
    stored ?? newHolder(host === 'request' ? { relationShip: 'children' } : { disability: 'none' })
  if (host === 'classic') initial.disability ??= 'none'
  const purpose = `relative ${id ?? 'new'}`
  const holder = ref((takeWritten(purpose) as Holder | undefined) ?? clone(initial))
  const isChanged = () => JSON.stringify(snapshotOf(holder.value)) !== JSON.stringify(snapshotOf(initial))
  let isDone = false
  onScopeDispose(keepWritten(purpose, () => !isDone && isChanged() && holder.value))

  /** The newer form lets a number be taken away again. */
  const nationalId = useCheckedField(
    toRef(holder.value, 'nationalId'),
    isNewer ? (value) => ({ isValid: !value || isValidSpanishId(value), value }) : validateNiEs,
    { isCheckedFromStart: false },
  )

  const isMissing = (field: RequiredField) => {
    const value = holder.value[field]
    return typeof value === 'string' ? !value.trim() : !value
  }
  const isInvalid = computed(
    () => host !== 'request' && (!nationalId.isValid.value || requiredFields.some(isMissing)),
  )

  async function save(): Promise<boolean> {
    const written = snapshotOf(holder.value)
    isDone = await store((record) => (record.holders = withHolder(record.holders, written)))
    return isDone
  }

  /** He stays in the record, for what names him. */
  async function remove(): Promise<boolean> {
    const { employee } = rootScope
    if (!stored || !employee) return false
    if (!isNewer && isCovered(employee, stored._id)) {
      await showAlert('no puedes borrar')
      return false
    }
    const deleted = { ...stored, deleteDate: new Date() }
    isDone = await store((record) => (record.holders = withHolder(record.holders, deleted)), {
      isQuiet: !isNewer,
    })
    return isDone
  }

  return { holder, nationalId, isMissing, isInvalid, isSaving, save, remove }
}
