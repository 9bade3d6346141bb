import type { InjectionKey } from 'vue'
import {
  isNavigationFailure,
  NavigationFailureType,
  type Router,
  type RouteLocationResolved,
} from 'vue-router'
import { mayLeaveScreen, stateReloads, type Navigator, type StateParams } from '@/core/navigation'
import { isAndroid } from '@/platform/device'
import { createHistory } from './history'
import type { IonicRouting } from './ionicRouting'
import { fetchRequest } from './requestFetch'
import type { Section } from './routeTable'
import { addressHere, isSectionRoot, sectionAddress } from './sectionAddress'
import { addressParams, locationOf, paramsOf } from './stateParams'

type Move = Parameters<IonicRouting['navigate']> extends [unknown, ...infer How] ? How : never

const asRoot: Move = ['replace', 'root']
const backwards: Move = ['pop', 'back']
const forwards: Move = ['push', 'forward']
/** Both sections stay as they are. */
const toOtherTab: Move = ['push', 'none']

export interface ShellNavigator extends Navigator {
  /** By tab or by menu. */
  openSection(section: Section): Promise<void>
}

export const shellNavigator: InjectionKey<ShellNavigator> = Symbol('shellNavigator')

/** Navigation by state name, on the router of this phone's layout. */
export function createNavigator(router: Router, ionic: IonicRouting): ShellNavigator {
  const hasTabs = !isAndroid()
  const history = createHistory({ perSection: hasTabs })
  let opensRoot = false
  let arriving: Promise<void> | undefined

  /** Ionic shows the wrong screen when it is sent on while another is still coming in, as by two quick taps. */
  async function arrival(): Promise<void> {
    while (arriving) await arriving
  }

  function noteArrival(): void {
    const own = ionic.arrival().then(() => {
      if (arriving !== own) return
      arriving = undefined
      const shown = router.currentRoute.value.path
      // With the side menu no way leads back from a section: of all that was open only the other sections stay.
      if (!hasTabs && isSectionRoot(shown)) ionic.drop(({ path }) => path !== shown && !isSectionRoot(path))
    })
    arriving = own
  }

  router.beforeResolve((to) => fetchRequest(to, ionic.isBuilt))

  router.afterEach((to, from, failure) => {
    if (failure) return
    if (to.path !== from.path) noteArrival()
    const isRoot = opensRoot || isSectionRoot(to.path)
    opensRoot = false
    const address = isSectionRoot(to.path) ? to.path : to.fullPath
    const dropped = history.enter({ address, section: to.meta.section, isRoot })
    const paths = dropped.map((visit) => visit.address.split('?')[0])
    if (paths.length) ionic.drop(({ path }) => paths.includes(path) && !isSectionRoot(path))
  })

  /** Completes when the screen has been entered; Ionic's own way tells nobody. */
  function move(to: RouteLocationResolved, how: Move): Promise<void> {
    return new Promise((resolve, reject) => {
      const isOurs = (other: { fullPath: string }) => other.fullPath === to.fullPath
      const stops = [
        router.afterEach((entered, _from, failure) => {
          if (!isOurs(entered)) return
          stop()
          if (failure && !isNavigationFailure(failure, NavigationFailureType.duplicated)) reject(failure)
          else resolve()
        }),
        router.onError((error, entered) => {
          if (!isOurs(entered)) return
          stop()
          reject(error as Error)
        }),
      ]
      const stop = () => stops.forEach((one) => one())
      opensRoot = how === asRoot
      ionic.navigate(to, ...how)
    })
  }

  /** Back to a screen or, where it cannot open any more, to the beginning of its section: no way may end nowhere. */
  async function returnTo(address: string, how: Move): Promise<void> {
    const to = router.resolve(address)
    const { section } = to.meta
    try {
      await move(to, how)
    } catch (failure) {
      // The user has gone elsewhere meanwhile.
      if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return
      if (!section || !isNavigationFailure(failure, NavigationFailureType.aborted)) throw failure
      await move(router.resolve(sectionAddress(section)), how)
    }
  }

  function locate(state: string, params: StateParams): RouteLocationResolved {
    if (!router.hasRoute(state)) throw new Error(`There is no screen named "${state}"`)
    const declared = router.getRoutes().find((record) => record.name === state)?.meta.route
    return router.resolve(locationOf(state, params, declared?.query ?? {}, declared?.params ?? {}))
  }

  /** A section begins a history of its own; a screen behind the current one is returned to. */
  function wayTo(to: RouteLocationResolved): Move {
    const { section } = router.currentRoute.value.meta
    if (!isSectionRoot(to.path)) return history.isOnTrail(to.fullPath) ? backwards : forwards
    if (to.meta.section === section) return backwards
    return toOtherTab
  }

  return {
    async go(state, params = {}, options = {}) {
      const to = locate(state, params)
      await arrival()
      const current = router.currentRoute.value
      if (current.fullPath === to.fullPath && options.reload) {
        stateReloads.emit(state)
        return
      }
      await move(to, options.root ? asRoot : wayTo(to))
      // The screen is there already and would not notice that it is asked for something else.
      if (current.path === to.path && current.fullPath !== to.fullPath) stateReloads.emit(state)
    },

    async openSection(section) {
      await arrival()
      const root = sectionAddress(section)
      const isOpen = router.currentRoute.value.meta.section === section
      if (!(await mayLeaveScreen())) return
      const last = hasTabs && !isOpen ? history.last(section)?.address : undefined
      await returnTo(last ?? root, isOpen ? backwards : toOtherTab)
    },

    async goBack(count) {
      await arrival()
      const { section } = router.currentRoute.value.meta
      const { to, left } = history.wayBack(count)
      const address = to?.address ?? (section && sectionAddress(section))
      if (!address) return
      await returnTo(address, backwards)
      history.forget(left)
    },

    dropScreens(states) {
      const shown = router.currentRoute.value.path
      ionic.drop(({ path, name = '' }) => path !== shown && (!states || states.includes(name)))
      if (!states) history.startAnew()
    },

    hasWayBack() {
      const current = history.current()
      return Boolean(current && !current.isRoot && (current.section || history.wayBack().to))
    },
    hasScreen: (state) => router.hasRoute(state),
    screenAt(address) {
      const own = addressHere(address)
      const to = own && router.resolve(own)
      return to && to.name ? { state: to.name.toString(), params: addressParams(to) } : undefined
    },
    currentState: () => router.currentRoute.value.name?.toString(),
    params: () => paramsOf(router.currentRoute.value),
  }
}
