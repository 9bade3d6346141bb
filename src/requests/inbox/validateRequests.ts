import { callFailure } from '@/core/CallFailure'
import { commonQueryParams, CrudService } from '@/core/CrudService'
import { http } from '@/core/http'
import { refusePage, resourceAddress } from '@/core/resourceProtocol'
import type { Request } from '@/core/types'
import { lastLook } from '@/held/lastLook'

const requests = new CrudService<Request>('requests')

/** Those that somebody has decided on, or withdrawn, since they were listed: to approve them now would undo that. */
export async function decidedAmong(ids: readonly string[]): Promise<string[]> {
  const query = {
    list: true,
    include_canceled: true,
    custom_filter: true,
    filter: JSON.stringify({ _id: { $in: ids } }),
  }
  const found = await lastLook(requests.list(query, 'mobile', true))
  const isDecided = ({ status }: Request) => Boolean(status) && status !== 'pending'
  return (found ?? []).filter(isDecided).flatMap(({ _id }) => (_id && ids.includes(_id) ? _id : []))
}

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
