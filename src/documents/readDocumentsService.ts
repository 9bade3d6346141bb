import { appStore } from '@/core/appStore'
import { CrudService } from '@/core/CrudService'
import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import type { BackendRecord, ReadDocumentsMap } from '@/core/types'

export const readDocumentsService = {
  /** Which documents the employee has read; nothing when the backend keeps no map for him yet. */
  async getFromBackend(employeeId: string): Promise<ReadDocumentsMap | undefined> {
    const answer = await new CrudService('notifications').detail(employeeId)
    const map = asMap(answer)
    // A change of company brings another record of the same person.
    if (rootScope.employee?._id !== employeeId) return map
    appStore.actions.setReadDocsMap(map ?? { _id: employeeId })
    if (map) persistentStorage.set('read_documents_map', map)
    return map
  },

  /** Keeps what has been read, first on the phone: what the backend misses now, it gets with the next save. */
  async persist(map: ReadDocumentsMap | undefined): Promise<void> {
    if (!map) return
    persistentStorage.set('read_documents_map', map)
    try {
      const answer = await new CrudService('notifications').upsert(map as BackendRecord)
      persistentStorage.set('read_documents_map', asMap(answer) ?? map)
    } catch (failure) {
      console.error('error upserting read_documents_map', failure)
      throw failure
    }
  },
}

function asMap(answer: BackendRecord): ReadDocumentsMap | undefined {
  if (Array.isArray(answer)) return undefined
  const { _original, ...map } = answer
  return map as ReadDocumentsMap
}
