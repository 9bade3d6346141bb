import { callFailure } from '@/core/CallFailure'
import { commonQueryParams, CrudService } from '@/core/CrudService'
import { http } from '@/core/http'
import { refusePage, resourceAddress } from '@/core/resourceProtocol'
import type { Request } from '@/core/types'

const requests = new CrudService<Request>('requests')

/** Approves all of them in one step, or none: when the answer gets lost, any of them tells. */
export async function validateRequests(ids: readonly string[]): Promise<void> {
  const params = { multi_action: true, action: 'validate', ...commonQueryParams() }
  try {
    const { data } = await http.post<unknown>(resourceAddress('requests'), ids, { params })
    refusePage(data)
  } catch (failure) {
    const first = callFailure(failure).mayHaveArrived
      ? await requests.detail(ids[0]).catch(() => {})
      : undefined
    if (first?.status !== 'done') throw failure
  }
}
