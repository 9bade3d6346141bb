import { onScopeDispose } from 'vue'
import { eventBus } from '@/core/eventBus'
import type { Request } from '@/core/types'
import { isScreenCovered } from '@/platform/dialogs'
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
  /**
   * Others may have decided meanwhile, on what still stands open for changes here. Nothing else changes by itself under
   * somebody who reads, types, or is asked whether he is sure: he decides on what he has seen.
   */
  function renew(): void {
    const id = request.value?._id
    const isDecided = ({ status }: Held) => status !== request.value?.status
    const isWanted = (now: Held) => isDecided(now) && !held.hasEdits() && !isScreenCovered()
    if (id) held.load(id, isWanted).catch(() => console.log('The request could not be renewed'))
  }
  onScopeDispose(eventBus.on('renewInbox', renew), true)
  return { request, ...held }
}
export type HeldRequest<Held extends Request = Request> = ReturnType<typeof holdRequest<Held>>
