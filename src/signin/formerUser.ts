import { persistentStorage, type PersistedSettings } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { camera } from '@/platform/camera'
import { fileStore } from '@/platform/files'

type Setting = keyof PersistedSettings

/**
 * Leaves nothing of whoever has used the phone but its push registration, the way to the backend, on which the
 * session's cookie depends, and what `alsoKept` names.
 */
export function forgetUser(alsoKept: Setting[]): void {
  fileStore
    ?.removeFolder('cache_documents')
    .catch(() => console.log('There are no cached documents to delete'))
  void camera.cleanUp()
  delete rootScope.customCompanyLogoPath
  const kept = (['token', 'isPushStopped', 'useLocalProxy', ...alsoKept] satisfies Setting[]).map(
    (name) => [name, persistentStorage.get(name)] as const,
  )
  persistentStorage.reset()
  for (const [name, value] of kept) {
    if (value !== null) persistentStorage.set(name, value)
  }
}
