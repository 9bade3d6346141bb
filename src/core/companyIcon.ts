import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { settings } from '@/core/settings'
import { appIcon } from '@/platform/appIcon'

const companyIcon = 'tolmira-icon'

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

async function changeIcon(name: string | undefined): Promise<void> {
  try {
    if (!(await appIcon?.isSupported())) return
    // iOS tells the user about it in a dialog, which must not meet the change of screens.
    await wait(500)
    await appIcon?.change(name)
    if (name) persistentStorage.set('customLogoName', name)
    else persistentStorage.remove('customLogoName')
    await backUpSettings()
  } catch (failure) {
    console.log('The icon of the app could not be changed', failure)
  }
}

/** On iOS the app wears the icon of the one company that has its own, and takes it off for everybody else. */
export async function matchAppIcon(companyId: string): Promise<void> {
  if (!appIcon) return
  if (companyId === settings.iconCompanyId) return changeIcon(companyIcon)
  if (!persistentStorage.get('customLogoName')) return
  persistentStorage.remove('customLogoName')
  void backUpSettings()
  await changeIcon(undefined)
}

export const restoreAppIcon = (): Promise<void> => changeIcon(undefined)
