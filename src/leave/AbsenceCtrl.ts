import { computed, reactive } from 'vue'
import { t } from '@/l10n/translator'
import { showConfirm } from '@/platform/dialogs'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'
import { getAbsenceLabel, getAbsenceLabelLimit } from './classicAbsence/absenceTypes'

const texts = (question: string) => dialogTexts(`absence_detail.${question}_warning_message`)

/** An absence on its screen: what it is called, and the decisions about it. */
export function AbsenceCtrl(screen: AnyRequest) {
  const type = computed(() => screen.data.absence_type)
  const label = computed(() => getAbsenceLabel(type.value) ?? '')

  /** Beside the owner's name there is room for the beginning only. */
  const title = computed(() => {
    if (screen.isOwn) return label.value
    const short = getAbsenceLabelLimit(type.value, 12) ?? ''
    return screen.ownerFirstName ? `${short} ${t('absence-inbox.of')} ${screen.ownerFirstName}`.trim() : short
  })

  /**
   * An absence can be approved before its supporting document is there, and then stays pending; the second approval
   * finishes it. What is likelier stands first.
   */
  async function approveAbsence(): Promise<void> {
    await screen.guarded(async () => {
      const { data, documents } = screen.request ?? {}
      const mayFinish = data?.approved || documents?.length
      const family = `absence_detail.${mayFinish ? 'finish_absence' : 'approve_absence'}`
      const choices = mayFinish
        ? (['finish', 'finish_not_approve'] as const)
        : (['approve', 'approve_finish'] as const)
      const answer = await showConfirm({
        title: t(`${family}.title`),
        message: t(`${family}.body`),
        buttons: [...choices.map((choice) => t(`${family}.${choice}`)), t('absence_detail.cancel')],
      })
      const choice = choices[answer - 1]
      if (!choice) return
      const finishes = choice === 'finish' || choice === 'approve_finish'
      await screen.saveRequestWithAction(finishes ? 'close' : 'validate', (request) => {
        ;(request.data ??= {}).approved = true
      })
    })
  }

  return reactive({
    label,
    title,
    approveAbsence,
    cancelAbsence: () => screen.cancelRequest(texts('cancel')),
    rejectAbsence: () => screen.rejectRequest(texts('reject')),
    reopenRequest: () => screen.saveRequestWithConfirmAndAction(texts('reopen'), 'reopen'),
  })
}
