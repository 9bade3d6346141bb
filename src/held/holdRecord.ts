import { computed, onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import { atMost } from '@/core/atMost'
import { CallFailure, callFailure } from '@/core/CallFailure'
import { snapshotOf } from '@/core/dates'
import type { BackendRecord, RequestAction } from '@/core/types'
import { carryEdits, differInLists, isSame, type Fields } from './carryEdits'
import { lastLook } from './lastLook'
import { undoRepeats } from './undoRepeats'
import { keepWritten, takeWritten } from './unsent'

/** A record that a screen shows and changes: a request, a task. */
export type Holdable = BackendRecord & { status?: unknown }

/** How a kind of record is read and written: its resource client. */
export interface RecordClient<Held extends Holdable> {
  detail(id: string): Promise<Held>
  upsert(record: Held, params: Record<string, unknown>): Promise<Held>
}

export interface Save<Held extends Holdable, Action = RequestAction> {
  action?: Action
  /** What this step alone changes in the record, such as the decision. Taken back when the save fails. */
  changes?: (record: Held) => void
  /** The changes add to a list that others add to as well: it is read anew before, so that nobody's entry is lost. */
  addsToList?: boolean
  params?: Record<string, unknown>
}

/** One record on the screen, from its opening to the next one's. */
interface Opening<Held extends Holdable> {
  record: Ref<Held | undefined>
  /** Saves wait for each other here. */
  turn: Promise<unknown>
  running: Ref<number>
  /** The user has given up what is still on its way. */
  isDropped: boolean
  /** While a step is under way: the record as it is without it. */
  withoutStep?: () => Held
  create: RecordClient<Held>['upsert']
}

export interface HoldOptions<Held extends Holdable, Action> {
  /** How new records of a screen are stored. */
  creation?: () => RecordClient<Held>['upsert']
  /** Whether the record, read anew after a decision has failed, shows that it was taken all the same. */
  isTaken?: (now: Held, before: Held, action: Action) => boolean
  /** Whether somebody has decided on the record, or changed what is decided on, since the user has seen it. */
  isOvertaken?: (now: Held, seen: Held) => boolean
  /** Takes the edits that are not finished out of what is sent: a save may have waited while the user went on typing. */
  withoutUnfinished?: (sent: Held) => void
}

interface Edits<Held> {
  from: Held
  to: Held
}

/** The user sees it next as it was read, and decides on that. */
class Overtaken extends CallFailure {
  constructor(readonly now: Holdable) {
    super('overtaken')
  }
}

const purposeOf = (id: string) => `request ${id}`

/** What had been typed into the stored request when the session ended, unless others have gone on with it since. */
function withFormerEdits<Held extends Holdable>(record: Held): Held {
  const edits = record._id ? (takeWritten(purposeOf(record._id)) as Edits<Held> | undefined) : undefined
  if (edits && edits.from.status === record.status) carryEdits(edits.from, edits.to, record)
  return record
}

/**
 * Holds the record that a screen shows. Saves run one after another, each with what has changed since the last
 * reply; what is typed meanwhile stays. An answer for a record that the screen has left changes nothing on it.
 */
export function holdRecord<Held extends Holdable, Action = RequestAction>(
  client: RecordClient<Held>,
  {
    creation = () => (record, params) => client.upsert(record, params),
    isTaken = () => false,
    isOvertaken,
    withoutUnfinished = () => {},
  }: HoldOptions<Held, Action> = {},
) {
  const opening = (record?: Held): Opening<Held> => ({
    record: ref(record) as Ref<Held | undefined>,
    turn: Promise.resolve(),
    running: ref(0),
    isDropped: false,
    create: creation(),
  })
  const current = shallowRef(opening())

  const record = computed({
    get: () => current.value.record.value,
    set: (newer) => (current.value.record.value = newer),
  })

  function unstoredEdits({ withoutStep, record: shown } = current.value): Edits<Held> | undefined {
    const written = withoutStep?.() ?? shown.value
    const from = written?._original as Held | undefined
    const to = snapshotOf(written)
    return from && to && JSON.stringify(from) !== JSON.stringify(to) ? { from, to } : undefined
  }
  let forget = () => {}
  onScopeDispose(() => forget(), true)

  /** Puts another record on the screen. */
  function open(opened?: Held, id = opened?._id): void {
    forget()
    forget = id ? keepWritten(purposeOf(id), () => unstoredEdits()) : () => {}
    current.value = opening(opened && withFormerEdits(opened))
  }

  /** What was typed and is not stored yet stays: the edits since the record was as in `from`. */
  function takeOver(own: Opening<Held>, reply: Held, from = own.record.value?._original): void {
    if (from) carryEdits(from, snapshotOf(own.record.value), reply)
    own.record.value = withFormerEdits(reply)
  }
  const readAnew = async (own: Opening<Held>, id: string) => takeOver(own, await client.detail(id))

  /** Reads the record; false when another one was opened meanwhile, or when the screen does not want the answer. */
  async function load(id: string, isWanted: (now: Held) => boolean = () => true): Promise<boolean> {
    if (record.value?._id !== id) open(undefined, id)
    const own = current.value
    // A reply may be older than the one to a save that was on its way, or has begun since: then it is asked for again.
    for (;;) {
      const { turn } = own
      await turn
      const reply = await client.detail(id)
      if (own !== current.value || !isWanted(reply)) return false
      if (turn !== own.turn) continue
      takeOver(own, reply)
      return true
    }
  }

  /** A changed list is told by the places of its entries, so these have to be those of the list as it is now. */
  async function withNewestLists(record: Held): Promise<Held> {
    const { _id: id } = record
    const from = record._original as Held | undefined
    const to = snapshotOf(record)
    if (!id || !from || !differInLists(from, to)) return record
    const newest = await client.detail(id)
    // Nobody is asked to decide on what others have decided meanwhile.
    if (isOvertaken && newest.status !== from.status) throw new Overtaken(newest)
    carryEdits(from, to, newest)
    return newest
  }

  /**
   * An answer can get lost, and things can change meanwhile: after a failure only the backend knows how the record stands,
   * and the screen shows that. True when the step turns out to be stored. `typed` is what went with it.
   */
  async function isStoredAfterAll(
    own: Opening<Held>,
    id: string,
    { action, changes }: Save<Held, Action>,
    failure: unknown,
    typed: Held,
  ) {
    const before = own.record.value?._original as Held | undefined
    // Whoever has waited for the save on a line that hangs need not wait as long again to hear that it has failed.
    const newest =
      failure instanceof Overtaken
        ? (failure.now as Held)
        : await atMost(client.detail(id)).catch(() => undefined)
    if (!newest) return false
    const wanted = snapshotOf(newest)
    carryEdits(before, typed, wanted)
    // Else what was typed back since, or given up, would come back with it.
    takeOver(own, newest, isSame(wanted, newest._original) ? typed : before)
    if (!before) return false
    if (action && action !== 'save') return isTaken(newest, before, action)
    changes?.(wanted)
    // The answer to a conflict is not kept.
    const { force_conflict: _, ...stored } = wanted as Held & { force_conflict?: boolean }
    return isSame(stored, newest._original)
  }

  /** A screen may have stood open for hours. */
  async function refuseOvertaken(id: string, seen: Held | undefined): Promise<void> {
    if (!isOvertaken || !seen) return
    const now = await lastLook(client.detail(id))
    if (now && isOvertaken(now, seen)) throw new Overtaken(now)
  }

  /** What is sent of a stored record. The rest stays on the screen, as edits like any other. */
  function finishedOf(shown: Held, _original = shown._original): Held {
    const finished = { ...snapshotOf(shown), _original }
    withoutUnfinished(finished)
    return finished
  }

  async function saveNow(own: Opening<Held>, step: Save<Held, Action>): Promise<Held> {
    const { action, changes, addsToList, params } = step
    const id = own.record.value?._id
    if (addsToList && id) await readAnew(own, id)
    const before = own.record.value
    if (!before) throw new Error('There is no record to save')
    const typed = snapshotOf(before)
    changes?.(before)
    const shown = snapshotOf(before)
    const finished = id ? finishedOf(before) : before
    if (changes) {
      // A new record each time: what the last one was given may have been dropped since.
      own.withoutStep = () => {
        const untouched = { ...snapshotOf(typed), _original: before._original }
        carryEdits(shown, snapshotOf(own.record.value), untouched)
        return untouched
      }
    }
    try {
      const query = { ...params, action: action ?? 'save' }
      if (id && query.action !== 'save') await refuseOvertaken(id, before._original as Held | undefined)
      const posted = id && !addsToList ? await withNewestLists(finished) : finished
      const reply = await (id ? client.upsert(posted, query) : own.create(posted, query))
      const isRepeated = await undoRepeats(posted._original, snapshotOf(posted), reply as Fields)
      // After a decision nobody goes on with what he had begun to change: the screen shows what was decided on.
      const goesOn = id && query.action === 'save'
      carryEdits(goesOn ? finished : shown, snapshotOf(own.record.value), reply)
      own.record.value = reply
      if (id) takeWritten(purposeOf(id))
      own.withoutStep = undefined
      // Should that fail, the lists are edits like any other, and go with the next save.
      if (isRepeated) await saveNow(own, {}).catch(() => {})
      return own.record.value
    } catch (failure) {
      if (own.withoutStep) own.record.value = own.withoutStep()
      own.withoutStep = undefined
      const isSent = callFailure(failure).reason !== 'unchanged'
      if (!id || !isSent) throw failure
      const went = finishedOf(typed, before._original)
      if (!(await isStoredAfterAll(own, id, step, failure, went))) throw failure
      return own.record.value!
    } finally {
      own.withoutStep = undefined
    }
  }

  function inTurn(work: (own: Opening<Held>) => Promise<Held>): Promise<Held> {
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
  const save = (step: Save<Held, Action> = {}) => inTurn((own) => saveNow(own, step))

  /**
   * For a change that reaches the backend by another way, such as an upload. It takes its turn among the saves, so that
   * neither reply undoes the other; edits that are not stored yet stay.
   */
  const change = (work: (stored: Held) => Promise<Held>) =>
    inTurn(async (own) => {
      const before = own.record.value
      if (!before) throw new Error('There is no record to change')
      const stored = before._original ?? snapshotOf(before)
      const reply = await work(before)
      carryEdits(stored, snapshotOf(own.record.value), reply)
      own.record.value = reply
      return own.record.value
    })

  /** Some of what the user has given up may have arrived. What others have decided on or changed since is not undone. */
  async function takeBack(own: Opening<Held>, given: Held, untouched: Held): Promise<void> {
    const arrived = own.record.value?._original as Held | undefined
    if (!arrived?._id || !unstoredEdits(own)) return
    const now = await client.detail(arrived._id)
    if (now.status === untouched.status && !isOvertaken?.(now, arrived)) return void (await saveNow(own, {}))
    const withoutGiven = snapshotOf(arrived)
    carryEdits(given, untouched, withoutGiven)
    takeOver(own, now, withoutGiven)
  }

  /** The user has given up what he has typed. What is on its way may still arrive: then it is taken back. */
  function drop(): void {
    const own = current.value
    const stored = own.record.value?._original as Held | undefined
    if (!stored) return
    const given = snapshotOf(own.record.value!)
    const untouched = { ...snapshotOf(stored), _original: stored }
    // A decision that is on its way is none of it.
    if (own.withoutStep) carryEdits(snapshotOf(own.withoutStep()), given, untouched)
    own.record.value = untouched
    if (!own.running.value) return
    own.isDropped = true
    const before = snapshotOf(untouched)
    own.turn = own.turn.then(async () => {
      await takeBack(own, given, before).catch(() => {})
      own.isDropped = false
    })
  }

  /** For a reply that came by another way, such as that to an upload. Edits made since stay. */
  function adopt(reply: Held): void {
    const shown = record.value
    if (shown?._original && shown._id === reply._id) carryEdits(shown._original, snapshotOf(shown), reply)
    record.value = reply
  }

  return {
    record,
    open: (opened?: Held) => open(opened),
    load,
    save,
    change,
    adopt,
    /** Whether something is typed that is not stored, but for a step that is under way. */
    hasEdits: () => Boolean(unstoredEdits()),
    drop,
    /** Whether something that the user has given up is still on its way: he wants to hear no more of it. */
    isDropped: () => current.value.isDropped,
    /** Whether a save of the shown record is on its way or waits for its turn. */
    isSaving: computed(() => current.value.running.value > 0),
    /** Completes when the saves begun so far have ended, however. */
    settled: () => current.value.turn.then(() => {}),
  }
}
