import type { Request } from '@/core/types'
import { holdRecord, type RecordClient, type Save as RecordSave } from '@/held/holdRecord'
import { creationOf } from './creation'
import { withoutUnfinished } from './emptied'
import { isOvertaken } from './overtaken'
import { isStepTaken } from './stepTaken'

/** How a generation of screens reads and writes requests: its resource client. */
export type RequestClient<Held extends Request = Request> = RecordClient<Held>
export type Save<Held extends Request = Request> = RecordSave<Held>

/** Holds the request that a screen shows; a new one is filed once, whatever becomes of the answers. */
export function holdRequest<Held extends Request = Request>(client: RequestClient<Held>) {
  const { record: request, ...held } = holdRecord(client, {
    creation: () => creationOf(client),
    isTaken: isStepTaken,
    isOvertaken,
    withoutUnfinished,
  })
  return { request, ...held }
}
export type HeldRequest<Held extends Request = Request> = ReturnType<typeof holdRequest<Held>>
