import type { Request } from '@/core/types'
import { holdRecord, type RecordClient, type Save as RecordSave } from '@/held/holdRecord'
import { creationOf } from './creation'

/** How a generation of screens reads and writes requests: its resource client. */
export type RequestClient = RecordClient<Request>
export type Save = RecordSave<Request>

/** Holds the request that a screen shows; a new one is filed once, whatever becomes of the answers. */
export function holdRequest(client: RequestClient) {
  const { record: request, ...held } = holdRecord(client, () => creationOf(client))
  return { request, ...held }
}
export type HeldRequest = ReturnType<typeof holdRequest>
