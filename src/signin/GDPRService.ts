import { CrudService } from '@/core/CrudService'
import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import type { BackendRecord } from '@/core/types'
import { t } from '@/l10n/translator'
import { showConfirm } from '@/platform/dialogs'
import { deviceRecord } from '@/core/deviceRecord'
import { answerNotice } from './answerNotice'
import { checksumOf } from './dueTerms'
import { logoutUser } from './logout'

/** What the user accepts: exactly the texts on show. */
function acceptance() {
  const { company, gdpr_title = '', gdpr_body = '', gdpr_info } = rootScope
  return {
    users_id: persistentStorage.get('userID'),
    companies_id: company?._id,
    checksum: checksumOf({ title: gdpr_title, body: gdpr_body }),
    device: deviceRecord._id ? { ...deviceRecord } : 'unknown device',
    version: gdpr_info?.version ?? 1,
    _id: gdpr_info?._id ?? null,
    which_is: 'gdpr',
  }
}

export const GDPRService = {
  async accept(): Promise<void> {
    const button = await showConfirm({
      title: t('gdpr.accept.title'),
      message: t('gdpr.accept.body'),
      buttons: [t('gdpr.accept.accept'), t('gdpr.accept.cancel')],
    })
    if (button !== 1) return
    await answerNotice('gdpr_modal', () => new CrudService('gdpr').tell(acceptance() as BackendRecord))
  },

  /** Whoever does not accept cannot use the app. */
  async reject(): Promise<void> {
    const button = await showConfirm({
      title: t('gdpr.reject.title'),
      message: t('gdpr.reject.body'),
      buttons: [{ text: t('gdpr.reject.reject'), destructive: true }, t('gdpr.reject.cancel')],
    })
    if (button !== 1) return
    await answerNotice('gdpr_modal', () => logoutUser(true))
  },
}
