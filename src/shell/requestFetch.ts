import type { RouteLocationNormalized } from 'vue-router'
import { CrudService } from '@/core/CrudService'
import { dropLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import type { BackendRecord } from '@/core/types'
import { isAndroid } from '@/platform/device'
import { tellFailure } from '@/signin/tellFailure'
import type { RequestFetch } from './routeTable'
import { forgetParams, keepResolved } from './stateParams'

const requests = new CrudService('requests')

/** What the built screens were opened with, by their paths. */
const opened = new Map<string, BackendRecord>()

function read(id: string, fetch: RequestFetch): Promise<BackendRecord> {
  const isRelated = rootScope.has_related_companies && (fetch === 'related' || isAndroid())
  return requests.detail(id, isRelated ? { related_companies: true } : {})
}

let latest = 0

/** An answer that comes sooner needs no sign that the app is waiting; drawing one would only delay the screen. */
const patience = 200
let waiting: ReturnType<typeof setTimeout> | undefined

/**
 * Some screens open only once their request has arrived. One that still stands needs no other; one whose request cannot
 * be read leaves the user where he is, and tells him.
 */
export async function fetchRequest(
  { path, params, meta }: RouteLocationNormalized,
  isBuilt: (path: string) => boolean,
): Promise<boolean> {
  const own = ++latest
  // Where the session has ended, the way before this one never hears its answer, and its wheel would lock the sign-in.
  clearTimeout(waiting)
  if (!meta.section) {
    opened.clear()
    forgetParams()
  }
  const fetch = meta.route?.fetch
  if (!fetch) return true
  let request = isBuilt(path) ? opened.get(path) : undefined
  if (!request) {
    const ownWait = (waiting = setTimeout(showLoading, patience))
    try {
      request = await read(String(params.id), fetch)
    } catch {
      if (own === latest) {
        dropLoading()
        void tellFailure()
      }
      return false
    } finally {
      clearTimeout(ownWait)
    }
  }
  // A late answer must not take the place of the request that has been opened meanwhile.
  if (own !== latest) return false
  opened.set(path, request)
  keepResolved({ request })
  return true
}
