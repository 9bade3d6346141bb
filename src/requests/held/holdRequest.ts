import { computed, onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import { snapshotOf } from '@/core/dates'
import type { Request, RequestAction } from '@/core/types'
import { carryEdits } from './carryEdits'
import { keepWritten, takeWritten } from './unsent'
import { creationOf } from './creation'

/** How a generation of screens reads and writes requests: its resource client. */
export interface RequestClient {
  detail(id: string): Promise<Request>
  upsert(request: Request, params: Record<string, unknown>): Promise<Request>
}

export interface Save {
  action?: RequestAction
  /** What this step alone changes in the record, such as the decision. Taken back when the save fails. */
  changes?: (request: Request) => void
  /** The changes add to a list that others add to as well: it is read anew before, so that nobody's entry is lost. */
  addsToList?: boolean
  params?: Record<string, unknown>
}

/** One record on the screen, from its opening to the next one's. */
interface Opening {
  request: Ref<Request | undefined>
  /** Saves wait for each other here. */
  turn: Promise<unknown>
  running: Ref<number>
  /** While a step is under way: the record as it is without it. */
  withoutStep?: () => Request
  create: RequestClient['upsert']
}

interface Edits {
  from: Request
  to: Request
}
const purposeOf = (id: string) => `request ${id}`

/** What had been typed into the stored request when the session ended, unless others have gone on with it since. */
function withFormerEdits(record: Request): Request {
  const edits = record._id ? (takeWritten(purposeOf(record._id)) as Edits | undefined) : undefined
  if (edits && edits.from.status === record.status) carryEdits(edits.from, edits.to, record)
  return record
}

/**
 * Holds the request that a screen shows. Saves run one after another, each with what has changed since the last
 * reply; what is typed meanwhile stays. An answer for a request that the screen has left changes nothing on it.
 */
export function holdRequest(client: RequestClient) {
  const opening = (request?: Request): Opening => ({
    request: ref(request) as Ref<Request | undefined>,
    turn: Promise.resolve(),
    running: ref(0),
    create: creationOf(client),
  })
  const current = shallowRef(opening())

  const request = computed({
    get: () => current.value.request.value,
    set: (record) => (current.value.request.value = record),
  })

  function unstoredEdits(): Edits | undefined {
    const { withoutStep, request: shown } = current.value
    const record = withoutStep?.() ?? shown.value
    const from = record?._original as Request | undefined
    const to = snapshotOf(record)
    return from && to && JSON.stringify(from) !== JSON.stringify(to) ? { from, to } : undefined
  }
  let forget = () => {}
  onScopeDispose(() => forget(), true)

  /** Puts another record on the screen. */
  function open(record?: Request, id = record?._id): void {
    forget()
    forget = id ? keepWritten(purposeOf(id), unstoredEdits) : () => {}
    current.value = opening(record && withFormerEdits(record))
  }

  /** What was typed and is not stored yet stays. False when another record was opened meanwhile. */
  async function readAnew(own: Opening, id: string): Promise<boolean> {
    const reply = await client.detail(id)
    const shown = own.request.value
    if (shown?._original) carryEdits(shown._original, snapshotOf(shown), reply)
    own.request.value = withFormerEdits(reply)
    return own === current.value
  }

  /** Reads the record; false when another one was opened meanwhile. */
  async function load(id: string): Promise<boolean> {
    if (request.value?._id !== id) open(undefined, id)
    const own = current.value
    // Otherwise the reply may be older than the one to a save that is on its way.
    await own.turn.catch(() => {})
    return readAnew(own, id)
  }

  async function saveNow(own: Opening, { action = 'save', changes, addsToList, params }: Save) {
    const id = own.request.value?._id
    if (addsToList && id) await readAnew(own, id)
    const before = own.request.value
    if (!before) throw new Error('There is no request to save')
    const untouched = changes && { ...snapshotOf(before), _original: before._original }
    changes?.(before)
    const sent = snapshotOf(before)
    if (untouched) {
      own.withoutStep = () => {
        carryEdits(sent, snapshotOf(own.request.value), untouched)
        return untouched
      }
    }
    try {
      const query = { ...params, action }
      const reply = await (before._id ? client.upsert(before, query) : own.create(before, query))
      carryEdits(sent, snapshotOf(own.request.value), reply)
      own.request.value = reply
      if (id) takeWritten(purposeOf(id))
      return own.request.value
    } catch (failure) {
      if (own.withoutStep) own.request.value = own.withoutStep()
      throw failure
    } finally {
      own.withoutStep = undefined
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
    open: (record?: Request) => open(record),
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
