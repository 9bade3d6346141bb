import { computed, reactive } from 'vue'
import { projectOf } from '@/core/projects'
import { getCustomOvertimeText } from '@/l10n/companyWording'
import { t } from '@/l10n/translator'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { cancellableSteps, type StepQuestion } from '@/requests/classic/cancellableSteps'
import { dialogTexts, type DialogTexts } from '@/requests/confirmations'
import { isIncomplete } from '@/requests/newer/creationRules'
import { lastNoTime } from '@/requests/rules/daysOrHours'

/** The questions whose body names overtime too; the others speak of a cancellation only. */
const namedInBody = new Set<StepQuestion>(['cancel', 'reject'])

/** Every question calls overtime what the request's company calls it. */
function textsOf(question: StepQuestion, customOvertime: string): DialogTexts {
  const family = `overtime_detail.${question}_warning_message`
  const texts = dialogTexts(family)
  const values = { customOvertime }
  return {
    ...texts,
    title: t(`${family}.title_custom`, values),
    body: namedInBody.has(question) ? t(`${family}.body_custom`, values) : texts.body,
  }
}

/** Overtime, on its screen and while it is filed. */
export function OvertimeCtrl(screen: AnyRequest) {
  const wording = (key?: string) => getCustomOvertimeText(key, screen.request?.companies_id)
  const steps = cancellableSteps(screen, (question) => textsOf(question, wording()))

  async function pickProject(): Promise<void> {
    if (!screen.mayEdit) return
    const current = projectOf(screen.data.project, screen.company?.projects)
    await screen.pickCodeWithModal('project', 'data.project', 'accountProject', current)
  }

  return reactive({
    name: computed(() => wording()),
    /** Before its owner's name. */
    nameOf: computed(() => wording('overtime.overtime-of')),
    isInvalidDates: computed(
      () => !screen.request || isIncomplete('overtime', screen.request) || lastNoTime(screen.data),
    ),
    pickProject,
    cancelOvertime: steps.cancel,
    approveOvertime: steps.approve,
    rejectOvertime: steps.reject,
    confirmCancellation: steps.confirmCancellation,
    rejectCancellation: steps.rejectCancellation,
  })
}
export type Overtime = ReturnType<typeof OvertimeCtrl>
