import { inject, nextTick } from 'vue'
import type { RouteLocationRaw, Router } from 'vue-router'

type Action = 'push' | 'replace' | 'pop'
type Direction = 'forward' | 'back' | 'root' | 'none'

/** The part of Ionic's router that decides how the next screen comes in and which ones stay built. */
export interface IonicRouting {
  navigate(to: RouteLocationRaw, action: Action, direction: Direction): void
  /** Whether the screen stands as the user has left it. */
  isBuilt(path: string): boolean
  /** Takes down screens that are hidden behind others. */
  drop(isMeant: (screen: { path: string; name?: string }) => boolean): void
  /** Until the screen that has just been entered is the one that shows. */
  arrival(): Promise<void>
}

interface NavManager {
  handleNavigate(to: RouteLocationRaw, action: Action, direction: Direction): void
}

interface BuiltScreen {
  pathname: string
  /** The layout around the screens has no name of its own. */
  matchedRoute: { name?: string | symbol; instances: object }
  mount: boolean
  ionRoute: boolean
  ionPageElement?: HTMLElement
}

interface ViewStacks {
  getViewStack(outletId: string): BuiltScreen[] | undefined
  /** Those of its screens that are built. */
  getChildrenToRender(outletId: string): BuiltScreen[]
}

interface Outlet {
  id: string
  $el: Element
  components: BuiltScreen[]
}

/** Ionic's outlets, in which it keeps the built screens: one for the whole app, and one inside the layout. */
const outlets = new Map<string, Outlet>()

export const keepScreenOutlet = (outlet: unknown): void => {
  if (outlet) outlets.set((outlet as Outlet).id, outlet as Outlet)
}

/** After the layout has gone with its session: Ionic and the router would hold its last screens, and what they show. */
export function forgetScreens(router: Router): void {
  for (const [id, { $el }] of outlets) if (!$el.isConnected) outlets.delete(id)
  const shown = router.currentRoute.value.matched
  for (const route of router.getRoutes()) if (!shown.includes(route)) route.instances = {}
}

/** Longer than any animation between two screens; a phone that has gone to sleep may not end one. */
const longestArrival = 1000

const pause = (milliseconds?: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

async function arrival(): Promise<void> {
  await nextTick()
  // An outlet changes its screens one after the other. A change from itself to itself does nothing but wait its turn.
  const turns = [...document.querySelectorAll('ion-router-outlet')].map((outlet) =>
    outlet.commit(outlet, outlet),
  )
  await Promise.race([Promise.all(turns), pause(longestArrival)])
  // Ionic hides the screen that was left right after its change.
  await pause()
}

export function useIonicRouting(): IonicRouting {
  const navManager = inject<NavManager>('navManager')!
  const viewStacks = inject<ViewStacks>('viewStacks')!
  const builtScreens = () =>
    [...outlets.keys()]
      .flatMap((id) => viewStacks.getViewStack(id) ?? [])
      .filter(({ mount, matchedRoute }) => mount && matchedRoute.name)

  /** Of each route Ionic holds on to the screen that was taken down last, with all its elements. */
  function releaseScreens(): void {
    const screens = [...outlets.keys()].flatMap((id) => viewStacks.getViewStack(id) ?? [])
    const inUse = new Set(screens.filter(({ mount }) => mount).map(({ matchedRoute }) => matchedRoute))
    for (const { matchedRoute } of screens) if (!inUse.has(matchedRoute)) matchedRoute.instances = {}
  }

  return {
    navigate: (to, action, direction) => navManager.handleNavigate(to, action, direction),
    arrival: () => arrival().then(releaseScreens),
    isBuilt: (path) => builtScreens().some(({ pathname }) => pathname === path),
    drop(isMeant) {
      for (const screen of builtScreens()) {
        const { pathname: path, matchedRoute } = screen
        if (!isMeant({ path, name: matchedRoute.name?.toString() })) continue
        Object.assign(screen, { mount: false, ionRoute: false, ionPageElement: undefined })
      }
      // By itself an outlet takes them down at the next change of screen. One that is entered by then would be taken
      // for the old one, and never show.
      for (const [id, outlet] of outlets) {
        if (viewStacks.getViewStack(id)) outlet.components = viewStacks.getChildrenToRender(id)
      }
    },
  }
}
