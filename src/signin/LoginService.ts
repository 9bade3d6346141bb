import { go } from '@/core/navigation'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { resetRootScope, rootScope } from '@/core/rootScope'
import { beginSession } from '@/core/sessionSpan'
import { forgetOthersWritten } from '@/held/unsent'
import { applyLanguage } from '@/l10n/translator'
import { crashReports } from '@/platform/crashReports'
import { closeOverlays } from '@/platform/dialogs'
import { webView } from '@/platform/webView'
import { registerUser, renewPush, sendDeviceRecord } from '@/core/deviceRecord'
import { matchAppIcon } from '@/core/companyIcon'
import { forgetUser } from './formerUser'
import { userLogin } from './userLogin'

/** What the backend answers to a sign-in. */
export interface SessionUser {
  _id: string
  email: string
  companies_id: string
  language?: string
  /** Somebody else has vouched for the user. */
  sso?: boolean
}

export const LoginService = {
  /** What every successful sign-in ends with. `typed` stands in for an address that the reply lacks. */
  async logUserIn(user: SessionUser, typed?: string | null): Promise<void> {
    const email = user.email || typed || ''
    userLogin.password = null
    beginSession()
    // A link can sign somebody in while another one's form is open, which would then send for the wrong person.
    if (rootScope.whoAmI) closeOverlays()
    const formerUser = persistentStorage.get('userID')
    if (formerUser && formerUser !== user._id) {
      // His session has ended without a sign-out. The icon is matched below, and Google's part is the new user's.
      forgetUser(['language', 'customLogoName', 'signedWithGoogle'])
    }
    persistentStorage.set('userEmail', email)
    forgetOthersWritten()
    persistentStorage.set('userID', user._id)
    persistentStorage.set('companyID', user.companies_id)
    if (user.language) void applyLanguage(user.language, true)
    crashReports?.setUser(email, { user_id: user._id, companies_id: user.companies_id })
    void matchAppIcon(user.companies_id)
    renewPush()
    registerUser()
    void sendDeviceRecord()

    // The phone may close the app as soon as it leaves this screen.
    await backUpSettings()
    webView.syncCookies?.()
    await go('loadingData', {}, { root: true, reload: true })
    // A link can sign somebody in during the session of somebody else.
    resetRootScope()
  },
}
