import { computed, ref } from 'vue'
import { go, screenState } from '@/core/navigation'
import { getFullNameFromEmployee } from '@/core/people'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { LanguageService } from '@/l10n/LanguageService'
import { t } from '@/l10n/translator'
import { showActionSheet } from '@/platform/actionSheet'
import { appInfo } from '@/platform/appInfo'
import { biometrics } from '@/platform/biometrics'
import { showConfirm } from '@/platform/dialogs'
import { logout } from '@/signin/logout'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { sectionsOf } from './sections'

/** The employee's own corner: who is signed in, how the phone lets him in, his language, and the way out. */
export function ProfileCtrl() {
  const touchIdEnabled = ref(persistentStorage.get('touchIdEnabled') === true)
  const version = ref('')
  void appInfo?.().then((info) => (version.value = `${info.version} (${info.build})`))

  const fullName = computed(() => getFullNameFromEmployee(rootScope.employee))
  const offersLanguages = computed(() =>
    Boolean(rootScope.company?.parametrization.show_language_selector_app),
  )

  const sections = computed(() => sectionsOf(rootScope.employee, rootScope.company))

  async function toggleTouchId(isOn: boolean) {
    // Without a sensor the next start would check nothing, and let anybody in.
    if (isOn && (await biometrics.state().catch(() => 'missing')) === 'missing') {
      return showErrorMessage(t('toasts.no-biometrics'))
    }
    touchIdEnabled.value = isOn
    persistentStorage.set('touchIdEnabled', isOn)
    // A switch is often turned twice.
    setTimeout(() => void backUpSettings(), 1000)
  }

  async function changeLanguage() {
    const shown = rootScope.company?.parametrization.languages_to_show
    const languages = (rootScope.languages ?? []).filter(({ code }) => !shown || code in shown)
    const chosen = await showActionSheet({
      title: t('change-language'),
      buttons: languages.map(({ name }) => name),
      cancel: t('cancel-label'),
    })
    if (chosen) await LanguageService.changeLanguage(languages[chosen - 1].code)
  }

  async function showConfirmLogout() {
    const button = await showConfirm({
      title: t('logout.title'),
      message: t('logout.body'),
      buttons: [{ text: t('logout.exit'), destructive: true }, t('logout.cancel')],
    })
    if (button === 1) await logout()
  }

  return {
    fullName,
    version,
    touchIdEnabled,
    toggleTouchId,
    offersLanguages,
    changeLanguage,
    sections,
    openSection: (screen: string) => go(screenState(screen)),
    showConfirmLogout,
  }
}
