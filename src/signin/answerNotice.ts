import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { showToast } from '@/platform/toast'

/** A notice closes once its answer has arrived; until then it stays for another try. */
export async function answerNotice(
  notice: 'gdpr_modal' | 'new_login_modal',
  send: () => Promise<unknown>,
): Promise<void> {
  showLoading()
  try {
    await send()
    rootScope[notice] = false
  } catch {
    const problem = navigator.onLine ? 'toasts.error_try_again' : 'common.no-connection'
    await showToast(t(problem), { position: 'top', tone: 'error' })
  } finally {
    hideLoading()
  }
}
