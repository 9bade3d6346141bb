import { computed, onScopeDispose, ref } from 'vue'
import { eventBus } from '@/core/eventBus'
import { rootScope } from '@/core/rootScope'
import { i18n, t } from '@/l10n/translator'
import { appInfo } from '@/platform/appInfo'
import { showAlert } from '@/platform/dialogs'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { openForm } from './forms/openForm'
import { openLanguageSheet, offersLanguages } from './languageChoice'
import { menuRows } from './menu/menuRows'
import { isMenuOperation, openMenuEntry, openScreen } from './menu/openMenuEntry'
import { ownerCheckSwitch } from './ownerCheckSwitch'
import { personalRows } from './personalRows'
import { ownPhoto } from './photo'

const photoFailure = 'Error al subir la foto. Inténtelo de nuevo'

/** The employee's own corner: who he is, the way to everything about him, how the phone lets him in, and the way out. */
export function ProfileCtrl({ isNewer }: { isNewer: boolean }) {
  const version = ref('')
  void appInfo?.().then((info) => (version.value = `${info.version} (${info.build})`))

  const photo = ownPhoto({ isNewer })

  async function changePicture(): Promise<void> {
    try {
      await photo.change()
    } catch {
      if (isNewer) await showAlert(photoFailure, 'Ok')
      else showErrorMessage(photoFailure)
    }
  }

  const personalData = computed(() =>
    rootScope.employee
      ? personalRows(rootScope.employee, rootScope.company, {
          isNewer,
          t: isNewer ? i18n.t : t,
          edit: () => openForm('personalData', isNewer),
          showAdditionalData: () =>
            void openScreen(['app.android_additional_data', 'tabsController.additionalData']),
        })
      : [],
  )

  const menu = computed(() => menuRows(isNewer))
  onScopeDispose(
    eventBus.on('navigateToProfileInfo', (name) => {
      if (isMenuOperation(name)) void openMenuEntry(name)
    }),
  )

  const changeLanguage = () =>
    isNewer
      ? openScreen(['app.android_profile_language', 'tabsController.profile_language'])
      : openLanguageSheet()

  return {
    picture: photo.address,
    /** Also while it is still being loaded. */
    hasPicture: photo.hasPhoto,
    changePicture,
    personalData,
    menu,
    ownerCheck: ownerCheckSwitch(),
    offersLanguages: computed(offersLanguages),
    changeLanguage,
    version,
  }
}
