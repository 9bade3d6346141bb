import { eventBus } from '@/core/eventBus'
import { stayWithShownCompany } from '@/core/activeCompany'
import { backUpSettings, persistentStorage, type PushPayload } from '@/core/persistentStorage'
import { dropScreens, mayLeaveScreen } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import { keepAllWritten } from '@/held/unsent'
import { uncoverScreens } from '@/platform/dialogs'
import { tellFailure } from '@/signin/tellFailure'
import { isAt, nextArrival } from '../whereabouts'
import type { NavigationStep } from './NotificationNavigatorService'
import { shiftNavigation } from './shiftNavigation'

function setPending(target: PushPayload | undefined): void {
  if (target) persistentStorage.set('notification', target)
  else persistentStorage.remove('notification')
  void backUpSettings()
}

/** Whoever is not let in as the user it was meant for shall not be led anywhere. */
export const dropPendingTarget = (): void => setPending(undefined)

/** The screen that was entered last settles before the next one opens. */
const settled = () => new Promise<void>((resolve) => setTimeout(resolve, 100))

async function completeSession(): Promise<void> {
  const { sessionLoaded } = await import('../session/reloadSession')
  // The loading screen loads by itself, and offers to try again.
  if (isAt('loading')) await nextArrival('inside')
  else await sessionLoaded()
  // Meanwhile the target may have asked for another company.
  if (rootScope.company?._id !== persistentStorage.get('companyID')) await sessionLoaded()
  eventBus.emit('finishedLoadData')
  await settled()
}

/** The first of the steps begins a section, from where nothing may lead back to the former company's figures. */
async function enterOtherCompany(steps: NavigationStep[], value: PushPayload['value']): Promise<void> {
  const { leaveFormerCompany } = await import('@/company/switchCompany')
  leaveFormerCompany()
  await shiftNavigation(steps.slice(0, 1), value)
  // The screen that was on show until now.
  dropScreens()
  await shiftNavigation(steps.slice(1), value)
}

let latest: PushPayload | undefined

/**
 * Leads to what a notification or a link is about. Before the user has been let in it waits, and a later target
 * takes its place.
 */
export async function followTarget(
  target: PushPayload,
  chooseCompany?: (target: PushPayload, isWanted: () => boolean) => Promise<void>,
): Promise<void> {
  const user = persistentStorage.get('userID')
  if (!user) return
  setPending(target)
  if (!target.companies_id) return
  latest = target
  const isWanted = () =>
    latest === target &&
    persistentStorage.get('userID') === user &&
    persistentStorage.get('notification') !== null

  const formerCompany = rootScope.company?._id
  if (isAt('outside')) await nextArrival('loading')
  if (!isWanted()) return
  try {
    await chooseCompany?.(target, isWanted)
    if (isWanted()) await completeSession()
  } catch {
    console.log('The session could not be loaded for the notification')
    if (!isWanted()) return
    // Whoever still wants it taps again; he must not be led away later from what he does by then.
    setPending(undefined)
    stayWithShownCompany()
    await tellFailure()
    return
  }
  // It knows every kind of request, which the sign-in screen need not wait for.
  const { NotificationNavigatorService } = await import('./NotificationNavigatorService')
  // He wants to see what he has tapped, also where this fails.
  await mayLeaveScreen(false)
  if (!isWanted()) return
  setPending(undefined)
  const isClocking = target.entity === 'request' && target.value?.type === 'clocking'
  const entity = isClocking ? 'clocking' : (target.entity ?? '')
  // A name that every object knows, such as "constructor", leads nowhere.
  const stepsOf = Object.hasOwn(NotificationNavigatorService, entity) && NotificationNavigatorService[entity]
  const steps = stepsOf ? stepsOf(target) : []
  const isElsewhere = formerCompany && formerCompany !== rootScope.company?._id
  if (!steps.length && !isElsewhere) return
  // What is not stored is there again when its screen or form is opened the next time.
  keepAllWritten()
  await uncoverScreens()
  await (isElsewhere ? enterOtherCompany : shiftNavigation)(steps, target.value)
}
