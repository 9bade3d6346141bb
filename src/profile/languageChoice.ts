import { computed } from 'vue'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import type { CodeRow } from '@/core/types'
import { LanguageService } from '@/l10n/LanguageService'
import { ownCatalogueOf } from '@/l10n/languageCodes'
import { applyLanguage, i18n, t } from '@/l10n/translator'
import { showActionSheet } from '@/platform/actionSheet'
import { tellFailure } from '@/signin/tellFailure'

export const offersLanguages = (): boolean =>
  Boolean(rootScope.company?.parametrization.show_language_selector_app)

/** Those that the company lets its people choose from. */
export function offeredLanguages(): CodeRow[] {
  const shown = rootScope.company?.parametrization.languages_to_show
  return offersLanguages() ? (rootScope.languages ?? []).filter(({ code }) => !shown || code in shown) : []
}

/** The classic way: a sheet, by which the phone changes first. */
export async function openLanguageSheet(): Promise<void> {
  const languages = offeredLanguages()
  const chosen = await showActionSheet({
    title: t('change-language'),
    buttons: languages.map(({ name }) => name),
    cancel: t('cancel-label'),
  })
  if (chosen) await LanguageService.changeLanguage(languages[chosen - 1].code)
}

/** The newer way: a screen, on which a language holds once the backend has taken it. */
export function LanguageCtrl() {
  /** The one in use: a phone can have stored another, which the user's account then overruled. */
  const lang = computed(() => {
    const codes = offeredLanguages().map(({ code }) => code)
    return (
      codes.find((code) => code === i18n.locale) ?? codes.find((code) => code === ownCatalogueOf(i18n.locale))
    )
  })

  async function changeLanguage(code: string): Promise<void> {
    if (code === lang.value) return
    showLoading()
    try {
      await LanguageService.setUserLanguage(code, { company_id: rootScope.company?._id ?? '' })
      await applyLanguage(code, true)
      // Some texts are written by the backend.
      eventBus.emit('setUserLanguageLoadData')
    } catch {
      await tellFailure()
    } finally {
      hideLoading()
    }
  }

  return { lang, changeLanguage }
}
