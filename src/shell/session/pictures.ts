import { appStore } from '@/core/appStore'
import { rootScope } from '@/core/rootScope'
import type { Employee } from '@/core/types'
import { DocumentCacheService } from '@/documents/DocumentCacheService'
import { webView } from '@/platform/webView'

export const defaultPicture = ({ gender }: Employee): string => `img/profile/${gender ?? 'none'}.svg`

/** Lists show the pictures as they arrive, but are not drawn anew for every single one. */
const betweenRefreshes = 1000
let refreshing: ReturnType<typeof setTimeout> | undefined

function showArrivedPictures(): void {
  refreshing ??= setTimeout(() => {
    refreshing = undefined
    rootScope.all_people = [...(rootScope.all_people ?? [])]
    appStore.actions.setAllPeopleUnique(appStore.state.all_people_unique)
  }, betweenRefreshes)
}

/** Gives everybody a picture at once and replaces it by the person's own photo when that arrives. */
export function loadPictures(people: Employee[]): void {
  const cache = new DocumentCacheService('employees')
  for (const person of people) {
    person.profile_picture = defaultPicture(person)
    for (const document of person.documents ?? []) {
      if (document.type !== 'profile_picture') continue
      document.holder_id = person._id
      cache
        .getDocument(document, { thumb: 150 })
        .then((path) => {
          person.profile_picture = webView.toLocalAddress(path)
          showArrivedPictures()
        })
        .catch(() => console.log(`No picture for ${person._id}`))
    }
  }
  rootScope.all_people_obj = Object.fromEntries(people.map((person) => [person._id, person]))
}
