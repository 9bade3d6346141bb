import { createRouter } from '@ionic/vue-router'
import { createWebHashHistory } from 'vue-router'
import type { Component } from 'vue'
import type { NavigationGuard, Router, RouteRecordRaw } from 'vue-router'
import { dropLoading } from '@/core/loadingOverlay'
import { isAndroid } from '@/platform/device'
import { screens, type ScreenRoute, type Section } from './routeTable'
import { chooseScreen, loadTemplate } from './screenRegistry'
import { arriveAt } from './whereabouts'

declare module 'vue-router' {
  interface RouteMeta {
    section?: Section
    route?: ScreenRoute
  }
}

/** Screens before and between sessions, which belong to neither layout. */
const rootScreens = [
  { name: 'default', path: '/default', template: 'default' },
  { name: 'signIn', path: '/signIn', template: 'sign-in' },
  { name: 'newSignIn', path: '/new-signIn', template: 'new-sign-in' },
  { name: 'newSignInPass', path: '/new-signInPass', template: 'new-sign-in-pass' },
  { name: 'authenticate', path: '/authenticate', template: 'authenticate' },
  { name: 'loadingData', path: '/loadingData', template: 'loading-data' },
]

function recordOf(screen: ScreenRoute, name: string, path: string, alias?: string): RouteRecordRaw {
  const { template } = screen
  const guards: NavigationGuard[] = []
  if (typeof template !== 'string') guards.push((to) => chooseScreen(to))
  return {
    name,
    path,
    alias: alias ?? [],
    beforeEnter: guards,
    meta: { section: screen.section, route: screen },
    component:
      typeof template === 'string'
        ? () => loadTemplate(template)
        : () => import('./ScreenByParams.vue') as Promise<{ default: Component }>,
  }
}

/** The screens of this phone's layout; names of the other layout lead nowhere. */
function layoutRoute(): RouteRecordRaw {
  const android = isAndroid()
  return {
    path: android ? '/android' : '/tabs',
    component: () => (android ? import('./layout/SideMenuLayout.vue') : import('./layout/TabsLayout.vue')),
    children: screens.flatMap((screen) => {
      const name = android ? screen.android : screen.tabs
      const { url, androidUrl = url } = screen
      const [own, other] = android ? [androidUrl, url] : [url, androidUrl]
      // Links are written for either layout.
      const alias = other === own ? undefined : other.slice(1)
      return name ? [recordOf(screen, name, own.slice(1), alias)] : []
    }),
  }
}

/**
 * The app begins at the start screen, which leads on once only. Later the user stays where he is when an address is no
 * screen of his layout.
 */
const toScreens: NavigationGuard = (to, from) => {
  if (!from.name) return to.name === 'default' || '/default'
  return Boolean(to.name) && to.name !== 'default'
}

export function createAppRouter(): Router {
  // Wherever a page was left, after its reload there is no session yet that its screen could show.
  if (location.hash) history.replaceState(null, '', location.pathname + location.search)
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      ...rootScreens.map(({ name, path, template }) => ({
        name,
        path,
        component: () => loadTemplate(template),
      })),
      layoutRoute(),
    ],
  })
  router.beforeEach(toScreens)
  router.afterEach(dropLoading)
  router.afterEach((to, _from, failure) => {
    if (!failure) arriveAt(to.meta.section ? 'inside' : to.name === 'loadingData' ? 'loading' : 'outside')
  })
  return router
}
