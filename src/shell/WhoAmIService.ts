import { httpEndpoint } from '@/core/backendAddress'
import { CallFailure, callFailure } from '@/core/CallFailure'
import { commonQueryParams } from '@/core/CrudService'
import { http } from '@/core/http'
import { persistentStorage } from '@/core/persistentStorage'
import type { WhoAmI } from '@/core/types'
import { applyLanguage } from '@/l10n/translator'

/** Taken as an identity, a page or an empty answer would let the user in without his rights. */
const isIdentity = (reply: Partial<WhoAmI> | null): boolean =>
  Boolean(reply?.company ?? reply?.companies_id ?? reply?.companiesAuthz ?? reply?.all_employees_id)

const listOf = <Entry>(list: Entry[] | undefined, isReadable: (entry: unknown) => boolean) =>
  Array.isArray(list) ? list.filter(isReadable) : undefined
const hasId = (entry: unknown) => Boolean((entry as { _id?: string } | null)?._id)

/** One damaged right must not cost the user the others. */
const withSoundLists = (identity: WhoAmI): WhoAmI => ({
  ...identity,
  companiesAuthz: listOf(identity.companiesAuthz, hasId),
  all_employees_id: listOf(identity.all_employees_id, (id) => typeof id === 'string'),
})

/** Who the backend says the user is. Its language becomes the app's for this run, without being stored. */
export const WhoAmIService = {
  async get(signal?: AbortSignal): Promise<WhoAmI> {
    const email = persistentStorage.get('userEmail') ?? ''
    try {
      const { data } = await http.get<WhoAmI>(`${httpEndpoint()}/whoami/${encodeURIComponent(email)}`, {
        params: commonQueryParams(),
        signal,
      })
      if (!isIdentity(data)) throw new CallFailure('nonsense')
      console.log('sucessfully retrieved whoami data')
      if (data.language) {
        console.log('Setting user language from whoami data. Language:', data.language)
        applyLanguage(data.language).catch(() => console.log('The texts could not be loaded'))
      }
      return withSoundLists(data)
    } catch (failure) {
      console.log("Couldn't retrieve whoami data")
      throw callFailure(failure)
    }
  },
}
