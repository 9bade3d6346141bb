import { rootScope } from '@/core/rootScope'
import { inSlices } from '@/core/slices'
import type { Employee } from '@/core/types'
import { DocumentCacheService } from '@/documents/DocumentCacheService'
import { webView } from '@/platform/webView'

const photosOf = ({ documents = [] }: Employee) => documents.filter(({ type }) => type === 'profile_picture')

const defaultPicture = ({ gender }: Employee): string => `img/profile/${gender ?? 'none'}.svg`

/** Records that arrive anew go on with the picture that shows already; without one, with that of the gender. */
export function keepPictures(people: Employee[]): void {
  const known = rootScope.all_people_obj ?? {}
  for (const person of people) {
    const shown = photosOf(person).length ? known[person._id]?.profile_picture : undefined
    person.profile_picture = shown ?? defaultPicture(person)
  }
}

/** Lists show the pictures as they arrive, but are not drawn anew for every single one. */
const betweenRefreshes = 1000
let refreshing: ReturnType<typeof setTimeout> | undefined

function showArrivedPictures(): void {
  refreshing ??= setTimeout(() => {
    refreshing = undefined
    rootScope.all_people = [...(rootScope.all_people ?? [])]
    rootScope.all_people_unique = [...(rootScope.all_people_unique ?? [])]
  }, betweenRefreshes)
}

/** Replaces everybody's picture by the person's own photo when that arrives. */
export function loadPictures(people: Employee[]): void {
  const byId: Record<string, Employee> = {}
  for (const person of people) byId[person._id] = person
  rootScope.all_people_obj = byId

  const cache = new DocumentCacheService('employees')
  const loadPhoto = (person: Employee) => {
    for (const document of photosOf(person)) {
      cache
        .getDocument({ ...document, holder_id: person._id }, { thumb: 150 })
        .then((path) => {
          const picture = webView.toLocalAddress(path)
          if (person.profile_picture === picture) return
          person.profile_picture = picture
          showArrivedPictures()
        })
        .catch(() => {
          person.profile_picture = defaultPicture(person)
          console.log(`No picture for ${person._id}`)
        })
    }
  }
  // The screen that waits for the session comes first.
  setTimeout(() => inSlices(people, loadPhoto))
}
