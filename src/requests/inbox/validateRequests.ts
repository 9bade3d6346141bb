import { commonQueryParams } from '@/core/CrudService'
import { http } from '@/core/http'
import { refusePage, resourceAddress } from '@/core/resourceProtocol'

/** Approves all of them in one step, or none. */
export async function validateRequests(ids: readonly string[]): Promise<void> {
  const params = { multi_action: true, action: 'validate', ...commonQueryParams() }
  const { data } = await http.post<unknown>(resourceAddress('requests'), ids, { params })
  refusePage(data)
}
