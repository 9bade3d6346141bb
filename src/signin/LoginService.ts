import { go } from '@/core/navigation'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { applyLanguage } from '@/l10n/translator'

/** What the backend answers to a sign-in. */
export interface SessionUser {
  _id: string
  email: string
  companies_id: string
  language?: string
  sso?: boolean
}

export const LoginService = {
  /** What every successful sign-in ends with. */
  logUserIn(user: SessionUser): void {
    persistentStorage.set('userEmail', user.email)
    persistentStorage.set('userID', user._id)
    persistentStorage.set('companyID', user.companies_id)
    if (user.language) void applyLanguage(user.language, true)
    void backUpSettings()
    void go('loadingData', {}, { root: true, reload: true })
  },
}
