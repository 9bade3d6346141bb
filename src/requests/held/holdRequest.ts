import { computed, ref, shallowRef, type Ref } from 'vue'
import { snapshotOf } from '@/core/dates'
import type { Request, RequestAction } from '@/core/types'
import { carryEdits } from './carryEdits'

/** How a generation of screens reads and writes requests: its resource client. */
export interface RequestClient {
  detail(id: string): Promise<Request>
  upsert(request: Request, params: Record<string, unknown>): Promise<Request>
}

export interface Save {
  action?: RequestAction
  /** What this step alone changes in the record, such as the decision. Taken back when the save fails. */
  changes?: (request: Request) => void
  params?: Record<string, unknown>
}

/** One record on the screen, from its opening to the next one's. */
interface Opening {
  request: Ref<Request | undefined>
  /** Saves wait for each other here. */
  turn: Promise<unknown>
  running: Ref<number>
}

const opening = (request?: Request): Opening => ({
  request: ref(request) as Ref<Request | undefined>,
  turn: Promise.resolve(),
  running: ref(0),
})

/**
 * Holds the request that a screen shows. Saves run one after another, each with what has changed since the last
 * reply; what is typed meanwhile stays. An answer for a request that the screen has left changes nothing on it.
 */
export function holdRequest(client: RequestClient) {
  const current = shallowRef(opening())

  const request = computed({
    get: () => current.value.request.value,
    set: (record) => (current.value.request.value = record),
  })

  /** Puts another record on the screen. */
  function open(record?: Request): void {
    current.value = opening(record)
  }

  /** Reads the record anew; what was typed and is not stored yet stays. False when another was opened meanwhile. */
  async function load(id: string): Promise<boolean> {
    if (request.value?._id !== id) open()
    const own = current.value
    // Otherwise the reply may be older than the one to a save that is on its way.
    await own.turn.catch(() => {})
    const reply = await client.detail(id)
    if (own !== current.value) return false
    const shown = own.request.value
    if (shown?._original) carryEdits(shown._original, snapshotOf(shown), reply)
    own.request.value = reply
    return true
  }

  async function saveNow(own: Opening, { action = 'save', changes, params }: Save): Promise<Request> {
    const before = own.request.value
    if (!before) throw new Error('There is no request to save')
    const untouched = changes && { ...snapshotOf(before), _original: before._original }
    changes?.(before)
    const sent = snapshotOf(before)
    try {
      const reply = await client.upsert(before, { ...params, action })
      carryEdits(sent, snapshotOf(own.request.value), reply)
      own.request.value = reply
      return own.request.value
    } catch (failure) {
      if (untouched) {
        carryEdits(sent, snapshotOf(own.request.value), untouched)
        own.request.value = untouched
      }
      throw failure
    }
  }

  function inTurn(work: (own: Opening) => Promise<Request>): Promise<Request> {
    const own = current.value
    own.running.value++
    const result = own.turn
      .then(() => work(own))
      .finally(() => {
        own.running.value--
      })
    own.turn = result.catch(() => {})
    return result
  }

  /** Fails with what the client fails with; see `refusalOf`. */
  const save = (step: Save = {}) => inTurn((own) => saveNow(own, step))

  /**
   * For a change that reaches the backend by another way, such as an upload. It takes its turn among the saves, so that
   * neither reply undoes the other; edits that are not stored yet stay.
   */
  const change = (work: (request: Request) => Promise<Request>) =>
    inTurn(async (own) => {
      const before = own.request.value
      if (!before) throw new Error('There is no request to change')
      const stored = before._original ?? snapshotOf(before)
      const reply = await work(before)
      carryEdits(stored, snapshotOf(own.request.value), reply)
      own.request.value = reply
      return own.request.value
    })

  /** For a reply that came by another way, such as that to an upload. Edits made since stay. */
  function adopt(reply: Request): void {
    const shown = request.value
    if (shown?._original && shown._id === reply._id) carryEdits(shown._original, snapshotOf(shown), reply)
    request.value = reply
  }

  return {
    request,
    open,
    load,
    save,
    change,
    adopt,
    /** Whether a save of the shown record is on its way or waits for its turn. */
    isSaving: computed(() => current.value.running.value > 0),
    /** Completes when the saves begun so far have ended, however. */
    settled: () => current.value.turn.then(() => {}),
  }
}
export type HeldRequest = ReturnType<typeof holdRequest>
