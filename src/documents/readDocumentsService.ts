import { appStore } from '@/core/appStore'
import { CrudService } from '@/core/CrudService'
import { persistentStorage } from '@/core/persistentStorage'
import type { BackendRecord, ReadDocumentsMap } from '@/core/types'

export const readDocumentsService = {
  /** Which documents the employee has read; nothing when the backend keeps no map for him yet. */
  async getFromBackend(employeeId: string): Promise<ReadDocumentsMap | undefined> {
    const answer = await new CrudService('notifications').detail(employeeId)
    const map = asMap(answer)
    appStore.actions.setReadDocsMap(map ?? {})
    if (map) persistentStorage.set('read_documents_map', map)
    return map
  },
}

function asMap(answer: BackendRecord): ReadDocumentsMap | undefined {
  if (Array.isArray(answer)) return undefined
  const { _original, ...map } = answer
  return map as ReadDocumentsMap
}
