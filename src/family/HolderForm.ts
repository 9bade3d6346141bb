import { computed, onScopeDispose, ref, toRef } from 'vue'
import { clone, snapshotOf } from '@/core/dates'
import { rootScope } from '@/core/rootScope'
import { isValidSpanishId, validateNiEs } from '@/core/spanishIds'
import { showAlert } from '@/platform/dialogs'
import { OwnRecordSave } from '@/profile/ownRecord'
import { carryEdits } from '@/held/carryEdits'
import { keepWritten, takeWritten } from '@/held/unsent'
import { useCheckedField } from '@/widgets/fields/checkedField'
import { isCovered, newHolder, shownHolders, withHolder, type HolderEdits } from './holders'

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

  const stored = id
    ? clone(shownHolders(rootScope.employee?.holders).find(({ _id }) => _id === id))
    : undefined
  const purpose = `relative ${id ?? 'new'}`
  const former = takeWritten(purpose) as HolderEdits | undefined
  // A new one keeps his id: he may have been stored when the session ended.
  const initial =
    stored ??
    former?.from ??
    newHolder(host === 'request' ? { relationShip: 'children' } : { disability: 'none' })
  const holder = ref(clone(initial))
  if (host === 'classic') holder.value.disability ??= 'none'
  if (former) carryEdits(former.from, former.to, holder.value)

  const edits = (): HolderEdits => ({ from: initial, to: snapshotOf(holder.value) })
  const isChanged = () => JSON.stringify(snapshotOf(holder.value)) !== JSON.stringify(snapshotOf(initial))
  let isDone = false
  onScopeDispose(keepWritten(purpose, () => !isDone && isChanged() && edits()))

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
    const written = edits()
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
    const deletion = { from: stored, to: { ...stored, deleteDate: new Date() } }
    isDone = await store((record) => (record.holders = withHolder(record.holders, deletion)), {
      isQuiet: !isNewer,
    })
    return isDone
  }

  return { holder, nationalId, isMissing, isInvalid, isSaving, save, remove }
}
