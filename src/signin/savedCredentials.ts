import { t } from '@/l10n/translator'
import { showAlert, showConfirm } from '@/platform/dialogs'
import { secureStorage } from '@/platform/secureStorage'
import type { Credentials } from './userLogin'

// Failures are logged by their message alone: what the store says may hold what it stores.
const note = (what: string) => (failure: unknown) =>
  console.log(what, (failure as Error | undefined)?.message)

/** Whether the phone keeps an address and a password; never in a browser. */
export async function hasSavedCredentials(): Promise<boolean> {
  const email = await secureStorage?.get('email').catch(note('The secure storage could not be read'))
  return Boolean(email)
}

export async function readSavedCredentials(): Promise<Credentials | undefined> {
  const [email, password] = await Promise.all([
    secureStorage?.get('email'),
    secureStorage?.get('password'),
  ]).catch((failure: unknown) => {
    note('The saved credentials could not be read')(failure)
    return []
  })
  return email && password ? { email, password } : undefined
}

/** After a sign-in with a typed password, and only while nothing is kept. */
export async function offerToSave({ email, password }: Credentials): Promise<void> {
  if (!secureStorage || (await hasSavedCredentials())) return
  const button = await showConfirm({
    title: t('login.save_credentials.title'),
    message: t('login.save_credentials.body'),
    buttons: [t('login.save_credentials.yes'), t('login.save_credentials.no')],
  })
  if (button !== 1) return
  try {
    // The address counts as "something is kept", so it comes last here and goes last below.
    await secureStorage.set('password', password)
    await secureStorage.set('email', email)
  } catch (failure) {
    note('The credentials could not be saved')(failure)
  }
}

/** Asks first. Whether they are gone. */
export async function removeSavedCredentials(): Promise<boolean> {
  const button = await showConfirm({
    title: t('login.remove_credentials.title'),
    message: t('login.remove_credentials.body'),
    buttons: [
      { text: t('login.remove_credentials.yes'), destructive: true },
      t('login.remove_credentials.cancel'),
    ],
  })
  if (button !== 1) return false
  try {
    await secureStorage?.remove('password')
    await secureStorage?.remove('email')
    return true
  } catch (failure) {
    note('The saved credentials could not be deleted')(failure)
    await showAlert(t('login.alerts.error_try_again'), t('login.alerts.error'))
    return false
  }
}
