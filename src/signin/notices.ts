import { watch, type Component } from 'vue'
import { rootScope } from '@/core/rootScope'
import { settings } from '@/core/settings'
import type { Company, Employee, WhoAmI } from '@/core/types'
import { applyLanguage, t } from '@/l10n/translator'
import { openModal } from '@/widgets/modals/modals'
import { dueTerms } from './dueTerms'

type Notice = 'gdpr_modal' | 'new_login_modal'

/** Opens the notice unless it is open; clearing its flag closes it, and so does the end of the session. */
async function openNotice(flag: Notice, load: () => Promise<{ default: Component }>): Promise<void> {
  if (rootScope[flag]) return
  rootScope[flag] = true
  try {
    const modal = await openModal(load, {}, { mustAnswer: true })
    const stop = watch(
      () => rootScope[flag] && rootScope.whoAmI,
      (isWanted) => isWanted || void modal.close(),
      { immediate: true },
    )
    void modal.closed.then(() => {
      stop()
      rootScope[flag] = false
    })
  } catch (failure) {
    rootScope[flag] = false
    throw failure
  }
}

async function checkPrivacyTerms(whoAmI: WhoAmI, company: Company): Promise<void> {
  const terms = dueTerms(whoAmI, company._id, { title: t('gdpr.title'), body: t('gdpr.body') })
  if (!terms) {
    // Those on show may be another company's.
    rootScope.gdpr_modal = false
    return
  }
  rootScope.gdpr_title = terms.title
  rootScope.gdpr_body = terms.body
  rootScope.gdpr_info = terms.message
  rootScope.newTerms = terms.areNew
  await openNotice('gdpr_modal', () => import('@/templates/gdpr-modal.vue'))
}

async function checkNewLogin({
  new_login,
  tittle,
  body,
}: NonNullable<WhoAmI['registered_login']>): Promise<void> {
  rootScope.new_login_title = tittle
  rootScope.new_login_body = body
  if (new_login) await openNotice('new_login_modal', () => import('@/templates/new-login-modal.vue'))
}

/** After each load of the session: what the user has to accept or to know before he goes on. */
export async function showNotices(
  whoAmI: WhoAmI,
  company: Company,
  user: Employee | undefined,
): Promise<void> {
  // These people accept the terms and confirm their devices at their own company.
  const elsewhere = settings.excludedMailDomain
  if (elsewhere && user?.email?.includes(`@${elsewhere}`)) return
  // The identity can bring another language, and what is accepted is the text that is read.
  if (whoAmI.language) await applyLanguage(whoAmI.language)
  if (rootScope.company?._id !== company._id) return
  if (user) await checkPrivacyTerms(whoAmI, company)
  if (company.parametrization.security_warning && whoAmI.registered_login) {
    await checkNewLogin(whoAmI.registered_login)
  }
}
