import { createAnimation, type UseIonRouterResult } from '@ionic/vue'
import { isNavigationFailure, NavigationFailureType, type Router } from 'vue-router'
import { stateReloads, type Navigator, type StateParams } from '@/core/navigation'
import { locationOf, paramsOf } from './stateParams'

const noAnimation = () => createAnimation().duration(0)

/** Navigation by state name, on the router of this phone's layout. */
export function createNavigator(router: Router, ionRouter: UseIonRouterResult): Navigator {
  const declaredOf = (state: string) => router.getRoutes().find((record) => record.name === state)?.meta.route

  function locate(state: string, params: StateParams) {
    if (!router.hasRoute(state)) throw new Error(`There is no screen named "${state}"`)
    const declared = declaredOf(state)
    return locationOf(state, params, declared?.query ?? {}, declared?.params ?? {})
  }

  /** Ionic's own way to a new root tells nobody when it has arrived. */
  function enteredAsRoot(location: object): Promise<void> {
    return new Promise((resolve, reject) => {
      const stop = router.afterEach((_to, _from, failure) => {
        stop()
        if (failure && !isNavigationFailure(failure, NavigationFailureType.duplicated)) reject(failure)
        else resolve()
      })
      ionRouter.navigate(location, 'root', 'replace', noAnimation)
    })
  }

  return {
    async go(state, params = {}, options = {}) {
      const location = locate(state, params)
      const isCurrent = router.currentRoute.value.name === state
      if (isCurrent && options.reload) {
        stateReloads.emit(state)
        return
      }
      if (options.root) return enteredAsRoot(location)
      const failure = await router.push(location)
      if (failure && !isNavigationFailure(failure, NavigationFailureType.duplicated)) throw failure
    },
    goBack(count = -1) {
      if (count === -1) ionRouter.back()
      else router.go(count)
    },
    currentState: () => router.currentRoute.value.name?.toString(),
    params: () => paramsOf(router.currentRoute.value),
  }
}
