import { toRaw } from 'vue'
import { appStore } from '@/core/appStore'
import { atMost } from '@/core/atMost'
import { CrudService } from '@/core/CrudService'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import type { BackendRecord, ReadDocumentsMap } from '@/core/types'
import { documentGroups } from './documentGroups'
import { hasReadDate } from './readMarks'

const notifications = new CrudService('notifications')

const longestWait = 2000
let loading: Promise<unknown> = Promise.resolve()

export const readDocumentsService = {
  /** Before the marks of somebody else are loaded: those of the former must count for nobody. */
  forget(): void {
    delete rootScope.read_documents_map
    for (const { badge } of Object.values(documentGroups)) rootScope[badge] = 0
  },

  /**
   * Puts the documents that the employee has read into the session, one map for all screens. Without a map of his on the
   * backend he starts one.
   */
  getFromBackend(employeeId: string): Promise<ReadDocumentsMap | undefined> {
    const load = readMapOf(employeeId)
    loading = load.catch(() => {})
    return load
  },

  /** For whoever has something to note before the map has arrived. It may never come. */
  arrival: (): Promise<unknown> => atMost(loading, longestWait),

  /** Keeps what has been read, first on the phone: what the backend misses now, it gets with the next save. */
  async persist(map: ReadDocumentsMap | undefined): Promise<void> {
    if (!map) return
    keepOnPhone(map)
    try {
      const answer = await notifications.upsert({ ...toRaw(map) } as BackendRecord)
      // From now on only what is new has to travel, and marks made on another phone stay.
      if (answer._id === map._id) (map as BackendRecord)._original ??= answer._original
    } catch (failure) {
      console.error('error upserting read_documents_map', failure)
      throw failure
    }
  },
}

async function readMapOf(employeeId: string): Promise<ReadDocumentsMap | undefined> {
  const answer = await notifications.detail(employeeId)
  const map = Array.isArray(answer) ? undefined : (answer as ReadDocumentsMap)
  // A change of company brings another record of the same person.
  if (rootScope.employee?._id !== employeeId) return map
  appStore.actions.setReadDocsMap(withOwnMarks(map ?? { _id: employeeId }))
  keepOnPhone(rootScope.read_documents_map!)
  return map
}

/** What was read without a network, or while the answer was on its way, stays read. */
function withOwnMarks(map: ReadDocumentsMap): ReadDocumentsMap {
  for (const known of [persistentStorage.get('read_documents_map'), toRaw(rootScope.read_documents_map)]) {
    if (!known || known._id !== map._id) continue
    for (const [key, entry] of Object.entries(known)) {
      if (hasReadDate(entry) && !hasReadDate(map[key])) map[key] = entry
    }
  }
  return map
}

function keepOnPhone({ _original, ...map }: ReadDocumentsMap): void {
  persistentStorage.set('read_documents_map', map)
  void backUpSettings()
}
