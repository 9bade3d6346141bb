import { t } from '@/l10n/translator'
import { showToast } from '@/platform/toast'

/** A call has failed, and nothing has changed: the user can try again. */
export async function tellFailure(): Promise<void> {
  const problem = navigator.onLine ? 'toasts.error_try_again' : 'common.no-connection'
  await showToast(t(problem), { position: 'top', tone: 'error' })
}
