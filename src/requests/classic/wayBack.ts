import { isNewViewsUser } from '@/core/companies'
import { currentState, goBack, stateParams } from '@/core/navigation'
import type { Request } from '@/core/types'
import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import { isModalOpen } from '@/widgets/modals/modals'
import { lacksProject } from '../rules/neededProject'

/** True when nothing is missing, so that the request may be left or approved; otherwise the user has been told. */
export async function hasNeededProject(request: Request | undefined): Promise<boolean> {
  if (!lacksProject(request)) return true
  await showAlert(t('expense_detail.validations.fill_project'), t('expense_detail.validations.error'))
  return false
}

/** Kinds whose screen has done its work once they are stored. */
const leftOnceStored = new Set(['vacation', 'absence', 'overtime', 'expense'])

/** Somebody who is writing, or looking at something over the screen, is not thrown out of it. */
const isUserAtWork = () =>
  document.activeElement?.matches('input:not([readonly]), textarea, select') ||
  isModalOpen() ||
  document.querySelector('ion-alert, ion-action-sheet') !== null

/** The tap that has left a field, and so stored it, may be about to open the next one. */
const tap = () => new Promise((resolve) => setTimeout(resolve, 250))

/** The screen as it opens, to tell later whether the user is still on it. */
export function rememberScreen() {
  const state = currentState()
  const id = stateParams().id as string | undefined
  const isShown = () => currentState() === state && stateParams().id === id
  let leaving: Promise<void> | undefined
  /** Once, although a save on the way out leads back by itself. */
  const leave = () => (leaving ??= goBack().finally(() => (leaving = undefined)))
  let isLedAway = false
  return {
    id,
    isShown,
    leave,
    /** For a save before something else leads away: going back as well would end that way. */
    async whileLedAway<Result>(store: () => Promise<Result>): Promise<Result> {
      isLedAway = true
      return store().finally(() => (isLedAway = false))
    },
    async leaveOnceStored({ type }: Request, isStaying: () => boolean): Promise<void> {
      if (isLedAway || isNewViewsUser()) return
      if (!leftOnceStored.has(type)) return
      await tap()
      if (isShown() && !isUserAtWork() && !isStaying()) await leave()
    },
  }
}
export type RememberedScreen = ReturnType<typeof rememberScreen>
