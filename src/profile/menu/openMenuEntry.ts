import { dropLoading, showLoading } from '@/core/loadingOverlay'
import { go, type StateParams } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import { biometrics } from '@/platform/biometrics'
import { isAndroid } from '@/platform/device'
import { menuEntries, screenStates, type MenuOperation } from './menuEntries'

/** Most screens are there at once; the indicator would only flicker. */
const patience = 250

/** Opens the screen of the present layout, and says so when it takes its time. */
export async function openScreen([android, tabs]: readonly [string, string], params?: StateParams) {
  const waiting = setTimeout(showLoading, patience)
  try {
    await go(isAndroid() ? android : tabs, params)
  } catch (failure) {
    console.log('The screen could not be opened', failure)
    dropLoading()
  } finally {
    clearTimeout(waiting)
  }
}

/** Whoever holds the phone may not be its owner. A phone that can't tell lets him pass, one that refuses does not. */
async function passesOwnerCheck(): Promise<boolean> {
  const state = await biometrics.state().catch(() => 'missing' as const)
  if (state !== 'available') return state === 'missing'
  try {
    await biometrics.verify('Verificación de huella')
    return true
  } catch {
    console.log('error authenticating')
    return false
  }
}

export async function openMenuEntry(operation: MenuOperation): Promise<void> {
  if (operation === 'showPin' && !(await passesOwnerCheck())) return
  // Only the tabs' address has room for it.
  const params = operation === 'showShifts' && !isAndroid() ? { id: rootScope.employee?._id } : {}
  await openScreen(screenStates(operation, rootScope.company?.parametrization), params)
}

/** Entries are also asked for by name, and not every name is one of ours. */
export const isMenuOperation = (name: unknown): name is MenuOperation =>
  typeof name === 'string' && Object.hasOwn(menuEntries, name)
