import { httpEndpoint } from './backendAddress'
import { commonQueryParams } from './CrudService'
import { http } from './http'

/** Approves all of them in one step, or none. */
export async function validateRequests(ids: readonly string[]): Promise<void> {
  const params = { multi_action: true, action: 'validate', ...commonQueryParams() }
  await http.post(`${httpEndpoint()}/requests`, ids, { params })
}
