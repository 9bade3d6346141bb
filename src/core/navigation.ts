import { createEventBus } from './eventBus'
import { isAndroid } from '@/platform/device'

/** What a screen is opened with. Values that its address does not hold travel in memory. */
export type StateParams = Record<string, unknown>

export interface GoOptions {
  /** Opens the screen without an animation and without a way back. */
  root?: boolean
  /** Enters the screen anew even when it is the current one. */
  reload?: boolean
}

/** A screen by its name, and what its address opens it with. */
export interface ScreenAddress {
  state: string
  params: StateParams
}

/** What the shell's router does for everybody else. */
export interface Navigator {
  go(state: string, params?: StateParams, options?: GoOptions): Promise<void>
  goBack(count: number): Promise<void>
  hasWayBack(): boolean
  hasScreen(state: string): boolean
  screenAt(address: string): ScreenAddress | undefined
  currentState(): string | undefined
  dropScreens(states?: readonly string[]): void
  /** Parameters of the current screen, those from its address included. */
  params(): StateParams
}

let navigator: Navigator | undefined

export function useNavigator(shellNavigator: Navigator): void {
  navigator = shellNavigator
}

function shell(): Navigator {
  if (!navigator) throw new Error('The router has not started yet')
  return navigator
}

/** Completes when the screen has been entered; fails when there is no such screen or another move came first. */
export function go(state: string, params?: StateParams, options?: GoOptions): Promise<void> {
  const entered = shell().go(state, params, options)
  // Whoever only leads on does not wait for it, and a second tap replaces the first.
  entered.catch((failure) => console.log(`The way to "${state}" ended`, failure))
  return entered
}

/** To the screen from which the current one was opened, or as many screens back. */
export const goBack = (count = 1): Promise<void> => shell().goBack(count)

/** What a screen does, by its address. The setter gives the function that takes it back. */
function perScreen<Action>() {
  const actions = new Map<string, Action>()
  return {
    ofCurrent: () => actions.get(location.hash),
    set(action: Action): () => void {
      const { hash } = location
      actions.set(hash, action)
      return () => {
        if (actions.get(hash) === action) actions.delete(hash)
      }
    },
  }
}

const waysBack = perScreen<() => unknown>()

/** What a screen's own button does, which may have something to store or to ask first. */
export const setWayBack = waysBack.set

/** The phone's button does the same as the one on the screen. */
export const leaveScreen = (): void => void (waysBack.ofCurrent() ?? goBack)()

const storing = perScreen<(asks: boolean) => Promise<boolean>>()

/** For a screen that stores some of what is typed only when it is left; false while the user should stay. */
export const setStoreAndLeave = storing.set

/** For whatever leads away from a screen past its own button. Whoever does so in any case asks the user nothing. */
export const mayLeaveScreen = async (asks = true): Promise<boolean> =>
  (await storing.ofCurrent()?.(asks)) ?? true

/** Whether the current screen was opened from another; the five sections and the screens before a session were not. */
export const hasWayBack = (): boolean => navigator?.hasWayBack() ?? false

/** Whether this phone's layout has a screen of that name. */
export const hasScreen = (state: string): boolean => shell().hasScreen(state)

/** The screen of the session that a link names, in the words of either layout. */
export const screenAt = (address: string): ScreenAddress | undefined => navigator?.screenAt(address)

/**
 * Has screens that wait behind the current one built anew when the user comes back to them: those of the names, or all.
 * Then each section begins anew too.
 */
export const dropScreens = (states?: readonly string[]): void => shell().dropScreens(states)

export const currentState = (): string | undefined => navigator?.currentState()
export const stateParams = (): StateParams => shell().params()

/** The name of a screen in the layout of this phone. Where the layouts differ, callers name each in full. */
export const screenState = (screen: string): string =>
  isAndroid() ? `app.android_${screen}` : `tabsController.${screen}`

/** Screens whose work begins at their entry hear of a second entry here. */
export const stateReloads = createEventBus<Record<string, undefined>>()
