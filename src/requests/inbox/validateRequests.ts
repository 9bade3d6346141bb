import { httpEndpoint } from '@/core/backendAddress'
import { commonQueryParams } from '@/core/CrudService'
import { http } from '@/core/http'

/** Approves all of them in one step, or none. */
export async function validateRequests(ids: readonly string[]): Promise<void> {
  const params = { multi_action: true, action: 'validate', ...commonQueryParams() }
  await http.post(`${httpEndpoint()}/requests`, ids, { params })
}
