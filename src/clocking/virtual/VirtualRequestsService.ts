import { callFailure } from '@/core/CallFailure'
import { commonQueryParams } from '@/core/CrudService'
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
    } catch (error) {
      const failure = callFailure(error)
      console.log('Error creating virtual clockings', failure.message)
      throw failure
    }
  },
}
