import { commonQueryParams, failedReply } from '@/core/CrudService'
import { http, type QueryParams } from '@/core/http'
import { receiveList, resourceAddress } from '@/core/resourceProtocol'
import type { ClockingRequest } from '../ClockingRequest'

export const VirtualRequestsService = {
  /** Creates them all in one call. */
  async createVirtualClockings(
    requests: readonly ClockingRequest[],
    params: QueryParams = {},
    origin = 'mobile',
  ): Promise<ClockingRequest[]> {
    try {
      const { data } = await http.post<ClockingRequest[]>(resourceAddress('requests'), requests, {
        params: { ...params, ...commonQueryParams(origin) },
      })
      return await receiveList(data)
    } catch (failure) {
      const reply = failedReply(failure)
      console.log('Error creating virtual clockings', reply?.status)
      throw reply ?? failure
    }
  },
}
