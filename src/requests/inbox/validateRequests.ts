import { atMost } from '@/core/atMost'
import { callFailure } from '@/core/CallFailure'
import { commonQueryParams, CrudService } from '@/core/CrudService'
import { http } from '@/core/http'
import { refusePage, resourceAddress } from '@/core/resourceProtocol'
import type { Request } from '@/core/types'
import { hasVotedSince } from '../held/stepTaken'

const requests = new CrudService<Request>('requests')

/** Approves all of them in one step, or none: when the answer gets lost, any of them tells. */
export async function validateRequests(chosen: readonly Partial<Request>[]): Promise<void> {
  const params = { multi_action: true, action: 'validate', ...commonQueryParams() }
  const ids = chosen.map(({ _id }) => _id!)
  try {
    const { data } = await http.post<unknown>(resourceAddress('requests'), ids, { params })
    refusePage(data)
  } catch (failure) {
    const now = callFailure(failure).mayHaveArrived
      ? await atMost(requests.detail(ids[0])).catch(() => {})
      : undefined
    if (!now || (now.status !== 'done' && !hasVotedSince(now, chosen[0]))) throw failure
  }
}
