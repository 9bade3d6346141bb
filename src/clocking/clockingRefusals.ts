import { callFailure } from '@/core/CallFailure'
import { t } from '@/l10n/translator'
import { textIfAny } from '@/l10n/valueNames'
import { showAlert } from '@/platform/dialogs'
import { phoneEvents } from '@/platform/phoneEvents'
import { vibrate } from '@/platform/vibration'
import { showErrorMessage } from '@/widgets/messages/toasts'

/** What the backend refuses in a clocking, and the text that says so. */
const texts: Record<string, string | undefined> = {
  blocked_clocking: 'clocking_out_schedule',
  blocked_device: 'clocking_mobile_not_allowed',
  only_one_clocking_violated: 'clocking_only_one',
  cannot_open_new_clocking: 'clocking_opened',
  clocking_future_dates: 'clocking_future',
  effective_time_clocking_limit_exceeded: 'effective_time_clocking_limit_exceeded',
  block_clocking_without_gps: 'block_clocking_without_gps',
}

/** The backend's word for why it has refused a clocking. */
export const refusalCode = (failure: unknown): string | undefined =>
  (callFailure(failure).data as { code?: string } | null | undefined)?.code

/** Companies have rules of their own; some are told in the catalogues by the backend's word for them. */
const messageOf = (code: string | undefined, general: string): string =>
  (code && textIfAny(`toasts.${code}`, t)) || t(general)

/** Tells why a clocking was not stored; a refusal without a text of its own, or no answer, has the general one. */
export async function tellClockingRefusal(
  code: string | undefined,
  general = 'toasts.update_fail',
): Promise<void> {
  const text = code && texts[code]
  showErrorMessage(text ? t(`toasts.${text}`) : messageOf(code, general))
  if (!text) return
  // Felt in a pocket or at a noisy gate; and whatever the refusal is about is looked at again.
  vibrate(500)
  phoneEvents.emit('resume')
  if (code === 'block_clocking_without_gps')
    await showAlert(t('alert.block_clocking_without_gps'), t('clocking_detail.validations.error'))
}
