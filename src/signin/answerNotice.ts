import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import { tellFailure } from './tellFailure'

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
    await tellFailure()
  } finally {
    hideLoading()
  }
}
