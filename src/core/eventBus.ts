type Listener<Payload> = (payload: Payload) => unknown

/**
 * Publish and subscribe by name. Delivery is synchronous and in the order of subscription, so that a sender
 * can rely on what its listeners set; one failing listener does not keep the others from hearing.
 */
export function createEventBus<Events extends object>() {
  const listeners = new Map<keyof Events, Listener<never>[]>()

  function on<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): () => void {
    listeners.set(name, [...(listeners.get(name) ?? []), listener])
    return () => off(name, listener)
  }

  function off<Name extends keyof Events>(name: Name, listener?: Listener<Events[Name]>): void {
    const left = listener ? (listeners.get(name) ?? []).filter((other) => other !== listener) : []
    if (left.length) listeners.set(name, left)
    else listeners.delete(name)
  }

  function emit<Name extends keyof Events>(
    name: Name,
    ...[payload]: Events[Name] extends undefined ? [] : [payload: Events[Name]]
  ): true {
    for (const listener of listeners.get(name) ?? []) {
      try {
        ;(listener as Listener<unknown>)(payload)
      } catch (error) {
        console.error(`A listener of "${String(name)}" failed`, error)
      }
    }
    return true
  }

  return { on, off, emit, hasListener: (name: keyof Events) => listeners.has(name) }
}

/** Events between the layout and the screens of both generations, with what each carries. */
export interface AppEvents {
  finishedLoadData: undefined
  /** The session has been loaded anew. */
  'scroll.refreshComplete': undefined
  updateFilters: undefined
  masterTablesLoaded: undefined
  clockingTabHasLoaded: undefined
  clockingTabHasUnLoaded: undefined
  'app.reloadData': undefined
  doRefreshTabsCtrl: undefined
  setUserLanguageLoadData: undefined
  createRequest: { type: string; label?: string }
  'reload-requests': undefined
  /** The user has come back to the app, or to the requests from another section: others may have decided meanwhile. */
  renewInbox: undefined
  'close-quorvelin-modal': undefined
  'open-android-menu': undefined
  'reload-tasks': string
  'qr-view-loaded': undefined
  'qr-view-unloaded': undefined
  /** The name of an entry of the profile's menu. */
  navigateToProfileInfo: string
  showClockingDetail: unknown
  updateDocs: undefined
}

export const eventBus = createEventBus<AppEvents>()
