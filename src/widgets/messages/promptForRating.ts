import { backUpSettings } from '@/core/persistentStorage'
import { settings } from '@/core/settings'
import { t } from '@/l10n/translator'
import { askForReview } from '@/platform/appReview'
import { isIOS } from '@/platform/device'
import { showConfirm } from '@/platform/dialogs'
import { openPage } from '@/platform/inAppBrowser'

/** So often something has to have gone well before the user is asked; he is asked once. */
const usesBeforePrompt = 3
/** Without the prefix of the settings: it outlives a sign-out. */
const usesKey = 'ratingUses'

function isDue(): boolean {
  const uses = Number(localStorage.getItem(usesKey)) + 1
  localStorage.setItem(usesKey, String(uses))
  void backUpSettings()
  return uses === usesBeforePrompt
}

const storePage = () =>
  isIOS()
    ? settings.iosStoreId && `https://apps.apple.com/app/id${settings.iosStoreId}?action=write-review`
    : settings.androidStoreUrl

async function rate(): Promise<void> {
  try {
    if (askForReview) return await askForReview()
  } catch {
    console.log('The phone cannot ask for a review')
  }
  const page = storePage()
  if (page) openPage(page)
}

const asksYes = async (key: string) =>
  (await showConfirm({
    message: t(key).replace('%@', 'Quorvelin'),
    buttons: [t('appRate.yesButtonLabel'), t('appRate.noButtonLabel')],
  })) === 1

/** Asks whether the user likes the app: who does may rate it, others may write to us. */
export async function promptForRating(immediately = false): Promise<void> {
  if (!immediately && !isDue()) return
  if (await asksYes('appRate.appRatePromptTitle')) return rate()
  if (await asksYes('appRate.feedbackPromptTitle')) {
    window.open(`mailto:${settings.supportEmail}?subject=${encodeURIComponent('App Failure')}`)
  }
}
