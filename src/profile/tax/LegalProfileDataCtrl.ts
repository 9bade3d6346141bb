import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import { isNewViewsUser } from '@/core/companies'
import { clone, snapshotOf } from '@/core/dates'
import { goBack } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import { confirmDiscard } from '@/held/confirmDiscard'
import { keepWritten, takeWritten } from '@/held/unsent'
import { leaveField } from '@/widgets/fields/leaveField'
import { OwnRecordSave } from '../ownRecord'
import {
  answersFrom,
  carryAnswers,
  groupOf,
  irpfFrom,
  withEdits,
  type Answers,
  type Irpf,
  type TaxGroup,
} from './irpf'
import { taxProblems } from './taxChecks'

const purpose = 'tax situation'

interface Edits {
  from: Answers
  to: Answers
}

/** What the employee tells for the income tax withheld from his pay. */
export function LegalProfileDataCtrl() {
  const { isSaving, save: store } = OwnRecordSave({
    isNewer: isNewViewsUser(),
    success: 'toasts.save_success_icon',
    failure: 'toasts.save_fail_icon',
  })

  const stored = computed(() => answersFrom(clone(rootScope.employee?.fiscal?.irpf as Irpf | undefined)))
  const edits = (): Edits => ({ from: stored.value, to: { ...answers.value } })
  const former = takeWritten(purpose) as Edits | undefined
  const answers = ref(former ? withEdits(former.from, former.to, stored.value) : { ...stored.value })
  const isChanged = computed(() => !isSame(answers.value, stored.value))
  const forget = keepWritten(purpose, () => isChanged.value && edits())
  // A tap on the section's tab or in the menu leads away without a question.
  onScopeDispose(() => forget('keep'))
  // The session may be loaded anew while the screen is open.
  watch(stored, (now, before) => (answers.value = withEdits(before, answers.value, now)))

  const hasTriedToSave = ref(false)
  const problems = computed(() => taxProblems(answers.value))
  /** Key of what is wrong with a field. */
  const problemOf = (field: string) =>
    hasTriedToSave.value ? problems.value.find((problem) => problem.field === field)?.message : undefined

  /** The user sees what is wrong, also in a group that he has not opened. */
  const openGroups = reactive(new Set<TaxGroup>())

  async function save(): Promise<void> {
    await leaveField()
    hasTriedToSave.value = true
    if (problems.value.length) {
      openGroups.add(groupOf(problems.value[0].field))
      return showAlert(t(problems.value[0].message), t('profile.legal.validations.error'))
    }
    const { from, to } = edits()
    const isStored = await store((record) => {
      const fiscal = (record.fiscal ??= {})
      carryAnswers(from, to, (fiscal.irpf ??= {}) as Irpf)
    })
    if (!isStored) return
    answers.value = { ...stored.value }
    hasTriedToSave.value = false
  }

  async function cancel(): Promise<void> {
    await leaveField()
    if (isChanged.value && !(await confirmDiscard())) return
    answers.value = { ...stored.value }
    await goBack()
  }

  return { answers, isSaving, openGroups, problemOf, save, cancel }
}

/** What was switched off again is as if it had never been on. */
const isSame = (one: Answers, other: Answers) =>
  JSON.stringify(snapshotOf(irpfFrom(one))) === JSON.stringify(snapshotOf(irpfFrom(other)))
