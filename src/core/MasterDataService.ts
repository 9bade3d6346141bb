import { httpEndpoint } from './backendAddress'
import { commonQueryParams, failedReply } from './CrudService'
import { http } from './http'
import type { MasterTables } from './types'

type TableName = keyof MasterTables

/** The backend's code lists, by name. */
export const MasterDataService = {
  async get<Name extends TableName>(types: Name | readonly Name[]): Promise<Pick<MasterTables, Name>> {
    const single = typeof types === 'string' ? encodeURIComponent(types) : ''
    try {
      const { data } = await http.get<Pick<MasterTables, Name>>(`${httpEndpoint()}/master_data/${single}`, {
        params: { types, ...commonQueryParams() },
      })
      console.log('sucessfully retrieved master data', String(types))
      return data
    } catch (failure) {
      console.log("Couldn't retrieve master data", String(types))
      throw failedReply(failure)?.data ?? null
    }
  },
}
