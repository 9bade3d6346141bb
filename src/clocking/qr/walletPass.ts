import { onScopeDispose } from 'vue'
import { http } from '@/core/http'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import { sessionSignal } from '@/core/sessionSpan'
import { settings } from '@/core/settings'
import { t } from '@/l10n/translator'
import { openPage } from '@/platform/inAppBrowser'
import { offerPass } from '@/platform/wallet'
import { oneStepAtATime } from '@/requests/confirmations'
import { showErrorMessage, showSuccessMessage } from '@/widgets/messages/toasts'

/** Made by the company's own host, whichever backend the app speaks to. */
const passAddress = () =>
  `${settings.productionBaseUrl}/passkit/generate?companies_id=${rootScope.company?._id}&mobile=true`

/** Whose pass it is, the backend knows by the session, which the phone's own browser doesn't have. */
async function readPass(signal: AbortSignal): Promise<Blob> {
  const { data } = await http.get<Blob>(passAddress(), { responseType: 'blob', signal })
  // A pass is a zip archive; the sign-in page of a Wi-Fi is none.
  if ((await data.slice(0, 2).text()) !== 'PK') throw new Error('The answer is no pass')
  return data
}

/** Gives the function by which the employee puts his pass for the kiosk into the phone's wallet. */
export function walletPass(): () => Promise<void> {
  const { guarded } = oneStepAtATime()
  let isGone = false
  onScopeDispose(() => (isGone = true))

  async function offer(signal: AbortSignal): Promise<void> {
    showLoading()
    try {
      const pass = await readPass(signal)
      if (isGone || signal.aborted) return
      const outcome = await offerPass!(pass)
      if (outcome === 'kept-already') showSuccessMessage(t('toasts.pass_kept_already'))
      if (outcome === 'no-wallet') showErrorMessage(t('toasts.no_wallet'))
    } catch (failure) {
      console.error('The pass could not be offered', failure)
      if (!isGone && !signal.aborted) showErrorMessage(t('toasts.error_try_again'))
    } finally {
      hideLoading()
    }
  }

  return async () => {
    // There the browser is the one that has the session.
    if (!offerPass) return openPage(passAddress())
    await guarded(() => offer(sessionSignal()))
  }
}
